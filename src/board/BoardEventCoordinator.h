#pragma once

#include "board/E_BoardEvent.h"
#include "engine/objects/Component.h"

namespace N_game {

// What is being done at this moment, by name, for the report of an exception.
struct BoardEventProcessing {
  E_BoardEvent event = E_BoardEvent::INVALID;
  std::string actor;
  std::vector<std::string> conditionStack;
  std::string action;
  std::string context;
};

// Turns game events into events of the board. No actor listens to them yet.
class BoardEventCoordinator final : public engine::Component {
 public:
  static BoardEventCoordinator* singleton() { return _singleton.get(); }
  void reset() {}

  static inline BoardEventProcessing processing;

 protected:
  void onCreated() override { _singleton = this; }

 private:
  static inline engine::Ref<BoardEventCoordinator> _singleton;
};

}  // namespace N_game
