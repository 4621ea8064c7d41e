#include "FirstOf.h"
#include "play/Player.h"
#include "run/challenges/Challenge.h"
#include "run/challenges/ChallengeMan.h"
#include "run_generated.h"
#include "services/analytics/AnalyticsWrapper.h"
#include "services/analytics/DuskbannerTracker.h"
#include "services/platform/ConsoleHelper.h"
#include "services/platform/PlayFabMan.h"

using namespace N_game;
using testing::Contains;
using testing::ElementsAre;

namespace {

struct Analytics : testing::Test {
  Analytics() {
    test.enableDataTrackingEvents = true;
    GameParams::init(&GameParams::definition(), &test);
    before = log().size();
  }

  static const std::vector<Tracker::Event>& log() { return Tracker::singleton().eventLog(); }

  std::vector<std::string> lines() const {
    std::vector<std::string> all;
    for (std::size_t i = before; i < log().size(); ++i) all.push_back(log()[i]->ToString());
    return all;
  }

  // As when a run is saved, left and taken up again.
  static int saveAndRestore() {
    flatbuffers::FlatBufferBuilder builder;
    builder.Finish(DuskbannerTracker::serialize(builder));
    const auto* saved =
        flatbuffers::GetRoot<N_saveData::TrackerEventsSaveData>(builder.GetBufferPointer());
    DuskbannerTracker::deserializeEventsData(saved);
    return static_cast<int>(saved->Events()->size());
  }

  TestDefinition test;
  Player player{Player::OnBoard{"Meadow"}};
  std::size_t before = 0;
};

}  // namespace

TEST_F(Analytics, NotesTellThemselvesInOneLine) {
  DuskbannerTracker::post({E_TrackerEvent::WeaponDrop, {1}, {"Ham", "Anchor"}});
  DuskbannerTracker::post({E_TrackerEvent::SkillDrop, {0}, {"Anvil", "EMPTY", "WarCry"}});
  DuskbannerTracker::post({E_TrackerEvent::LevelUp, {3}, {}});
  DuskbannerTracker::post({E_TrackerEvent::RunReview, {120, 2}, {}});
  DuskbannerTracker::post({E_TrackerEvent::ChallengeCompletion, {1}, {"OneBreath"}});
  DuskbannerTracker::post({E_TrackerEvent::FirstWorld2BossKill, {}, {}});
  EXPECT_THAT(lines(), ElementsAre("WeaponDrop : Was(Ham) Leave(Anchor)",
                                   "SkillDrop : Was(Anvil, EMPTY) Replace1(WarCry)",
                                   "LevelUp : 2 -> 3", "RunReview : Tier: 2(120 gold)",
                                   "ChallengeCompleted : OneBreath -> Failure",
                                   "FirstWorld2BossKill Event"));
}

TEST_F(Analytics, AChallengeEndsAsItEnded) {
  ChallengeMan& challenges = *ChallengeMan::singleton();
  for (const auto& [name, succeeded] : {std::pair{"HandsOff", false}, {"OneBreath", true}}) {
    const auto* challenge = player.bed->content.find<Challenge>(name);
    challenges.trackChallenge(challenge);
    challenges.completeChallenge(*challenge, succeeded);
  }
  EXPECT_THAT(
      lines(),
      ElementsAre("ChallengeReceived : HandsOff", "ChallengeCompleted : HandsOff -> Failure",
                  "ChallengeReceived : OneBreath", "ChallengeCompleted : OneBreath -> Success"));
}

TEST_F(Analytics, ADeathTellsOfItsBoardAndNothingTwiceInASave) {
  DuskbannerTracker::postDeath();
  const std::string death = lines().front();
  const std::string place = engine::enumName(DuskbannerGameplayEvent::currentRoomType());
  EXPECT_THAT(death, testing::StartsWith("Death : " + place + " Pegs:\n"));
  const WebEvent::Property room{"RoomType", place};
  EXPECT_THAT(log().back()->serializeForWeb().properties, Contains(room));

  const int saved = saveAndRestore();
  EXPECT_EQ(lines().back(), death);
  EXPECT_EQ(saveAndRestore(), saved);
  DuskbannerTracker::post({E_TrackerEvent::LevelUp, {2}, {}});
  EXPECT_EQ(saveAndRestore(), saved + 1);
}

TEST_F(Analytics, GoToWhoeverCountsThemAndAgainUntilTheyArrive) {
  std::vector<std::string> counted, sent;
  bool isReached = false;
  AnalyticsWrapper::service = [&](const std::string& name, const auto&) {
    counted.push_back(name);
  };
  PlayFabMan::takeEvent = [&](const WebEvent& event, const PlayFabMan::OnRequestComplete& answer) {
    sent.push_back(event.id);
    answer(isReached);
  };
  ConsoleHelper::HasSetPlayfabDisplayName = true;
  player.bed->content.addScene("bookkeepers",
                               R"({ "objects": [{ "name": "Bookkeepers", "components": [
    { "MixPanelEventProcessor": {} }, { "PlayfabEventProcessor": {} }] }] })");
  const engine::SceneLoadRef bookkeepers = player.bed->engine->loadAlso("bookkeepers");
  ASSERT_TRUE(player.wait([&] { return bookkeepers->isDone(); }));

  DuskbannerTracker::post({E_TrackerEvent::LevelUp, {3}, {}});
  DuskbannerTracker::post({E_TrackerEvent::RunReview, {120, 2}, {}});
  EXPECT_EQ(counted.size(), 2u);
  player.bed->frames(60 * 6);
  EXPECT_THAT(sent, ElementsAre("LevelUp", "LevelUp", "LevelUp"))
      << "at once, after 1 and 2 seconds";
  isReached = true;
  sent.clear();
  player.bed->frames(60 * 2);
  EXPECT_EQ(sent, counted);

  firstOf(player.bed->engine->roots(), [](auto* root) {
    return root->name() == "Bookkeepers";
  })->setActive(false);
  DuskbannerTracker::post({E_TrackerEvent::LevelUp, {4}, {}});
  EXPECT_EQ(counted, sent);
  AnalyticsWrapper::service = nullptr;
  PlayFabMan::takeEvent = nullptr;
  ConsoleHelper::HasSetPlayfabDisplayName = false;
}
