#include "heroes/items/OwnedAsset.h"

#include "heroes/items/BonusProperty.h"
#include "run/definitions/GameParams.h"

namespace N_game {

bool Owned::hasLegendaryBonusProperty() const {
  return std::any_of(_bonusProperties.begin(), _bonusProperties.end(),
                     [](const BonusProperty* property) { return property->legendary; });
}

int Owned::goldValue() const {
  const GameDefinition& game = GameParams::definition();
  constexpr int base = 300;  // gold, before what each level adds
  const int plain = game.lootGoldValuePerLevel * _level + base;
  if (_bonusProperties.empty()) return plain;
  const float factor = hasLegendaryBonusProperty() ? game.lootGoldValueMultiplierLegendary
                                                   : game.lootGoldValueMultiplierRare;
  return static_cast<int>(factor * static_cast<float>(plain));
}

std::string Owned::describeBonusProperties(const std::vector<const Stat*>& ownStats) const {
  std::string text;
  for (const BonusProperty* property : _bonusProperties) {
    text += property->getDescription(_level, ownStats) + "\n";
  }
  return text;
}

}  // namespace N_game
