#pragma once

#include "app/random/StatefulRandom.h"
#include "engine/objects/Component.h"

namespace N_game {

class Ability;
class BonusProperty;
enum class E_BonusPropertyType : int;

// The bonus properties that are drawn for what the hero finds.
class BonusPropertyLibrary final : public engine::Component {
 public:
  // None when no property fits. Then no random number is drawn, either.
  static const BonusProperty* getBonusProperty(bool wantsLegendary, E_BonusPropertyType type,
                                               const Ability* abilityFilter, StatefulRandom& rng);
  void initialize(std::vector<const BonusProperty*> bonusProperties);

 protected:
  void onCreated() override { _singleton = this; }

 private:
  std::vector<const BonusProperty*> _bonusProperties;
  static engine::Ref<BonusPropertyLibrary> _singleton;
};

}  // namespace N_game
