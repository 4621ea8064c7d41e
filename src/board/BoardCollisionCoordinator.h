#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// Sees to it that a pair of actors collides once at a time.
class BoardCollisionCoordinator final : public engine::Component {
 public:
  static BoardCollisionCoordinator* singleton() { return _singleton.get(); }
  void reset() {}

 protected:
  void onCreated() override { _singleton = this; }

 private:
  static inline engine::Ref<BoardCollisionCoordinator> _singleton;
};

}  // namespace N_game
