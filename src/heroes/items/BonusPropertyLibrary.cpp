#include "heroes/items/BonusPropertyLibrary.h"

#include "heroes/items/BonusProperty.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

bool isOpen(const BonusProperty& property) {
  const Profile& profile = *Profile::singleton();
  if (profile.getCurrentDepth() < property.minDepth) return false;
  return !property.excludeFromPool ||
         (profile.isNormalRun() && profile.isBonusPropertyUnlocked(property.name()));
}

bool fits(const BonusProperty& property, E_BonusPropertyType type, const Ability* ability) {
  const bool isForType = property.type == type || property.type == E_BonusPropertyType::EBPT_Any;
  return isForType && (!ability || !property.abilityFilter || property.abilityFilter == ability);
}

}  // namespace

engine::Ref<BonusPropertyLibrary> BonusPropertyLibrary::_singleton;

void BonusPropertyLibrary::initialize(std::vector<const BonusProperty*> bonusProperties) {
  _bonusProperties = std::move(bonusProperties);
}

const BonusProperty* BonusPropertyLibrary::getBonusProperty(bool wantsLegendary,
                                                            E_BonusPropertyType type,
                                                            const Ability* abilityFilter,
                                                            StatefulRandom& rng) {
  if (!_singleton) return nullptr;
  std::vector<const BonusProperty*> candidates;
  for (const BonusProperty* property : _singleton->_bonusProperties) {
    if (property->legendary != wantsLegendary || !isOpen(*property)) continue;
    if (!fits(*property, type, abilityFilter)) continue;
    candidates.insert(candidates.end(), std::max(0, property->weight), property);
  }
  if (candidates.empty()) return nullptr;
  return candidates[rng.Range(0, static_cast<int>(candidates.size()))];
}

}  // namespace N_game
