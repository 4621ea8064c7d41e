#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateMap.h"
#include "app/flow/run/StateRunReview.h"
#include "app/flow/run/StateWheelOfWoes.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/pictures/Picture.h"
#include "heroes/items/ItemInstance.h"
#include "menus/front/Transition.h"
#include "play/Player.h"
#include "run/review/RunReviewWheel.h"

using namespace N_game;

namespace {

// A run on its way to the show between two boards.
class Review : public testing::Test {
 protected:
  Review() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    Transition::singleton()->enter(false);
    player.bed->frames(150);
  }

  template <class Show>
  void enter(const N_application::EventArgs& args = {}) {
    auto& application = *ApplicationStateMachine::singleton();
    const_cast<N_application::StateMachine&>(application.states()).goToState<Show>(args);
    EXPECT_TRUE(player.reaches<Show>());
  }
  static Profile& profile() { return *Profile::singleton(); }
  static HeroState& hero() { return *ObjectMan::getHeroState(); }

  Player player{Player::OnBoard{.node = "Meadow", .hero = E_Hero::EH_Wizard}};
};

}  // namespace

TEST_F(Review, EachThresholdBettersAPanelAndTheWheelIsKept) {
  profile().unlockScarab();    // by an earlier run's first review
  profile().modifyLoot(1000);  // the house has a lamp at 300, 550 and 800
  enter<StateRunReview>(RunReviewStartedData{.runReviewType = RunReviewType::MidRun});
  ASSERT_TRUE(player.goesOnTo<StateMap>());
  const std::vector<int>& panels = profile().runReviewPanelQualities();
  EXPECT_EQ(panels.size(), 8u);
  EXPECT_EQ(std::ssize(panels), GameParams::definition().runReviewPanelCount)
      << "such a run could not be continued";
  EXPECT_EQ(std::ranges::count(panels, 1), 3);
  EXPECT_EQ(std::ranges::count(panels, 0), 5);
  EXPECT_EQ(profile().runReviewLastScore(), 1000);
}

TEST_F(Review, TheFirstOneBringsTheApplause) {
  profile().modifyLoot(5000);  // every panel but one has something, and something is said of it
  enter<StateRunReview>(RunReviewStartedData{.runReviewType = RunReviewType::MidRun});
  ASSERT_TRUE(player.goesOnTo<StateMap>());
  EXPECT_THAT(profile().seenDialogs(), testing::Contains("REVIEW_BYE_MID_FIRST"));
  EXPECT_TRUE(profile().hasUnlockedScarab());
}

// The pointer pushes it back to the middle of a panel, not on to the next one.
TEST_F(Review, TheWheelGivesWhatThePointerShows) {
  profile().modifyLoot(210);
  enter<StateRunReview>(RunReviewStartedData{.runReviewType = RunReviewType::MidRun});
  ASSERT_TRUE(player.goesOnTo([&] { return profile().runReviewLastScore() == 210; }));
  RunReviewWheel& wheel = *player.bed->engine->findAll<RunReviewWheel>().front();
  const std::vector<RunReviewPanel*> panels = player.bed->engine->findAll<RunReviewPanel>();
  const auto height = [](const RunReviewPanel* panel) {
    return panel->object().findChild("Tier3")->worldPosition().y;
  };
  for (int i = 0; i < 30; ++i) {
    wheel.resetSpin();
    for (int frame = 0; frame < 600 && !wheel.isSpinComplete(); ++frame) wheel.spinUpdate();
    ASSERT_TRUE(wheel.isSpinComplete());
    const RunReviewPanel& shown = **std::ranges::max_element(panels, {}, height);
    EXPECT_EQ(wheel.getFinalPanelQuality(), shown.getCurrentQuality());
  }
}

// The house leans in while the wheel turns. Whoever comes after it sees the whole stage again.
TEST_F(Review, TheStageIsSeenWholeAgainAfterTheWheel) {
  const auto nearest = [] {
    float size = std::numeric_limits<float>::infinity();
    for (const engine::Camera* camera : engine::Camera::all())
      size = std::min(size, camera->size());
    return size;
  };
  enter<StateWheelOfWoes>();
  const float whole = nearest();
  float closest = whole;
  ASSERT_TRUE(player.goesOnTo([&] {
    closest = std::min(closest, nearest());
    return player.isIn<StateMap>();
  }));
  player.bed->frames(60);
  EXPECT_LT(closest, whole / 1.1f);
  EXPECT_NEAR(nearest(), whole, 0.1f);
}

// He stands to the left of a wheel that the house leans toward.
TEST_F(Review, TheBeatenHeroStaysInThePicture) {
  profile().modifyLoot(5000);
  enter<StateRunReview>(RunReviewStartedData{.runReviewType = RunReviewType::Death});
  int framesInside = 0, framesOutside = 0;
  ASSERT_TRUE(player.goesOnTo([&] {
    if (engine::SceneObject* review = engine::current().findRoot("Review")) {
      const engine::SceneObject& beaten = *review->findChild("Fallen");
      constexpr float halfAsWide = 9;
      const engine::Vec2 shield =
          engine::Vec2(beaten.worldPosition()) - engine::Vec2(halfAsWide, 0);
      ++(engine::Camera::showing(beaten)->view().contains(shield) ? framesInside : framesOutside);
    }
    return !player.isIn<StateRunReview>();
  }));
  EXPECT_GT(framesInside, 0);
  EXPECT_EQ(framesOutside, 0);
}

TEST_F(Review, ALostRunsPrizeWaitsForTheNextOne) {
  profile().modifyLoot(5000);  // every panel but one has something
  enter<StateRunReview>(RunReviewStartedData{.runReviewType = RunReviewType::Death});
  ASSERT_TRUE(player.goesOnTo(
      [&] { return profile().endOfRunTrinket() || !player.isIn<StateRunReview>(); }));
  EXPECT_TRUE(profile().endOfRunTrinket());
}

TEST_F(Review, AWonRunsRelicIsAnnouncedBeforeTheFarewell) {
  enter<StateRunReview>(RunReviewStartedData{.relicUnlocked = E_Relic::QuickShot,
                                             .runReviewType = RunReviewType::Victory});
  ASSERT_TRUE(player.goesOnTo([] { return Control::actionSets().back() == "PopupMenu"; }));
  EXPECT_TRUE(player.goesOnTo<StateTitle>());
}

TEST_F(Review, TheWheelOfWoesGivesOneThatTheHeroKeeps) {
  enter<StateWheelOfWoes>();
  std::string head;
  ASSERT_TRUE(player.goesOnTo([&] {
    for (engine::SceneObject* root : player.bed->engine->roots()) {
      engine::SceneObject* stamped = root->findChild("Stamped");
      engine::SceneObject* found = stamped ? stamped->findChild("Head") : nullptr;
      if (found) head = found->get<engine::SpriteRenderer>()->picture()->name();
    }
    return player.isIn<StateMap>();
  }));
  EXPECT_EQ(head, "heroes/wizard/head");
  ASSERT_EQ(hero().getWoeTrinkets().size(), 1u);
  EXPECT_TRUE(hero().getTrinkets().empty());
}

TEST_F(Review, TellsOfEachRelicThatTheVictoryHasMastered) {
  profile().setRelicActive(E_Relic::EasyMode, true);
  profile().setRelicActive(E_Relic::QuickShot, true);
  profile().masterActiveRelics();
  enter<StateRunReview>(RunReviewStartedData{.runReviewType = RunReviewType::Victory});
  ASSERT_TRUE(player.goesOnTo([] { return Control::actionSets().back() == "PopupMenu"; }));
  player.bed->frames(60);
  player.bed->hands.tap(engine::Key::Enter);
  player.bed->frames(60);
  EXPECT_EQ(Control::actionSets().back(), "PopupMenu");
  EXPECT_TRUE(player.isIn<StateRunReview>());
  player.bed->hands.tap(engine::Key::Enter);
  player.bed->frames(30);
  EXPECT_TRUE(profile().getRelicsMasteredThisRun().empty());
  EXPECT_TRUE(player.goesOnTo([&] { return !player.isIn<StateRunReview>(); }));
}

// The board is gone by then, and the hero with it.
TEST(ReviewOfALostRun, GivesThePrizeToWhoFellOnTheSpikes) {
  Player player{Player::OnBoard{"Meadow"}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  Profile& profile = *Profile::singleton();
  profile.modifyLoot(5000);
  while (!player.isIn<StateRunReview>()) {
    ASSERT_TRUE(player.goesOnTo<StatePlaying>());
    player.exhaustHero();
    const int round = profile.getCurrentRoundIndex();
    ASSERT_TRUE(player.goesOnTo(
        [&] { return player.isIn<StateRunReview>() || profile.getCurrentRoundIndex() > round; }));
  }
  ASSERT_TRUE(player.goesOnTo<StateTitle>());
  EXPECT_TRUE(profile.endOfRunTrinket());
}
