#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "app/flow/run/StateDemoEndFlow.h"
#include "app/flow/run/StateMap.h"
#include "app/flow/run/StateRunReview.h"
#include "app/flow/start/StateTitle.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundGroup.h"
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

bool isHeard(const Player& player, const std::string& clip) {
  return std::ranges::any_of(player.bed->sound.playing, [&](const auto& entry) {
    return entry.second.clip->name().starts_with(clip);
  });
}
constexpr int aMoment = 18;  // frames: 0.3 seconds

}  // namespace

TEST(Music, TurnsAsSoonAsABossHasLostHalf) {
  const struct {
    const char *room, *boss, *before, *after;
  } bosses[] = {
      {"Ballroom", "Chandelier", "music/chandelier", "music/chandelier-burns"},
      {"LongBuffet", "Punchbowl", "music/punchbowl", "music/punchbowl-boils"},
      {"UnderTheBallista", "OtherBallista", "music/other-ballista", "music/other-ballista-winds"}};
  for (const auto& [room, name, before, after] : bosses) {
    Player player{Player::OnBoard{room}};
    ASSERT_TRUE(player.reaches<StatePlaying>()) << room;
    PegState* boss = nullptr;
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->definitionId() == name) boss = peg;
    }
    ASSERT_TRUE(boss) << room;
    EXPECT_TRUE(isHeard(player, before) && !isHeard(player, after)) << name;
    boss->takeDamage({.amount = -boss->health() * 0.6f, .target = boss->boardActor()});
    player.bed->frames(aMoment);
    EXPECT_TRUE(isHeard(player, after)) << name;
  }
}

TEST(Music, AHeartBeatsWhileLittleHealthIsLeft) {
  Player player{Player::OnBoard{"Meadow"}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(60);
  EXPECT_FALSE(isHeard(player, "board/heart"));
  HeroState& hero = *ObjectMan::getHeroState();
  hero.takeDamage({.amount = -hero.health() * 0.8f, .target = ObjectMan::getHeroActor()});
  player.bed->frames(aMoment);
  EXPECT_TRUE(isHeard(player, "board/heart"));
}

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

TEST(Music, LeavesALastFallBehindAtTheTitle) {
  Player player{Player::OnBoard{"Meadow"}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.exhaustHero();
  const auto isTense = [&] {
    const auto* tension = player.bed->content.find<engine::SoundGroup>("Triumph");
    return player.bed->sound.mixer().toneOf(tension).gain > 0.1f;
  };
  ASSERT_TRUE(player.goesOnTo(isTense));
  ApplicationStateMachine::DEMO_triggerDemoRestart();
  ASSERT_TRUE(player.reaches<StateTitle>());
  player.bed->frames(60);
  EXPECT_FALSE(isTense());
}
