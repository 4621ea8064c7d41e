#include "engine/objects/SceneObject.h"
#include "heroes/E_Hero.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Shows one thing or another, as a hero may be chosen or not. Only the dryad has to be earned.
class HeroUnlockedToggler final : public engine::Component {
 public:
  using Self = HeroUnlockedToggler;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("heroType", &Self::_heroType)
        .field("displayIfLocked", &Self::_displayIfLocked)
        .field("displayIfUnlocked", &Self::_displayIfUnlocked);
  }

 protected:
  void onEnabled() override {
    if (_heroType != E_Hero::EH_Dryad) return;
    const bool isUnlocked = Profile::singleton()->hasUnlockedDruid();
    if (_displayIfUnlocked) _displayIfUnlocked->setActive(isUnlocked);
    if (_displayIfLocked) _displayIfLocked->setActive(!isUnlocked);
  }

 private:
  E_Hero _heroType = E_Hero::EH_Warrior;
  engine::Ref<engine::SceneObject> _displayIfLocked;
  engine::Ref<engine::SceneObject> _displayIfUnlocked;
};
const engine::Registered<HeroUnlockedToggler> registered{"HeroUnlockedToggler"};

// Marks what may be exchanged for something else.
class Swappable final : public engine::Component {
 public:
  static void describe(engine::Describe<Swappable>& type) { type.base<engine::Component>(); }
};
const engine::Registered<Swappable> registered{"Swappable"};

}  // namespace
}  // namespace N_game
