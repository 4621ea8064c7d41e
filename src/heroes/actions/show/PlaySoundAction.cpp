#include "board/BoardActor.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/system/Random.h"
#include "heroes/HeroState.h"
#include "heroes/actions/Action.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

// Plays a sound, or what the hero says to it.
class PlaySoundAction final : public Action {
 public:
  static void describe(engine::Describe<PlaySoundAction>& type) {
    using Self = PlaySoundAction;
    type.base<Action>()
        .field("targetActorKey", &Self::_targetActorKey)
        .field("clip", &Self::_clip)
        .field("clipWarriorVoice", &Self::_clipWarriorVoice)
        .field("clipRogueVoice", &Self::_clipRogueVoice)
        .field("randomClipPool", &Self::_randomClipPool)
        .field("volume", &Self::_volume)
        .field("pitchVariation", &Self::_pitchVariation)
        .field("notInterruptible", &Self::_notInterruptible)
        .field("ignoreSlowMo", &Self::_ignoreSlowMo);
  }

  void trigger(BoardEventContext& context) const override {
    AudioMan* audio = AudioMan::singleton();
    if (!audio) return;
    const float minPitch = _pitchVariation.x, maxPitch = _pitchVariation.y;
    const float volume = _volume.getNonFlooredValue(0);
    BoardActor* target = context.getActor(_targetActorKey);
    const HeroState* hero = target ? target->hero() : nullptr;

    if (const engine::SoundClip* voice = hero ? voiceOf(hero->getType()) : nullptr) {
      audio->playSFXHeroVoice(voice, minPitch, maxPitch, volume);
    } else if (target && !hero && _notInterruptible) {
      audio->playInterruptibleSound(chooseClip(), minPitch, maxPitch, volume, true, target);
    } else {
      audio->playSFXClip(chooseClip(), minPitch, maxPitch, volume, !_ignoreSlowMo);
    }
  }

 private:
  const engine::SoundClip* chooseClip() const {
    if (_randomClipPool.empty()) return _clip;
    const auto count = static_cast<int>(_randomClipPool.size());
    return _randomClipPool[engine::services().random.range(0, count)];
  }

  const engine::SoundClip* voiceOf(E_Hero hero) const {
    return hero == E_Hero::EH_Warrior ? _clipWarriorVoice : _clipRogueVoice;
  }

  ContextKey _targetActorKey = ContextNamespace::KEY_TARGET;
  const engine::SoundClip* _clip = nullptr;
  const engine::SoundClip* _clipWarriorVoice = nullptr;
  const engine::SoundClip* _clipRogueVoice = nullptr;  // of all others, too
  std::vector<const engine::SoundClip*> _randomClipPool;
  Stat _volume{Stat::E_Type::Transient, 1};
  engine::Vec2 _pitchVariation{1, 1};  // the least and the most
  bool _notInterruptible = false;      // true: cuts off the target's last such sound
  bool _ignoreSlowMo = false;
};
const engine::Registered<PlaySoundAction> registered{"PlaySoundAction"};

}  // namespace
}  // namespace N_game
