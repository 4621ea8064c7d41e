#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// Turns game events into events of the board. No actor listens to them yet.
class BoardEventCoordinator final : public engine::Component {
 public:
  static BoardEventCoordinator* singleton() { return _singleton.get(); }
  void reset() {}

 protected:
  void onCreated() override { _singleton = this; }

 private:
  static inline engine::Ref<BoardEventCoordinator> _singleton;
};

}  // namespace N_game
