#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "heroes/abilities/Ability.h"
#include "heroes/abilities/AbilityEvents.h"
#include "hud/effects/AnimationPlayParticleHelper.h"
#include "presentation/sound/PlaySoundPoolHelper.h"

namespace N_game {
namespace {

// Changes the hero's looks for as long as a skill lasts.
class WarriorGoldLustVisualsHelper final : public engine::Component {
 public:
  using Self = WarriorGoldLustVisualsHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("abilityDefinition", &Self::_abilityDefinition)
        .field("objectsToToggle", &Self::_objectsToToggle)
        .field("particlePrefabOn", &Self::_particlePrefabOn)
        .field("particlePrefabOff", &Self::_particlePrefabOff)
        .field("audioClipOn", &Self::_audioClipOn)
        .field("particleHelper", &Self::_particleHelper)
        .field("soundHelper", &Self::_soundHelper);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::onAbilityUsed>(E_GameEvent::EGE_AbilityUsed, this);
    _events.join<&Self::onAbilityDeactivated>(E_GameEvent::EGE_AbilityDeactivated, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onAbilityUsed(const AbilityUsedData& use) {
    if (use.ability != _abilityDefinition) return;
    toggle("On", _particlePrefabOn);
    if (_soundHelper) _soundHelper->PlayVoiceSound(_audioClipOn);
  }
  void onAbilityDeactivated(const AbilityDeactivatedData& end) {
    if (end.ability == _abilityDefinition) toggle("Off", _particlePrefabOff);
  }
  void toggle(const char* trigger, const engine::Template* particles) {
    for (const auto& animator : _objectsToToggle) {
      if (animator) animator->setTrigger(trigger);
    }
    if (_particleHelper && particles) _particleHelper->spawnParticles(particles);
  }

  const Ability* _abilityDefinition = nullptr;
  std::vector<engine::Ref<engine::Animator>> _objectsToToggle;
  const engine::Template* _particlePrefabOn = nullptr;
  const engine::Template* _particlePrefabOff = nullptr;
  const engine::SoundClip* _audioClipOn = nullptr;
  engine::Ref<AnimationPlayParticleHelper> _particleHelper;
  engine::Ref<PlaySoundPoolHelper> _soundHelper;
  Subscriptions _events;
};
const engine::Registered<WarriorGoldLustVisualsHelper> registered{"WarriorGoldLustVisualsHelper"};

}  // namespace
}  // namespace N_game
