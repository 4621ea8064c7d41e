#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/pegs/PopulatePegs.h"
#include "engine/sound/SoundClip.h"
#include "presentation/sound/AudioMan.h"
#include "presentation/sound/RisingNotes.h"
#include "run/map/NodeDefinition.h"

namespace N_game {
namespace {

// Each peg of a shot rings a note higher than the last one.
class CoinSoundSequencer final : public engine::Component {
 public:
  static void describe(engine::Describe<CoinSoundSequencer>& type) {
    using Self = CoinSoundSequencer;
    type.base<engine::Component>()
        .required("coinSounds", &Self::_coinSounds)
        .required("coinSoundsLarge", &Self::_coinSoundsLarge)
        .field("finalBossPolypSounds", &Self::_finalBossPolypSounds)
        .field("nodesToUseExtraPolypSounds", &Self::_nodesToUseExtraPolypSounds)
        .field("volume", &Self::_volume)
        .field("bossVolume", &Self::_bossVolume)
        .check<&Self::check>();
  }

 protected:
  void onStart() override {
    using Self = CoinSoundSequencer;
    _events.join<&Self::onCoinSpray>(E_GameEvent::EGE_CoinSprayed, this);
    _events.join<&Self::onScarabTriggered>(E_GameEvent::EGE_ScarabTriggered, this);
    _events.join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
    _events.join<&Self::onPopulatePegs>(E_GameEvent::EGE_PopulatePegsRequested, this);
  }

 private:
  void check(const engine::Value& where) const {
    if (_coinSounds.empty() || _coinSoundsLarge.empty()) where.fail("has nothing to ring");
    if (!_nodesToUseExtraPolypSounds.empty() && _finalBossPolypSounds.size() < _coinSounds.size()) {
      where.fail("finalBossPolypSounds needs a clip for each of coinSounds");
    }
  }

  void onCoinSpray() {
    AudioMan* audio = AudioMan::singleton();
    if (!audio) return;
    if (_isFinalBossDepth) {
      audio->playSFXClip(_finalBossPolypSounds[_coinSoundIndex], 1, 1, _volume);
    }
    const engine::SoundClip* note = _scarabTriggered
                                        ? nextNote(_coinSoundsLarge, _coinSoundLargeIndex)
                                        : nextNote(_coinSounds, _coinSoundIndex);
    audio->playSFXClip(note, 1, 1, _isFinalBossDepth ? _bossVolume : _volume);
  }

  void onScarabTriggered() { _scarabTriggered = true; }
  void onRoundBeginning() {
    _scarabTriggered = false;
    _coinSoundIndex = _coinSoundLargeIndex = 0;
  }
  void onPopulatePegs(const PopulatePegsRequestedData& board) {
    _isFinalBossDepth = std::ranges::count(_nodesToUseExtraPolypSounds, board.nodeDefinition) > 0;
  }

  // Authored; all rise
  SoundClips _coinSounds;
  SoundClips _coinSoundsLarge;       // from the scarab's first touch on
  SoundClips _finalBossPolypSounds;  // with the others, in these rooms
  std::vector<const NodeDefinition*> _nodesToUseExtraPolypSounds;
  float _volume = 1, _bossVolume = 1;

  // Running
  std::size_t _coinSoundIndex = 0, _coinSoundLargeIndex = 0;
  bool _scarabTriggered = false;
  bool _isFinalBossDepth = false;
  Subscriptions _events;
};
const engine::Registered<CoinSoundSequencer> registered{"CoinSoundSequencer"};

}  // namespace
}  // namespace N_game
