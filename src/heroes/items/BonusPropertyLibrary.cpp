#include "heroes/items/BonusPropertyLibrary.h"

#include "heroes/items/BonusProperty.h"

namespace N_game {

engine::Ref<BonusPropertyLibrary> BonusPropertyLibrary::_singleton;

void BonusPropertyLibrary::setBonusProperties(std::vector<const BonusProperty*> properties) {
  _bonusProperties = std::move(properties);
}

const BonusProperty* BonusPropertyLibrary::getBonusProperty(std::string_view name) {
  if (!_singleton) return nullptr;
  for (const BonusProperty* property : _singleton->_bonusProperties) {
    if (property->name() == name) return property;
  }
  return nullptr;
}

}  // namespace N_game
