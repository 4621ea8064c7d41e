#pragma once

#include "heroes/abilities/AbilityInstance.h"

namespace N_game {

// Holds the abilities that an actor can use, by slot.
class AbilityCaster {
 public:
  explicit AbilityCaster(int slots) : _abilities(slots) {}

  int slotCount() const { return static_cast<int>(_abilities.size()); }
  AbilityInstance* getAbility(int index) const { return _abilities[index].get(); }
  void setAbility(int index, std::shared_ptr<AbilityInstance> ability) {
    _abilities[index] = std::move(ability);
  }

 private:
  std::vector<std::shared_ptr<AbilityInstance>> _abilities;
};

}  // namespace N_game
