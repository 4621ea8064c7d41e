#pragma once

#include "app/input/ControlActionDefinition.h"
#include "services/platform/PlatformProperties.h"

namespace engine {
class Template;
}

namespace N_game {

// All actions, and the sets of them that are open to the player on the different screens.
class ControlDefinition final : public engine::Asset {
 public:
  struct ActionSet {
    std::string id;
    std::vector<std::string> actionIds;

    static void describe(engine::Describe<ActionSet>&);
    bool containsAction(std::string_view actionId) const;
  };

  std::vector<const ControlActionDefinition*> actionDefinitions;
  std::vector<ActionSet> actionSets;
  std::vector<N_platform::Platform> TouchEnabledPlatforms;
  const engine::Template* touchController = nullptr;

  static void describe(engine::Describe<ControlDefinition>&);

  int indexOfAction(std::string_view actionId) const;  // -1 when there is none
  int indexOfSet(std::string_view actionSetId) const;

 private:
  void check(const engine::Value& where) const;
};

}  // namespace N_game
