#pragma once

#include "heroes/abilities/Ability.h"
#include "heroes/items/OwnedAsset.h"

namespace N_game {

class AbilityInstance : public OwnedAsset<Ability> {
 public:
  using OwnedAsset::OwnedAsset;
};

// In one of the hero's two slots.
class HeroAbilityInstance final : public AbilityInstance {
 public:
  HeroAbilityInstance(const Ability* definition, BonusProperties bonusProperties, int level,
                      int slot)
      : AbilityInstance(definition, std::move(bonusProperties), level), _slot(slot) {}
  int slot() const { return _slot; }

 private:
  int _slot;
};

}  // namespace N_game
