#include "GameEventDiary.h"
#include "app/flow/board/StateFinale.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "autoplay/surveys/LayoutCheck.h"
#include "board/Game.h"
#include "engine/text/TextRenderer.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootData.h"
#include "heroes/items/LootEvents.h"
#include "hud/runmenus/LootOffer.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"
#include "play/Player.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using Names = std::vector<std::string>;

namespace {

Names trinkets() {
  Names names;
  for (const auto& one : ObjectMan::getHeroState()->getTrinkets()) {
    names.push_back(one->definition()->name());
  }
  return names;
}

bool isSeen(const char* text) {
  return std::ranges::any_of(
      textsSeen(), [&](const std::string& one) { return one.find(text) != std::string::npos; });
}

// A hero who may carry three trinkets, or may leave them for gold.
class Trinkets : public testing::Test {
 protected:
  Trinkets() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    limit.enableTrinketLimit = true;
    RuleMan::singleton()->addActiveRule(&limit);
  }
  ~Trinkets() override { RuleMan::singleton()->resetActiveRules(); }

  void offer(const char* name,
             E_LootReceivedSources source = E_LootReceivedSources::GrantItemAction) {
    const ItemDefinition* trinket = GameParams::getItemDefinition(name);
    const auto item = std::make_shared<ItemInstance>(trinket, Owned::BonusProperties(), 0);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_LootRecieved,
                                   LootRecievedData{.item = item, .source = source});
    player.bed->frames(60);
  }
  void take() {
    player.tap(engine::Key::Enter);
    player.bed->frames(90);
  }

  RuleDefinition limit;
  Player player{Player::OnBoard{"Meadow"}};
};

}  // namespace

TEST_F(Trinkets, AreTradedWhereTheirNumberIsLimited) {
  for (const char* name : {"Thimble", "Marble", "Cuckoo"}) {
    offer(name);
    take();
  }
  EXPECT_EQ(trinkets(), Names({"Thimble", "Marble", "Cuckoo"}));

  Game::singleton()->fireBall({0, 60, 0}, {0, 60, 0});
  offer("Doormat");
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0) << "the flight waits";
  take();
  EXPECT_EQ(trinkets().size(), 3u) << "which one for it?";
  player.tap(engine::Key::Right);
  ASSERT_EQ(player.selected()->object().name(), "Held2");
  player.tap(engine::Key::Enter);
  player.bed->frames(90);
  EXPECT_EQ(trinkets(), Names({"Thimble", "Doormat", "Cuckoo"}));
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0);
}

TEST_F(Trinkets, AreNotTradedOrSoldByADoublePress) {
  const Names held{"Thimble", "Marble", "Cuckoo"};
  for (const std::string& name : held) {
    offer(name.c_str());
    take();
  }
  offer("Doormat");
  for (const engine::Key key : {engine::Key::Enter, engine::Key::Backspace}) {  // and back
    for (int i = 0; i < 3; ++i) player.tap(key);
    player.bed->frames(60);
    EXPECT_EQ(trinkets(), held);
    EXPECT_TRUE(isSeen("Doormat"));
  }
  take();
  take();
  EXPECT_EQ(trinkets(), Names({"Doormat", "Marble", "Cuckoo"}));

  offer("Thimble");
  for (const engine::Key key : {engine::Key::Enter, engine::Key::Right, engine::Key::Enter}) {
    player.tap(key);
  }
  player.bed->frames(60);
  EXPECT_EQ(trinkets(), Names({"Doormat", "Thimble", "Cuckoo"})) << "whoever moves on means it";
}

TEST_F(Trinkets, ThatAreWoesAreNeitherRefusedNorPaidFor) {
  const int gold = Profile::singleton()->loot();
  offer("Heckler");
  EXPECT_TRUE(isSeen("Take it"));
  EXPECT_FALSE(isSeen("Sell"));
  player.tap(engine::Key::Escape);
  player.bed->frames(90);
  EXPECT_EQ(Profile::singleton()->loot(), gold);
  take();
  EXPECT_EQ(ObjectMan::getHeroState()->getWoeTrinkets().size(), 1u);
}

TEST_F(Trinkets, AreOfferedOnceForEachCopyAndPaidOnceWhenLeft) {
  RuleDefinition twice;
  twice.grantDoubleTrinkets = true;
  RuleMan::singleton()->addActiveRule(&twice);
  const int gold = Profile::singleton()->loot();
  const int value = GameParams::getItemDefinition("Thimble")->trinketSellValue;
  offer("Thimble");
  take();
  player.tap(engine::Key::Backspace);
  player.tap(engine::Key::Backspace);
  player.bed->frames(90);
  player.tap(engine::Key::Backspace);
  EXPECT_EQ(trinkets(), Names({"Thimble"}));
  EXPECT_EQ(Profile::singleton()->loot(), gold + HeroState::multiplyGold(value));
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0);
}

TEST_F(Trinkets, ComeTwiceAlsoWhereOneWaitsForTheOther) {
  RuleDefinition twice;
  twice.grantDoubleTrinkets = true;
  RuleMan::singleton()->addActiveRule(&twice);
  for (const char* name : {"Thimble", "Marble"}) {
    offer(name, E_LootReceivedSources::DialogueReward);
  }
  for (int i = 0; i < 3; ++i) take();
  EXPECT_EQ(trinkets(), Names({"Thimble", "Thimble", "Marble"}));
  EXPECT_TRUE(isSeen("Marble")) << "and its copy";
  player.tap(engine::Key::Backspace);
  player.bed->frames(90);
  EXPECT_FALSE(isSeen("Marble"));
}

TEST_F(Trinkets, ComeTwiceToWhoeverHasTheBuffForThat) {
  RuleMan::singleton()->resetActiveRules();
  const auto* buff = player.bed->content.find<BuffDefinition>("TrinketsComeTwice");
  BoardActor* hero = ObjectMan::getHeroActor();
  BuffMan::applyBuff(buff, buff->name(), hero, hero, hero, 0, 1);
  offer("Thimble");
  take();
  EXPECT_EQ(trinkets(), Names({"Thimble", "Thimble"}));
}

TEST_F(Trinkets, SayHowMuchMoreTheyPayWhenOthersWereLeftBefore) {
  limit.dropStreakGoldMultiplier = 0.5f;
  const auto streak = [&] {
    std::string text;
    for (const auto* one : player.bed->engine->findAll<engine::TextRenderer>()) {
      if (one->object().name() == "Streak") text += one->text();
    }
    return text;
  };
  offer("Thimble");
  EXPECT_EQ(streak(), "");
  player.tap(engine::Key::Backspace);
  player.bed->frames(90);
  offer("Marble");
  EXPECT_THAT(streak(), testing::EndsWith("1.5"));
}

// Who finds something for the first time can't know what its words mean.
TEST_F(Trinkets, ExplainTheWordThatIsNew) {
  offer("Thimble");
  const auto all = player.bed->engine->findAll<engine::TextRenderer>();
  EXPECT_TRUE(std::ranges::any_of(all, [](const auto* text) {
    return text->text().find("Every hit costs it that much") != std::string::npos;
  }));
}

TEST_F(Trinkets, MakeRoomForWhatThePlayerLooksUpMeanwhile) {
  offer("Thimble");
  EXPECT_TRUE(isSeen("Take it"));
  player.tap(engine::Key::I);
  player.bed->frames(60);
  EXPECT_TRUE(isSeen("What you carry"));
  EXPECT_FALSE(isSeen("Take it"));
  player.tap(engine::Key::Escape);
  player.bed->frames(60);
  EXPECT_TRUE(isSeen("Take it"));
  take();
  EXPECT_EQ(trinkets(), Names({"Thimble"}));
}

// Whatever comes while the player still thinks about something else waits for its turn.
TEST_F(Trinkets, AndAllElseAreOfferedOneAfterTheOther) {
  const auto worn = [] { return ObjectMan::getHeroState()->getCurrentArmor()->definition(); };
  for (const char* name : {"Bathtub", "Mattress", "Thimble"}) offer(name);
  take();
  EXPECT_EQ(worn()->name(), "Bathtub");
  take();
  take();
  EXPECT_EQ(worn()->name(), "Mattress");
  EXPECT_EQ(trinkets(), Names({"Thimble"}));
}

namespace {

// All that a player would miss, or be glad to have twice.
std::string belongings() {
  const Profile& profile = *Profile::singleton();
  HeroState& hero = *ObjectMan::getHeroState();
  std::ostringstream text;
  text << profile.loot() << " gold, " << hero.level() << " " << hero.xpTowardNextLevel() << ", "
       << hero.getCurrentArmor()->definition()->name() << ", "
       << hero.getCurrentWeapon()->definition()->name();
  for (int i = 0; i < HeroState::ABILITY_COUNT; ++i) {
    text << ", " << hero.getAbility(i)->definition()->name();
  }
  for (const std::string& trinket : trinkets()) text << ", " << trinket;
  return text.str();
}

std::string offered() {
  const LootData& third = Profile::singleton()->savedLoot()[2];
  return third.itemDefinition ? third.itemDefinition->name() : third.abilityDefinition->name();
}

void continueRun(Player& player) {
  player.restart();
  ASSERT_TRUE(player.choose("Continue"));
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(60);
}

std::shared_ptr<HeroAbilityInstance> skill(const char* name) {
  return std::make_shared<HeroAbilityInstance>(GameParams::getAbilityDefinition(name),
                                               Owned::BonusProperties(), 0, 0);
}

void offerAnvil(Player& player) {
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_LootRecieved,
      LootRecievedData{.ability = skill("Anvil"),
                       .source = E_LootReceivedSources::GrantItemAction});
  player.bed->frames(90);
}

}  // namespace

// A card says how much better or worse it is than what would go for it.
TEST(Offers, CompareAFindWithWhatIsWorn) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  HeroState& hero = *ObjectMan::getHeroState();
  const auto item = [](const char* name, int level) {
    return std::make_shared<ItemInstance>(GameParams::getItemDefinition(name),
                                          Owned::BonusProperties(), level);
  };
  const struct {
    int wornLevel;
    const char* difference;
  } cases[] = {{0, "(+"}, {20, "(-"}};
  for (const auto& [wornLevel, difference] : cases) {
    hero.setItem(item("BroomLance", wornLevel), false, -1);
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_LootRecieved,
        LootRecievedData{.item = item("Anchor", 0),
                         .source = E_LootReceivedSources::GrantItemAction});
    player.bed->frames(90);
    EXPECT_TRUE(isSeen(difference));
    player.tap(engine::Key::Backspace);
    player.bed->frames(90);
  }
}

TEST(Offers, ASkillSaysWhatTheHeroWillPay) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  RuleMan::singleton()->addActiveRule(player.bed->content.find<RuleDefinition>("Woe_TiredHeart"));
  offerAnvil(player);
  EXPECT_TRUE(isSeen("20%<q=health>"));
  EXPECT_FALSE(isSeen("<q=mana>"));
}

// Whoever hurries the gold count with a button goes on pressing for a moment.
TEST(Offers, AreSeenBeforeTheyCanBeTaken) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto armor = std::make_shared<ItemInstance>(GameParams::getItemDefinition("Bathtub"),
                                                    Owned::BonusProperties(), 0);
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_LootRecieved,
      LootRecievedData{.item = armor, .source = E_LootReceivedSources::GrantItemAction});
  const auto pressFor = [&](int times) {
    while (times-- > 0) {
      player.bed->frames(7);
      player.tap(engine::Key::Enter);
    }
  };
  const auto worn = [] { return ObjectMan::getHeroState()->getCurrentArmor(); };
  pressFor(8);
  EXPECT_TRUE(isSeen("Take it"));
  EXPECT_NE(worn(), armor.get());
  pressFor(20);
  EXPECT_EQ(worn(), armor.get()) << "whoever doesn't stop means it";
}

// Its own key shows which skill would go, and once more lets it go.
TEST(Offers, ASkillGoesByItsKey) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const HeroState& hero = *ObjectMan::getHeroState();
  offerAnvil(player);
  player.tap(engine::Key::E);
  EXPECT_NE(hero.getAbility(1)->definition()->name(), "Anvil");
  player.tap(engine::Key::E);
  EXPECT_EQ(hero.getAbility(1)->definition()->name(), "Anvil");
}

TEST(Offers, ASkillIsNotLostToADoubleClick) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const HeroState& hero = *ObjectMan::getHeroState();
  offerAnvil(player);
  player.tap(engine::Key::Enter);
  for (int i = 0; i < 2; ++i) player.tap(engine::Key::Backspace);  // first "Back", then "Sell"
  for (int i = 0; i < 5; ++i) {  // and whoever goes on pressing has not read which one goes
    player.tap(engine::Key::Enter);
    player.bed->frames(12);
  }
  EXPECT_NE(hero.getAbility(0)->definition()->name(), "Anvil");
  player.bed->frames(30);
  player.tap(engine::Key::Enter);
  EXPECT_EQ(hero.getAbility(0)->definition()->name(), "Anvil");
}

TEST(Offers, WhoeverPointsAtTheSkillThatGoesNeedNotWait) {
  Player player(Player::OnBoard{.node = "Meadow", .way = Way::Mouse});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  offerAnvil(player);
  for (const char* place : {"Ok", "Slot1"}) {
    ASSERT_TRUE(player.pressOn(place));
    player.bed->frames(12);
  }
  EXPECT_EQ(ObjectMan::getHeroState()->getAbility(0)->definition()->name(), "Anvil");
}

TEST(Offers, SayThePriceToOtherHandsToo) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  offerAnvil(player);
  player.bed->hands.plugInPad();
  player.bed->hands.tap(engine::PadButton::Down);
  player.bed->frames(3);
  EXPECT_TRUE(isSeen("Sell (<c=loot>$"));
  EXPECT_FALSE(isSeen("Which one goes?")) << "nothing was taken yet";
}

// On a controller, "back" is the button that it is everywhere, and none does two things at once.
TEST(Offers, EachButtonOfAControllerDoesOneThing) {
  Player player(Player::OnBoard{.node = "Meadow", .way = Way::Pad});
  player.bed->hands.plugInPad();
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto tap = [&](engine::PadButton button) {
    player.bed->hands.tap(button);
    player.bed->frames(60);
  };
  const int gold = Profile::singleton()->loot();
  offerAnvil(player);
  tap(engine::PadButton::South);
  EXPECT_TRUE(isSeen("Which one goes?"));
  tap(engine::PadButton::East);
  EXPECT_FALSE(isSeen("Which one goes?"));
  const auto selections = player.bed->engine->findAll<engine::WidgetSelection>();
  EXPECT_TRUE(std::ranges::any_of(selections, [](const engine::WidgetSelection* one) {
    return one->selected() && one->selected()->object().name() == "Ok";
  }));
  tap(engine::PadButton::East);
  tap(engine::PadButton::West);
  EXPECT_TRUE(isSeen("What you carry"));
  EXPECT_FALSE(Profile::singleton()->abilityButtonsSwapped());
  tap(engine::PadButton::North);
  EXPECT_TRUE(Profile::singleton()->abilityButtonsSwapped());
  tap(engine::PadButton::West);
  EXPECT_EQ(Profile::singleton()->loot(), gold) << "the offer is still there";
  tap(engine::PadButton::North);
  EXPECT_GT(Profile::singleton()->loot(), gold);
}

// A chest's offer comes up in a moment.
TEST(Offers, AreNotCoveredWhileTheyComeUp) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(60);
  player.defeatMonsters();
  player.bed->frames(120);
  Game::singleton()->fireBall({-10, 40, 0}, {});
  ASSERT_TRUE(player.wait(&LootOffer::isMoving));
  player.bed->frames(5);
  player.tap(engine::Key::I);
  player.bed->frames(60);
  EXPECT_FALSE(isSeen("What you carry"));
}

// Without a pointer, the one that goes is the one that the player has moved to.
TEST(Offers, ASkillGoesWhereKeysHaveMovedTo) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const HeroState& hero = *ObjectMan::getHeroState();
  const std::string first = hero.getAbility(0)->definition()->name();
  offerAnvil(player);
  player.tap(engine::Key::Enter);
  player.tap(engine::Key::Right);
  player.tap(engine::Key::Enter);
  EXPECT_EQ(hero.getAbility(0)->definition()->name(), first);
  EXPECT_EQ(hero.getAbility(1)->definition()->name(), "Anvil");
}

// On "Back", no skill looks as if it would go.
TEST(Offers, ASkillIsFramedWhereKeysAre) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto framed = [&] {
    Names cards;
    for (const auto* card : player.bed->engine->findAll<UILootDropDetailsInfo>()) {
      engine::SceneObject& one = card->object();
      if (one.parent()->name() != "Skill" || !one.findPath("Mark")->isActiveInScene()) continue;
      cards.push_back(one.name());
    }
    return cards;
  };
  offerAnvil(player);
  EXPECT_EQ(framed(), Names{"New"});
  player.tap(engine::Key::Enter);
  EXPECT_EQ(framed(), Names{"Slot1"});
  player.tap(engine::Key::Down);
  EXPECT_EQ(framed(), Names{});
}

// The skill that the hero has stays, whichever button the new one is meant for.
TEST(Offers, ASkillFillsTheSlotThatIsEmpty) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  HeroState& hero = *ObjectMan::getHeroState();
  hero.setAbility(0, skill("ShieldWall"));
  hero.setAbility(1, skill("TwiddleWarrior"));
  offerAnvil(player);
  ASSERT_TRUE(player.choose("Slot1"));
  ASSERT_TRUE(player.choose("Slot1"));
  EXPECT_EQ(hero.getAbility(0)->definition()->name(), "Anvil");
  EXPECT_EQ(hero.getAbility(1)->definition()->name(), "ShieldWall");
}

// Whenever the program ends on the way from the last shot to the exits, the player has that shot
// once more, and the same chest behind it.
TEST(Offers, AreNeitherLostNorDoubledByALoad) {
  Player player;
  ASSERT_TRUE(player.choose("Play"));
  for (int board = 0; board < 2; ++board) {
    ASSERT_TRUE(player.goesOnTo<StatePlaying>());
    if (board > 0) break;
    player.defeatMonsters();
    ASSERT_TRUE(player.goesOnTo<StatePresentExits>());
    ASSERT_TRUE(player.goesOnTo([&] { return !player.isIn<StatePresentExits>(); }));
  }
  player.bed->frames(60);
  const std::string before = belongings(), chest = offered();

  const auto land = [&] {
    player.defeatMonsters();
    player.bed->frames(120);
    Game::singleton()->fireBall({-10, 28, 0}, {});
  };
  const auto isOffered = [&] {
    return player.isIn<StatePresentLootChest>() && player.selected() != nullptr;
  };
  using Moment = std::function<void()>;
  const std::vector<std::pair<const char*, Moment>> moments{
      {"the tally", [&] { ASSERT_TRUE(player.reaches<StatePresentFinalePegTally>()); }},
      {"the chest", [&] { ASSERT_TRUE(player.reaches<StatePresentLootChest>()); }},
      {"the offer", [&] { ASSERT_TRUE(player.wait(isOffered)); }},
      {"the choice", [&] {
         ASSERT_TRUE(player.wait(isOffered));
         player.tap(engine::Key::Backspace);
       }}};
  for (const auto& [name, reach] : moments) {
    SCOPED_TRACE(name);
    land();
    reach();
    continueRun(player);
    EXPECT_EQ(belongings(), before);
    EXPECT_EQ(offered(), chest);
  }

  land();
  ASSERT_TRUE(player.wait(isOffered));
  player.tap(engine::Key::Enter);
  player.bed->frames(30);
  player.tap(engine::Key::Enter);  // a skill asks where to
  ASSERT_TRUE(player.reaches<StatePresentExits>());
  player.bed->frames(60);
  const std::string after = belongings();
  EXPECT_THAT(after, testing::HasSubstr(chest));
  player.restart();
  ASSERT_TRUE(player.choose("Continue"));
  ASSERT_TRUE(player.reaches<StatePresentExits>());
  player.bed->frames(60);
  EXPECT_EQ(belongings(), after);
}
