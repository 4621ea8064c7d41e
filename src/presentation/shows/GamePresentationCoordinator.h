#pragma once

#include "engine/objects/Component.h"

namespace N_game {

// Lets exclusive presentations play one at a time. There are none to play yet.
class GamePresentationCoordinator final : public engine::Component {
 public:
  static GamePresentationCoordinator* singleton() { return _singleton.get(); }
  bool isPresenting() const { return false; }

 protected:
  void onCreated() override { _singleton = this; }

 private:
  static inline engine::Ref<GamePresentationCoordinator> _singleton;
};

}  // namespace N_game
