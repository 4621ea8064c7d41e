#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/input/ButtonClickGuard.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/ui/Pointers.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/abilities/HeroAbilityInstance.h"

namespace N_game {
namespace {

// One of the hero's skills as a button. Its animator knows whether the skill is Ready or Performing
// and when it is Used or Refused. Holding the button is like holding the skill's key.
class UISkillButton final : public engine::Component {
 public:
  static void describe(engine::Describe<UISkillButton>& type) {
    using Self = UISkillButton;
    type.base<engine::Component>()
        .required("index", &Self::_index)
        .required("button", &Self::_button)
        .required("animator", &Self::_animator)
        .required("cooldown", &Self::_cooldown);
  }

 protected:
  void onEnabled() override {
    _events.join<&UISkillButton::onAbilityUsed>(E_GameEvent::EGE_AbilityUsed, this);
  }
  void onDisabled() override {
    if (HeroAbilityInstance* skill = findSkill()) skill->holdOnScreen(false);
    _isHeld = false;
    _events.leave();
  }

  void onFrame(float) override {
    HeroAbilityInstance* skill = findSkill();
    if (!skill) return;
    if (std::exchange(_refusals, skill->refusals()) < skill->refusals()) {
      _animator->setTrigger("Refused");
    }
    // The button stays held while the player aims away from it with the pointer pressed.
    const bool isPointerHeld = engine::current().part<engine::Pointers>().isHeld();
    _isHeld = _button->isHeld() || (_isHeld && isPointerHeld);
    skill->holdOnScreen(_isHeld);
    _animator->setBool("Ready", skill->canBeUsed());
    _animator->setBool("Performing", skill->isActive());
    const engine::Vec3 scale = _cooldown->scale();
    _cooldown->setScale({scale.x, skill->cooldownLeft(), scale.z});
  }

 private:
  HeroAbilityInstance* findSkill() const {
    const HeroState* hero = ObjectMan::getHeroState();
    return hero ? dynamic_cast<HeroAbilityInstance*>(hero->getAbility(_index)) : nullptr;
  }

  void onAbilityUsed(const AbilityUsedData& use) {
    const HeroAbilityInstance* skill = findSkill();
    const bool isOwn = skill && use.user == skill->owner() && use.ability == skill->definition();
    if (isOwn) _animator->setTrigger("Used");
  }

  // Authored
  int _index = 0;
  engine::Ref<ButtonClickGuard> _button;
  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::SceneObject> _cooldown;  // shrinks until the skill is there again

  // Running
  bool _isHeld = false;
  int _refusals = 0;  // that it has shown
  Subscriptions _events;
};
const engine::Registered<UISkillButton> registered{"UISkillButton"};

}  // namespace
}  // namespace N_game
