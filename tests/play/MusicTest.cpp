#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/run/StateMap.h"
#include "app/flow/run/StateRunReview.h"
#include "app/flow/start/StateTitle.h"
#include "engine/sound/SoundClip.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// Sits in the last row and minds the music.
class Listener {
 public:
  explicit Listener(Player& player) : _player(player) {}

  bool hearsUntil(const std::function<bool()>& isSo) {
    return _player.goesOnTo([&] {
      listen();
      return isSo();
    });
  }
  template <class State>
  bool hearsUntil() {
    return hearsUntil([this] { return _player.isIn<State>(); });
  }

  int longestSilence = 0, longestMedley = 0;  // frames

 private:
  void listen() {
    constexpr float barelyHeard = 0.1f;
    const auto pieces = std::ranges::count_if(_player.bed->sound.playing, [](const auto& entry) {
      const auto& playing = entry.second;
      return playing.clip->isStreamed() && playing.tone.gain > barelyHeard;
    });
    _silence = pieces > 0 ? 0 : _silence + 1;
    _medley = pieces < 2 ? 0 : _medley + 1;
    longestSilence = std::max(longestSilence, _silence);
    longestMedley = std::max(longestMedley, _medley);
  }

  Player& _player;
  int _silence = 0, _medley = 0;
};

}  // namespace

TEST(Music, PlaysOnePieceAtATimeThroughAWholeEvening) {
  Player player{Player::OnBoard{"Meadow"}};
  Listener listener(player);
  ASSERT_TRUE(listener.hearsUntil<StatePlaying>());
  player.defeatMonsters();
  ASSERT_TRUE(listener.hearsUntil<StatePresentExits>());
  ASSERT_TRUE(listener.hearsUntil<StateMap>());
  while (!player.isIn<StateDemoEndFlow>()) {
    ASSERT_TRUE(listener.hearsUntil<StatePlaying>());
    player.exhaustHero();
    const int round = Profile::singleton()->getCurrentRoundIndex();
    ASSERT_TRUE(listener.hearsUntil([&] {
      return player.isIn<StateDemoEndFlow>() ||
             Profile::singleton()->getCurrentRoundIndex() > round;
    }));
  }
  ASSERT_TRUE(listener.hearsUntil<StateRunReview>());
  ASSERT_TRUE(listener.hearsUntil<StateTitle>());
  EXPECT_LT(listener.longestSilence, 5 * 60) << "after a defeat the theatre holds its breath";
  EXPECT_LT(listener.longestMedley, 3 * 60) << "a cross-fade";
}
