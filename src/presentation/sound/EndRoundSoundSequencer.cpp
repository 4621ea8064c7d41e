#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/pegs/PegEvents.h"
#include "engine/sound/SoundClip.h"
#include "presentation/sound/AudioMan.h"
#include "presentation/sound/RisingNotes.h"

namespace N_game {
namespace {

// The tally climbs a scale, with a puff for each peg that goes.
class EndRoundSoundSequencer final : public engine::Component {
 public:
  static void describe(engine::Describe<EndRoundSoundSequencer>& type) {
    using Self = EndRoundSoundSequencer;
    type.base<engine::Component>()
        .required("tallySounds", &Self::_tallySounds)
        .required("tallySoundsScarabPowered", &Self::_tallySoundsScarabPowered)
        .required("pegPoof", &Self::_pegPoof)
        .field("minPoofPitch", &Self::_minPoofPitch)
        .field("maxPoofPitch", &Self::_maxPoofPitch)
        .check<&Self::check>();
  }

 protected:
  void onStart() override {
    _events.join<&EndRoundSoundSequencer::onPegScored>(E_GameEvent::EGE_PegScored, this);
    _events.join<&EndRoundSoundSequencer::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
  }

 private:
  void check(const engine::Value& where) const {
    if (_tallySounds.empty()) where.fail("has nothing to ring");
    if (_tallySoundsScarabPowered.size() < _tallySounds.size()) {
      where.fail("tallySoundsScarabPowered needs a clip for each of tallySounds");
    }
  }

  void onPegScored(const PegScoredData& score) {
    AudioMan* audio = AudioMan::singleton();
    if (!audio) return;
    audio->playSFXClip(_pegPoof, _minPoofPitch, _maxPoofPitch, 0.5f);
    const engine::SoundClip* powered = _tallySoundsScarabPowered[_tallySoundIndex];
    const engine::SoundClip* plain = nextNote(_tallySounds, _tallySoundIndex);
    audio->playSFXClip(score.scarabPowered ? powered : plain);
  }
  void onRoundBeginning() { _tallySoundIndex = 0; }

  // Authored
  SoundClips _tallySounds, _tallySoundsScarabPowered;  // both rise
  const engine::SoundClip* _pegPoof = nullptr;
  float _minPoofPitch = 1, _maxPoofPitch = 1;

  // Running
  std::size_t _tallySoundIndex = 0;  // of both
  Subscriptions _events;
};
const engine::Registered<EndRoundSoundSequencer> registered{"EndRoundSoundSequencer"};

}  // namespace
}  // namespace N_game
