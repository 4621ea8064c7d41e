#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateMap.h"
#include "app/input/ButtonClickGuard.h"
#include "app/input/Control.h"
#include "autoplay/surveys/LayoutCheck.h"
#include "board/Game.h"
#include "board/population/PegPlaceholder.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroModel.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/cards/UIEnemyPanelInfo.h"
#include "hud/hero/UIHeroModel.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"
#include "physics/launch/BallLauncher.h"
#include "play/OnlyBoard.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// What stands beside the first board: the hero's likeness, and a card for each kind of monster.
class PanelsBesideTheBoard : public testing::Test {
 protected:
  PanelsBesideTheBoard() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    player.bed->frames(120);
    for (PegState* peg : ObjectMan::getPegs()) {
      if (peg->isMonster()) monster = peg;
    }
    for (auto* one : player.bed->engine->findAll<UIEnemyPanelInfo>()) {
      if (textOn(*one, "Card/Face/Asked/Name") == monster->definition()->displayName()) card = one;
    }
  }
  static std::string textOn(UIEnemyPanelInfo& card, const char* path) {
    return card.object().findPath(path)->get<engine::TextRenderer>()->text();
  }
  void apply(const BuffDefinition& buff, BoardActor* target) {
    BuffMan::applyBuff(&buff, buff.name(), hero, hero, target, 0, 2);
    player.bed->frames();
  }
  void remove(const BuffDefinition& buff, BoardActor* target) {
    BuffMan::removeBuff({.definition = &buff, .uniqueId = buff.name(), .target = target});
    player.bed->frames();
  }

  Player player{Player::OnBoard{"Meadow"}};
  BoardActor* hero = ObjectMan::getHeroActor();
  PegState* monster = nullptr;
  UIEnemyPanelInfo* card = nullptr;
};

}  // namespace

TEST_F(PanelsBesideTheBoard, TheHerosLikenessFaresAsTheHeroDoes) {
  const auto& body = *ObjectMan::getUIHero()
                          ->get<UIHeroModel>()
                          ->getUIHeroAnimator()
                          ->object()
                          .findPath("Puppet/Body")
                          ->get<engine::SpriteRenderer>();
  const auto& plaster = *GameParams::getBuffDefinition("Plastered");
  apply(plaster, hero);
  EXPECT_EQ(body.finish().desaturation, 1);
  remove(plaster, hero);
  EXPECT_EQ(body.finish().desaturation, 0);

  hero->modifyOwnHealth(E_HealthModificationReason::Spikes, -5);
  player.bed->frames(2);
  EXPECT_GT(body.finish().replacePercent, 0);
  player.bed->frames(60);
  EXPECT_EQ(body.finish().replacePercent, 0);

  hero->modifyOwnHealth(E_HealthModificationReason::Spikes, -hero->health());
  float strongest = 0;
  player.bed->frames(120);
  for (int i = 0; i < 120; ++i) {
    player.bed->frames();
    strongest = std::max(strongest, body.finish().replacePercent);
  }
  EXPECT_GT(strongest, 0) << "without health it pulses on";
}

TEST_F(PanelsBesideTheBoard, CardsSayLittleAndDuringAShotLessUnlessSomebodyAsks) {
  const auto shows = [&](const char* part) {
    player.bed->frames(30);
    return card->object().findPath(part)->isActiveInScene();
  };
  EXPECT_TRUE(shows("Card/Face/Health"));
  EXPECT_FALSE(shows("Card/Face/Ability"));
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  EXPECT_FALSE(shows("Card/Face/Health"));
  EXPECT_TRUE(shows("Card/Face/Life"));

  const auto hurtMonster = [&] {
    monster->boardActor()->modifyHealth({.amount = -monster->health() / 2,
                                         .instigator = hero,
                                         .source = hero,
                                         .target = monster->boardActor()});
  };
  hurtMonster();
  player.bed->frames(2);
  EXPECT_LT(card->object().findPath("Card/Face/Life/Bar")->scale().x, 1);

  card->broadcastHover(true);
  player.bed->frames(90);
  EXPECT_TRUE(shows("Card/Face/Ability"));
  const float place = card->object().worldPosition().x;
  hurtMonster();
  player.bed->frames(20);
  EXPECT_NEAR(card->object().worldPosition().x, place, 0.1f) << "it would cover other cards";
  card->broadcastHover(false);
  EXPECT_FALSE(shows("Card/Face/Ability"));
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegTallyRequested, false);
  EXPECT_TRUE(shows("Card/Face/Health"));
}

TEST_F(PanelsBesideTheBoard, TellMoreWhileTheirButtonIsHeld) {
  apply(*GameParams::getBuffDefinition("Torn"), hero);
  engine::SceneObject& details = *ObjectMan::getUIHero()->findPath("BuffDetails");
  EXPECT_FALSE(details.isActive());
  const auto buttons = player.bed->engine->findAll<ButtonClickGuard>();
  const auto button = std::ranges::find(
      buttons, "Details", [](const ButtonClickGuard* one) { return one->object().name(); });
  ASSERT_NE(button, buttons.end());
  const engine::SceneObject& place = (*button)->object();
  player.bed->hands.moveMouse(engine::Camera::showing(place)->toPixels(place.worldPosition()));
  player.bed->hands.press(engine::MouseButton::Left);
  player.bed->frames(60);
  EXPECT_TRUE(card->isAskedFor());
  EXPECT_TRUE(details.isActive());
  EXPECT_THAT(details.findPath("Text")->get<engine::TextRenderer>()->text(),
              testing::HasSubstr("Torn"));
  player.bed->hands.release(engine::MouseButton::Left);
  player.bed->frames(2);
  EXPECT_FALSE(card->isAskedFor());
  EXPECT_FALSE(details.isActive());
}

TEST_F(PanelsBesideTheBoard, TellNoMoreOnceAShowTookTheirKeyAway) {
  apply(*GameParams::getBuffDefinition("Torn"), hero);
  const engine::SceneObject& details = *ObjectMan::getUIHero()->findPath("BuffDetails");
  player.bed->hands.press(engine::Key::V);
  player.bed->frames(60);
  EXPECT_TRUE(card->isAskedFor());
  EXPECT_TRUE(details.isActive());
  Control::pushActionSet("NoInput");  // as when the doors come
  player.bed->frames();
  player.bed->hands.release(engine::Key::V);
  player.bed->frames();
  Control::removeActionSet("NoInput");
  player.bed->frames();
  EXPECT_FALSE(card->isAskedFor());
  EXPECT_FALSE(details.isActive());
}

TEST_F(PanelsBesideTheBoard, ACardForgetsAHardHitterWhoHasFallen) {
  ASSERT_TRUE(card);
  BoardActor& left = *monster->boardActor();
  BoardActor& other =
      *PegPlaceholder::createPegHelper(*monster->definition(), 200, left.object().parent(),
                                       {0, 60, 0}, "late", {}, {})
           .boardActor();
  apply(*GameParams::getBuffDefinition("Limp"), &left);
  const auto told = [&] { return textOn(*card, "Card/Face/Attack"); };
  const auto attack = [](const BoardActor& one) {
    const float figure = one.peg()->getStatValue(Stat::E_Type::AttackPower);
    return testing::HasSubstr(std::to_string(static_cast<int>(figure)));
  };
  EXPECT_THAT(told(), attack(other));
  other.modifyOwnHealth(E_HealthModificationReason::Impact, -other.health());
  player.bed->frames(5);
  EXPECT_THAT(told(), attack(left));
}

TEST_F(PanelsBesideTheBoard, AMonstersCardSaysAfterTheShotWhatItHasShown) {
  ASSERT_TRUE(card);
  const engine::SceneObject& words = *card->object().findPath("Card/Face/Ability");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  for (int touch = 0; touch < 3; ++touch) {
    monster->setHealth(monster->maxHealth());
    hero->performHit(*monster->boardActor());
    player.bed->frames(30);
    EXPECT_FALSE(words.isActive());
  }
  EXPECT_TRUE(Profile::singleton()->getEnemyAbilityLearned(*monster->definition()));
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegTallyRequested, false);
  player.bed->frames(60);
  EXPECT_TRUE(words.isActive());
  player.bed->frames(300);
  EXPECT_FALSE(words.isActive());
}

TEST(PanelsOfASavedBoard, TellHowHardItsMonstersHit) {
  ContentFolder folder;
  Player player(playOnlyOn("board_meadow", folder));
  ASSERT_TRUE(reachesSavedBoard(player));
  const auto attacks = [&] {
    std::vector<std::string> all;
    for (auto* card : player.bed->engine->findAll<UIEnemyPanelInfo>()) {
      const std::string text =
          card->object().findPath("Card/Face/Attack")->get<engine::TextRenderer>()->text();
      all.push_back(text.substr(text.rfind('>') + 1));
    }
    return all;
  };
  const std::vector<std::string> usual = attacks();
  const BuffDefinition* lasting = GameParams::getBuffDefinition("HotHands");
  for (PegState* peg : ObjectMan::getPegs()) {
    BoardActor* actor = peg->boardActor();
    if (peg->isMonster()) BuffMan::applyBuff(lasting, "HotHands", actor, actor, actor, 0, 1);
  }
  player.bed->frames(60);
  EXPECT_NE(attacks(), usual);
  ASSERT_TRUE(endsRound(player));

  const std::vector<std::string> now = attacks();
  ASSERT_TRUE(comesBack(player));
  EXPECT_EQ(attacks(), now);
}

// Three cards fill the column beside the board, and during a shot a skill stands in its corner.
TEST(PanelsOfThreeKinds, AreReadDuringAShot) {
  Player player(Player::OnBoard{.node = "PracticeVisitors"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(120);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroLaunchStarted);
  player.bed->hands.press(engine::Key::V);
  player.bed->frames(120);
  const auto cards = player.bed->engine->findAll<UIEnemyPanelInfo>();
  EXPECT_EQ(std::ranges::count_if(cards, &UIEnemyPanelInfo::isAskedFor), 3);
  EXPECT_THAT(layoutFaults(), testing::IsEmpty());
}

TEST(PanelsUnderAFinger, ShootNobodyWhileTheHeroHimselfIsPulledToAim) {
  Player player(Player::OnBoard{.node = "Meadow", .way = Way::Touch});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(120);
  const auto pixelsOf = [](const engine::SceneObject& thing) {
    return engine::Vec2(engine::Camera::showing(thing)->toPixels(thing.worldPosition()));
  };
  const auto& launcher = *player.bed->engine->findAll<BallLauncher>().front();
  engine::Vec2 finger = pixelsOf(ObjectMan::getHeroBase()->object());
  player.bed->hands.touch(finger);
  for (int frame = 0; frame < 20; ++frame) {
    player.bed->frames();
    player.bed->hands.dragTouch(finger -= engine::Vec2(10, 0));
  }
  EXPECT_LT(launcher.getFrameAngle(), -10);
  player.bed->hands.liftTouch();
  player.bed->frames(30);

  for (engine::SceneObject* wall : player.bed->engine->roots()) {
    const engine::SceneObject* panel = wall->findPath("Panel/Board");
    if (!panel) continue;
    player.bed->hands.tapTouch(pixelsOf(*panel));
    player.bed->frames(60);
    EXPECT_TRUE(ObjectMan::getHeroModel()->isInBallista()) << wall->name();
  }
}

TEST(CardsUnderAFinger, AreEnlargedWithTheirPicture) {
  Player player(Player::OnBoard{.node = "Meadow", .way = Way::Touch});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(120);
  for (const char* name : {"Disc", "Armor"}) {  // the hero's portrait, and what he wears
    ASSERT_TRUE(player.pressOn(name));
    player.bed->frames(60);
  }
  int parts = 0;
  for (auto* card : player.bed->engine->findAll<UILootDropDetailsInfo>()) {
    if (card->object().parent()->name() != "Magnified") continue;
    for (const auto* part : card->object().getAllInChildren<engine::Drawable>()) {
      EXPECT_EQ(part->sortingLayer(), "top-banner") << part->object().name();
      ++parts;
    }
  }
  EXPECT_GT(parts, 6);
}
