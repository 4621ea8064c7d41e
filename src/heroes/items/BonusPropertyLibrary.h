#pragma once

#include <string_view>

#include "engine/objects/Component.h"

namespace N_game {

class BonusProperty;

// Finds the game's bonus properties by name.
class BonusPropertyLibrary final : public engine::Component {
 public:
  static const BonusProperty* getBonusProperty(std::string_view name);
  void setBonusProperties(std::vector<const BonusProperty*> properties);

 protected:
  void onCreated() override { _singleton = this; }

 private:
  std::vector<const BonusProperty*> _bonusProperties;
  static engine::Ref<BonusPropertyLibrary> _singleton;
};

}  // namespace N_game
