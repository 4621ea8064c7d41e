#include <set>

#include "FirstOf.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateMap.h"
#include "board/Game.h"
#include "board/events/ActorEvents.h"
#include "board/events/ContactEvents.h"
#include "heroes/ActionBoard.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/ItemGain.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootTableDefinition.h"
#include "play/OnlyBoard.h"
#include "play/Player.h"
#include "run/challenges/Challenge.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/profile/CheatDeathData.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/SavedAsText.h"

using namespace N_game;

namespace {

using Kind = ItemDefinition::E_Type;

// All that a hero is by what it has on.
std::string lookAt(const BoardActor& hero) {
  std::ostringstream text;
  for (const auto& [name, type] : engine::enumMembers<Stat::E_Type>()) {
    const Stat* stat = hero.hero()->getStat(static_cast<Stat::E_Type>(type));
    if (stat) text << stat->ToString(0);
  }
  for (const TriggerBlock& block : hero.triggerBlocks())
    text << block.id << " " << block.level << "\n";
  for (const ContextEntry& entry : hero.contextEntries()) text << entry.ToString() << "\n";
  for (const auto& [name, type] : engine::enumMembers<BuffDefinition::E_Type>()) {
    text << hero.hasImmunity(static_cast<BuffDefinition::E_Type>(type));
  }
  return text.str();
}

// Of the board where monsters are practised.
PegState& drum() {
  return *firstOf(ObjectMan::getPegs(), [](auto* peg) { return peg->definitionId() == "Drum"; });
}

HeroState::Item make(const ItemDefinition* item, Owned::BonusProperties extras = {},
                     int level = 0) {
  return std::make_shared<ItemInstance>(item, std::move(extras), level);
}

}  // namespace

// Whatever the hero tries on, it is the same hero again afterwards.
TEST(ItemsOfTheGame, ComeOffAsCleanlyAsTheyWentOn) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.wait([] { return ObjectMan::getHeroActor() != nullptr; }));
  player.bed->frames(60);
  BoardActor& actor = *ObjectMan::getHeroActor();
  HeroState& hero = *actor.hero();
  const HeroState::Item armor = hero.getItem(Kind::Armor), weapon = hero.getItem(Kind::Weapon);
  const Owned::BonusProperties extras = GameParams::definition().bonusProperties;
  hero.setItem(armor, false, -1);
  hero.setItem(weapon, false, -1);
  const std::string before = lookAt(actor);
  for (const ItemDefinition* item : GameParams::definition().itemDefinitions) {
    SCOPED_TRACE(item->name());
    if (item->isWoeTrinket) continue;  // nobody gets rid of these
    const HeroState::Item tried = make(item, extras, 3);
    hero.setItem(tried, false, -1);
    EXPECT_NE(lookAt(actor), before);
    EXPECT_EQ(tried->getDescription().find_first_of("[^"), std::string::npos)
        << tried->getDescription();
    EXPECT_EQ(tried->getBonusPropertyDescriptions().find_first_of("[^"), std::string::npos)
        << tried->getBonusPropertyDescriptions();
    if (item->type == Kind::Trinket) {
      hero.removeTrinket(item);
    } else {
      hero.setItem(armor, false, -1);
      hero.setItem(weapon, false, -1);
    }
    EXPECT_EQ(lookAt(actor), before);
  }
}

// It would stand up whoever has nothing left again and again.
TEST(ItemsOfTheGame, TheDarningEggMendsFromNothingOnceABoard) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  player.bed->frames(60);
  BoardActor& actor = *ObjectMan::getHeroActor();
  actor.hero()->setItem(make(GameParams::getItemDefinition("DarningEgg")), false, -1);
  const auto beginRound = [&] {
    actor.modifyOwnHealth(E_HealthModificationReason::Impact, -1000);
    for (const E_GameEvent event :
         {E_GameEvent::EGE_RoundBeginning, E_GameEvent::EGE_RoundBeginning_BuffEffectApplication,
          E_GameEvent::EGE_PostBuffApplication})
      GameEventDispatcher::fireEvent(event, {});
    player.bed->frames(5);
    return actor.hero()->health() > 0;
  };
  EXPECT_FALSE(beginRound()) << "it only begins to mend";
  EXPECT_TRUE(beginRound());
  for (int round = 0; round < 4; ++round) EXPECT_FALSE(beginRound());
}

// It may go in mid-air, when a dare has paid and all hooks are full.
TEST(ItemsOfTheGame, TheSandbagTakesNoSkillsAlong) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(reachesRound(player));
  HeroState& hero = *ObjectMan::getHeroState();
  const ItemDefinition* sandbag = GameParams::getItemDefinition("Sandbag");
  hero.setItem(make(sandbag), false, -1);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilityUsed,
                                 AbilityUsedData{.user = ObjectMan::getHeroActor(),
                                                 .ability = hero.getAbility(0)->definition()});
  player.bed->frames(2);
  EXPECT_TRUE(hero.abilityCaster()->isCastingBlocked());
  hero.removeTrinket(sandbag);
  EXPECT_FALSE(hero.abilityCaster()->isCastingBlocked());
}

// Who is queasy is told of between the two shots, which takes its time.
TEST(ItemsOfTheGame, SneezingPowderLastsForTheNextShotWhoeverIsQueasy) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(reachesRound(player));
  const auto* powder = GameParams::getItemDefinition("SneezingPowder");
  ObjectMan::getHeroState()->setItem(make(powder), false, -1);
  BoardActor& monster = *ObjectMan::getNearestMonsterPeg({0, 90, 0})->boardActor();
  const auto* queasy = GameParams::getBuffDefinition("General_Poisoned");
  for (const int stacks : {0, 3}) {
    BuffMan::applyBuff(queasy, "", &monster, &monster, &monster, 0, stacks);
    ASSERT_TRUE(endsRound(player));
    EXPECT_TRUE(BuffMan::hasBuffApplied(&monster, BuffDefinition::E_Type::Blind)) << stacks;
  }
}

// Effects aren't played again by a load: stats, triggers and buffs come back as they were.
TEST(ItemsOfTheGame, DoTheSameAfterALoad) {
  ContentFolder folder;
  Player player(playOnlyOn("board_practice_monsters", folder));
  ASSERT_TRUE(reachesSavedBoard(player));
  const GameDefinition& game = GameParams::definition();
  for (const ItemDefinition* item : game.itemDefinitions) {
    const bool isTrinket = item->type == Kind::Trinket;
    const HeroState::Item worn =
        make(item, isTrinket ? Owned::BonusProperties() : game.bonusProperties, 2);
    ObjectMan::getHeroState()->setItem(worn, false, -1);
  }
  ASSERT_TRUE(endsRound(player));
  const auto look = [] {
    const BoardActor* hero = ObjectMan::getHeroActor();
    return lookAt(*hero) + BuffMan::describeBuffsForTarget(hero);
  };
  const std::string before = look();

  ASSERT_TRUE(comesBack(player));
  EXPECT_EQ(look(), before);
}

// What a thrown thing does when it arrives grows with the item that throws it.
TEST(ItemsOfTheGame, SayWhatTheirLevelIsWorth) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto* bow = player.bed->content.find<ItemDefinition>("TwigBow");
  EXPECT_EQ(make(bow, {}, 0)->getDescription(),
            "Each bump: the nearest other monster loses 4<q=health> too");
  EXPECT_EQ(make(bow, {}, 4)->getDescription(),
            "Each bump: the nearest other monster loses 5<q=health> too");

  // Snip pays mana back for each that it fells: that is another amount.
  const HeroAbilityInstance snip(player.bed->content.find<Ability>("Snip"),
                                 {player.bed->content.find<BonusProperty>("Extra_Encore")}, 0, 0);
  EXPECT_THAT(snip.getBonusPropertyDescriptions(), testing::HasSubstr("+1<q=mana>"));
}

// What a bump of both sides comes to with a find on.
TEST(ItemsOfTheGame, KeepTheirWordInABump) {
  Player player(Player::OnBoard{.node = "PracticeMonsters"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(10);
  BoardActor& hero = *ObjectMan::getHeroActor();
  BoardActor& monster = *drum().boardActor();
  const auto wear = [&](const char* name) {
    hero.hero()->setItem(make(player.bed->content.find<ItemDefinition>(name)), false, -1);
  };
  const auto bump = [&] {
    monster.peg()->setHealth(monster.maxHealth());
    monster.performHit(hero);
    hero.performHit(monster);
    player.bed->frames(10);
    return monster.maxHealth() - monster.health();
  };
  const auto dozes = [&] {
    return BuffMan::hasBuffApplied(&monster, BuffDefinition::E_Type::Sleep);
  };

  const float usual = (bump(), bump());
  wear("LongArm");
  for (int steam = 1; steam <= 10; ++steam) {
    EXPECT_EQ(bump(), usual + static_cast<float>(steam)) << "it reaches somebody else";
  }
  hero.modifyOwnHealth(E_HealthModificationReason::Debug, 10 - hero.health());
  wear("MusicBox");
  bump();
  EXPECT_TRUE(dozes()) << "the bump that sent it to sleep doesn't wake it";
  bump();
  EXPECT_FALSE(dozes()) << "who sleeps bumps nobody";
}

// A monster with its hat down can't hit back, but was bumped all the same.
TEST(ItemsOfTheGame, CountEachBumpWhoeverIsBumped) {
  Player player(Player::OnBoard{.node = "PracticeMonsters"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(10);
  BoardActor& hero = *ObjectMan::getHeroActor();
  BoardActor& monster = *drum().boardActor();
  const auto isNow = [&](const char* buff) {
    return BuffMan::getStacksOnTarget(&monster, GameParams::getBuffDefinition(buff), "") > 0;
  };
  const auto lostByABump = [&] {
    monster.peg()->setHealth(monster.maxHealth());
    hero.modifyMana({.amount = -hero.mana(), .target = &hero});
    hero.setIntContextEntry("FLIES_STRAIGHT", 0);  // the first would count twice
    BuffMan::applyBuff(GameParams::getBuffDefinition("HatDown"), "", &hero, &hero, &monster, 0, 1);
    hero.performHit(monster);
    return monster.maxHealth() - monster.health();
  };
  const float usual = (lostByABump(), lostByABump());
  const std::tuple<const char*, const char*, std::function<bool()>> finds[] = {
      {"HedgehogBarrel", "", [&] { return lostByABump() > usual + 2; }},
      {"DressingGown", "", [&] { return lostByABump(), hero.mana() > 0; }},
      {"WetPaint", "", [&] { return lostByABump(), isNow("Limp"); }},
      {"TinPlate", "Extra_Scratchy", [&] { return lostByABump(), isNow("Prickled"); }},
      {"MusicBox", "", [&] {
         hero.modifyOwnHealth(E_HealthModificationReason::Debug, 10 - hero.health());
         lostByABump();
         player.bed->frames(10);
         return isNow("Dozing");
       }}};
  for (const auto& [name, extra, counts] : finds) {
    Owned::BonusProperties extras;
    if (*extra) extras = {player.bed->content.find<BonusProperty>(extra)};
    hero.hero()->setItem(make(player.bed->content.find<ItemDefinition>(name), extras), false, -1);
    EXPECT_TRUE(counts()) << name << extra;
  }
}

TEST(ItemsOfTheGame, ThrowUpWhoFellsAMonsterTooLate) {
  Player player(Player::OnBoard{.node = "PracticeMonsters"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(10);
  BoardActor& hero = *ObjectMan::getHeroActor();
  BoardActor& monster = *drum().boardActor();
  const auto wear = [&](const char* name) {
    hero.hero()->setItem(make(player.bed->content.find<ItemDefinition>(name)), false, -1);
  };
  wear("LateTicket");
  Game::singleton()->fireBall({57, 60, 0}, {0, -20, 0});
  const auto liftByABump = [&](float health) {
    monster.peg()->setHealth(health);
    const float before = hero.physics()->getLinearVelocity().y;
    hero.performHit(monster);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ActorCollisionPostOnEnter,
                                   ActorCollisionOnEnterData{.actor0 = &hero, .actor1 = &monster});
    return hero.physics()->getLinearVelocity().y - before;
  };
  EXPECT_LT(liftByABump(monster.maxHealth()), 10);
  EXPECT_GT(liftByABump(1), 50);
  wear("CheeseWire");  // comes after the ticket, and fells whom the bump leaves
  Game::singleton()->fireBall({57, 60, 0}, {0, -20, 0});
  EXPECT_GT(liftByABump(hero.hero()->getStatValue(Stat::E_Type::AttackPower) + 10), 50);
}

// Each is worth it for another way to fly: over pegs, off walls, into a crowd, on one's last legs.
TEST(ItemsOfTheGame, PayForTheWayOfFlyingThatTheyAskFor) {
  Player player(Player::OnBoard{.node = "Meadow", .hero = E_Hero::EH_Wizard});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(10);
  BoardActor& hero = *ObjectMan::getHeroActor();
  BoardActor *monster = nullptr, *peg = nullptr;
  for (const PegState* one : ObjectMan::getPegs()) {
    (one->isMonster() ? monster : peg) = one->boardActor();
  }
  const auto fire = [](E_GameEvent event, const auto&... data) {
    GameEventDispatcher::fireEvent(event, data...);
  };
  const auto touchWall = [&] {
    fire(E_GameEvent::EGE_ActorCollisionWithNonActorOnEnter,
         ActorCollisionWithNonActorOnEnterData{.actor = &hero, .epo0 = hero.physics()});
  };
  const auto touchPegs = [&](int count) {
    for (int i = 0; i < count; ++i) hero.performHit(*peg);
  };
  const auto bump = [&] {
    monster->peg()->setHealth(monster->maxHealth());
    fire(E_GameEvent::EGE_ActorCollisionPreOnEnter,
         ActorCollisionOnEnterData{.actor0 = &hero, .actor1 = monster});
    hero.performHit(*monster);
    return monster->maxHealth() - monster->health();
  };
  const auto beHurt = [&] {
    hero.modifyOwnHealth(E_HealthModificationReason::Debug,
                         0.4f * hero.maxHealth() - hero.health());
  };
  const auto wear = [&](const char* name) {
    hero.modifyOwnHealth(E_HealthModificationReason::Debug, hero.maxHealth());
    hero.hero()->setItem(make(player.bed->content.find<ItemDefinition>(name)), false, -1);
    fire(E_GameEvent::EGE_RoundBeginning);
    hero.setIntContextEntry("FLIES_STRAIGHT", 0);  // the first would count twice
  };
  const std::tuple<const char*, std::function<void()>, int> weapons[] = {
      {"Abacus", [&] { touchPegs(3); }, 3},
      {"Racket", touchWall, 10},
      {"FryingPan", bump, 6},
      {"Candlestick", beHurt, 8}};
  for (const auto& [name, prepare, more] : weapons) {
    wear(name);
    const float usual = bump();
    wear(name);
    prepare();
    EXPECT_EQ(bump() - usual, more) << name;
  }

  const std::tuple<const char*, std::function<void()>, int> armors[] = {
      {"ButtonCoat", [&] { touchPegs(10); }, 5},
      {"LastShirt", bump, 4},
      {"Nightshirt", [&] { fire(E_GameEvent::EGE_RoundEnding); }, 6}};
  for (const auto& [name, prepare, healed] : armors) {
    wear(name);
    beHurt();
    const float before = hero.health();
    prepare();
    EXPECT_EQ(hero.health() - before, healed) << name;
  }
}

// Somebody catches every hero once; with a spare string it happens again.
TEST(ItemsOfTheGame, SaveAHeroWhomSomebodyCatchesAnyway) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(10);
  const auto catches = [] {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
    return CheatDeathData::saveHero();
  };
  const ItemDefinition* string = player.bed->content.find<ItemDefinition>("SpareString");
  HeroState& hero = *ObjectMan::getHeroState();
  for (int i = 0; i < 2; ++i) hero.setItem(make(string), false, -1);
  for (int i = 0; i < 2; ++i) hero.removeTrinket(string);
  for (int i = 0; i < 3; ++i) hero.setItem(make(string), false, -1);
  hero.removeTrinket(string);
  for (int i = 0; i < 3; ++i) EXPECT_TRUE(catches()) << "somebody, and two strings";
  EXPECT_FALSE(catches());
  EXPECT_TRUE(hero.getTrinkets().empty());
  hero.setItem(make(string), false, -1);
  hero.removeTrinket(string);
  EXPECT_FALSE(catches()) << "it went with the string";

  HeroBase::createHero(hero.definition(), {.trinket = string});
  EXPECT_TRUE(catches() && catches()) << "whoever sets out with one is caught twice, too";
  EXPECT_FALSE(catches());
}

// A shot in which everything happens that things react to, with everything on.
TEST(ItemsOfTheGame, GetThroughAShotAllTogether) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(10);
  BoardActor& actor = *ObjectMan::getHeroActor();
  HeroState& hero = *actor.hero();
  const Owned::BonusProperties extras = GameParams::definition().bonusProperties;
  BoardActor *monster = nullptr, *peg = nullptr;
  for (const PegState* one : ObjectMan::getPegs()) {
    (one->isMonster() ? monster : peg) = one->boardActor();
  }
  const auto fire = [](E_GameEvent event, const auto&... data) {
    GameEventDispatcher::fireEvent(event, data...);
  };
  for (const ItemDefinition* item : GameParams::definition().itemDefinitions) {
    SCOPED_TRACE(item->name());
    hero.setItem(make(item, item->type == Kind::Trinket ? Owned::BonusProperties() : extras), false,
                 -1);
    if (item->type == Kind::Trinket && item->assetIndex % 10) continue;  // they add up
    monster->peg()->setHealth(monster->maxHealth());
    actor.modifyOwnHealth(E_HealthModificationReason::Debug, 999);
    fire(E_GameEvent::EGE_RoundBeginning);
    for (int i = 0; i < 3; ++i) {
      actor.performHit(*peg);
      actor.performHit(*monster);
      monster->performHit(actor);
    }
    fire(E_GameEvent::EGE_AbilityUsed,
         AbilityUsedData{.user = &actor, .ability = hero.getAbility(0)->definition()});
    fire(E_GameEvent::EGE_HeroReachedFloor,
         HeroReachedFloorData{.hitCushion = item->assetIndex % 2 > 0});
    player.bed->frames(2);
  }
  EXPECT_GE(hero.getTrinkets().size(), 40u);
  EXPECT_EQ(hero.getWoeTrinkets().size(), 13u);
}

// The card's green figure is what the hero has more afterwards, whatever jewels come and go.
TEST(ItemsOfTheGame, GainWhatTheirCardsSay) {
  Player player(Player::OnBoard{.node = "Meadow", .hero = E_Hero::EH_Wizard});
  ASSERT_TRUE(player.wait([] { return ObjectMan::getHeroActor() != nullptr; }));
  const HeroState& hero = *ObjectMan::getHeroActor()->hero();
  const auto find = [&](const char* name, const char* extra, int level) {
    const auto* jewel = player.bed->content.find<BonusProperty>(extra);
    return make(player.bed->content.find<ItemDefinition>(name),
                jewel ? Owned::BonusProperties{jewel} : Owned::BonusProperties(), level);
  };
  const std::pair<HeroState::Item, HeroState::Item> changes[] = {
      {find("RubberBoots", "Extra_Padded", 0), find("DressingGown", "", 1)},
      {find("DressingGown", "", 1), find("RubberBoots", "Extra_Padded", 2)},
      {find("CurtainRod", "Extra_Sharp", 1), find("FishingRod", "Extra_Eager", 1)}};
  for (const auto& [worn, found] : changes) {
    const auto stat = found->definition()->type == Kind::Armor ? Stat::E_Type::MaxHealth
                                                               : Stat::E_Type::AttackPower;
    ObjectMan::getHeroActor()->hero()->setItem(worn, false, -1);
    const float before = hero.getStatValue(stat);
    ObjectMan::getHeroActor()->hero()->setItem(found, false, -1);
    EXPECT_EQ(hero.getStatValue(stat) - before, gainOver(*found, worn.get()));
  }
}

// The wheel, talks, challenges and a lucky fall give trinkets that can't be refused.
TEST(ItemsOfTheGame, LeaveAHeroItsWayOfPlaying) {
  for (const E_Hero type :
       {E_Hero::EH_Warrior, E_Hero::EH_Rogue, E_Hero::EH_Wizard, E_Hero::EH_Dryad}) {
    Player player(Player::OnBoard{.node = "Meadow", .hero = type});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    BoardActor& actor = *ObjectMan::getHeroActor();
    HeroState& hero = *actor.hero();
    const auto isFor = [](const ItemDefinition* item, E_Hero one) {
      return !item || item->heroType == E_Hero::EH_INVALID || item->heroType == one;
    };
    for (const auto* talk : DialogSequenceDatabase::getRelevantDialogs(type)) {
      EXPECT_TRUE(isFor(talk->itemReward, type)) << talk->Id;
    }
    for (const auto* challenge : player.bed->content.all<Challenge>()) {
      EXPECT_TRUE(isFor(challenge->itemRewardOnSuccess(), type)) << challenge->name();
    }
    for (const ItemDefinition* item : GameParams::definition().itemDefinitions) {
      if (item->type != Kind::Trinket || item->isWoeTrinket || !isFor(item, type)) continue;
      SCOPED_TRACE(item->name());
      const float attack = hero.getStatValue(Stat::E_Type::AttackPower);
      const float health = hero.maxHealth();
      hero.setItem(make(item), false, -1);
      EXPECT_GE(hero.getStatValue(Stat::E_Type::AttackPower), 0.85f * attack);
      EXPECT_GE(hero.maxHealth(), 0.85f * health);
      GameEventDispatcher::fireEvent(
          E_GameEvent::EGE_AbilityUsed,
          AbilityUsedData{.user = &actor, .ability = hero.getAbility(0)->definition()});
      // Only the warrior hits with himself alone.
      EXPECT_TRUE(type == E_Hero::EH_Warrior || !hero.abilityCaster()->isCastingBlocked());
      hero.removeTrinket(item);
    }
  }
}

// What one finds is chosen for what it does, not refused for its figure.
TEST(ItemsOfTheGame, AreNeverWeakerThanTheFirstOnesOfTheirLevel) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const GameDefinition& game = GameParams::definition();
  for (const HeroDefinition* hero : game.heroDefinitions) {
    for (const ItemDefinition* first : hero->items) {
      const bool isArmor = first->type == Kind::Armor;
      const auto stat = isArmor ? Stat::E_Type::MaxHealth : Stat::E_Type::AttackPower;
      for (const ItemDefinition* found : game.itemDefinitions) {
        const bool isTheirs =
            found->heroType == hero->type || found->heroType == E_Hero::EH_INVALID;
        if (!isTheirs || found->type != first->type) continue;
        for (const int level : {0, 3, 9}) {
          EXPECT_GE(make(found, {}, level)->getStatModification(stat),
                    make(first, {}, level)->getStatModification(stat))
              << found->name() << " of level " << level;
        }
      }
    }
  }
}

namespace {

class MonstersLosses final : public engine::Living {
 public:
  MonstersLosses() {
    _events.join<&MonstersLosses::add>(E_GameEvent::EGE_ActorHealthModified, this);
  }

  float sum = 0;

 private:
  void add(const ActorHealthModifiedData& change) {
    const PegState* peg = change.target ? change.target->peg() : nullptr;
    const bool isOneOfThem =
        peg && (peg->definitionId() == "Drum" || peg->definitionId() == "Scarecrow");
    if (isOneOfThem && change.delta < 0) sum -= change.delta;
  }

  Subscriptions _events;
};

// Each shot has a skill, two bumps on one monster and one on another.
float takenInTwoShots(E_Hero type, const char* weapon) {
  Player player(Player::OnBoard{.node = "PracticeMonsters", .hero = type});
  EXPECT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(10);
  BoardActor& hero = *ObjectMan::getHeroActor();
  hero.hero()->setItem(make(player.bed->content.find<ItemDefinition>(weapon)), false, -1);
  const MonstersLosses losses;
  for (int shot = 0; shot < 2; ++shot) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_AbilityUsed,
        AbilityUsedData{.user = &hero, .ability = hero.hero()->getAbility(0)->definition()});
    for (const char* name : {"Drum", "Drum", "Scarecrow"}) {
      const auto all = ObjectMan::getPegs();
      const auto found = std::ranges::find(all, std::string(name), &PegState::definitionId);
      if (found == all.end()) continue;  // felled by the last one
      BoardActor& monster = *(*found)->boardActor();
      monster.performHit(hero);
      hero.performHit(monster);
      player.bed->frames(10);
      monster.peg()->setHealth(monster.maxHealth());
      hero.modifyOwnHealth(E_HealthModificationReason::Debug, hero.maxHealth());
    }
    const int round = Profile::singleton()->getCurrentRoundIndex();
    Game::singleton()->fireBall({57, 14, 0}, {0, -20, 0});
    EXPECT_TRUE(player.wait([&] {
      player.readOn();
      return player.isIn<StatePlaying>() && Profile::singleton()->getCurrentRoundIndex() > round;
    }));
  }
  return losses.sum;
}

}  // namespace

// For what can be counted: what needs pegs, sprouts or a crowd comes on top.
TEST(ItemsOfTheGame, AreNoDeadWeight) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  for (const HeroDefinition* hero : content.all<HeroDefinition>()) {
    const float usual = takenInTwoShots(hero->type, hero->items.back()->name().c_str());
    for (const ItemDefinition* item : content.all<ItemDefinition>()) {
      const bool isTried = item->heroType == hero->type ||
                           (item->heroType == E_Hero::EH_INVALID && hero->name() == "Warrior");
      if (!isTried || item->type != Kind::Weapon) continue;
      const float share = takenInTwoShots(hero->type, item->name().c_str()) / usual;
      EXPECT_GT(share, 0.75f) << item->name();
    }
  }
}

// What a bump into the drum costs the scarecrow, which nobody touches.
TEST(FindsThatGoTogether, DoWhatNeitherDoesAlone) {
  struct {
    E_Hero hero;
    const char *find, *skill, *otherSkill;
  } const pairs[] = {{E_Hero::EH_Warrior, "TableLeg", "PuffUp", "Grudge"},
                     {E_Hero::EH_Wizard, "TuningFork", "Sparks", "Miscast"}};
  for (const auto& [type, find, skill, otherSkill] : pairs) {
    SCOPED_TRACE(find);
    Player player(Player::OnBoard{.node = "PracticeMonsters", .hero = type});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    player.bed->frames(10);
    BoardActor& hero = *ObjectMan::getHeroActor();
    const auto* item = player.bed->content.find<ItemDefinition>(find);
    hero.hero()->setItem(make(item), false, -1);
    const auto lossesWith = [&](const char* one) {
      const auto* ability = player.bed->content.find<Ability>(one);
      for (const int slot : {0, 1}) {
        hero.hero()->setAbility(slot, std::make_shared<HeroAbilityInstance>(
                                          ability, Owned::BonusProperties(), 0, slot));
      }
      BoardActor& monster = *drum().boardActor();
      monster.peg()->setHealth(monster.maxHealth());
      const MonstersLosses losses;
      hero.setIntContextEntry("FLIES_STRAIGHT", 0);  // the first would count twice
      hero.performHit(monster);
      player.bed->frames(60);
      return losses.sum;
    };
    const float alone = lossesWith(otherSkill);
    EXPECT_GT(lossesWith(skill), alone + 3);
  }
}

// Records of runs name what was worn by its number among the hero's own, in a few bits.
TEST(ItemsOfTheGame, AreEnoughForEveryHeroAndKeepTheirNumbers) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const GameDefinition& game = GameParams::definition();
  std::map<std::pair<E_Hero, Kind>, std::set<int>> numbers;
  std::size_t trinkets = 0, woes = 0;
  for (const ItemDefinition* item : game.itemDefinitions) {
    EXPECT_TRUE(item->picture) << item->name();
    if (item->type == Kind::Trinket) {
      ++(item->isWoeTrinket ? woes : trinkets);
    } else {
      const bool isNew = numbers[{item->heroType, item->type}].insert(item->assetIndex).second;
      EXPECT_TRUE(isNew) << item->name();
      EXPECT_TRUE(item->assetIndex >= 1 && item->assetIndex <= 16) << item->name();
    }
  }
  std::map<E_Hero, std::set<int>> skills;
  for (const Ability* skill : game.abilities) {
    const int index = skill->assetIndex;  // 0: records have no number left for it
    EXPECT_TRUE(skills[skill->heroType].insert(index).second || index == 0) << skill->name();
    EXPECT_TRUE(index >= 0 && index <= 7) << skill->name() << " takes the record of another";
    HeroAbilityInstance learnt(skill, Owned::BonusProperties(), 0, 0);
    EXPECT_EQ(learnt.getDescription().find_first_of("[^"), std::string::npos) << skill->name();
  }
  for (const E_Hero hero :
       {E_Hero::EH_Warrior, E_Hero::EH_Rogue, E_Hero::EH_Wizard, E_Hero::EH_Dryad}) {
    for (const Kind kind : {Kind::Armor, Kind::Weapon}) {
      std::set<int> worn = numbers[{hero, kind}], everybodys = numbers[{E_Hero::EH_INVALID, kind}];
      worn.merge(everybodys);
      EXPECT_TRUE(everybodys.empty()) << "has the numbers of a hero's own";
      EXPECT_GE(worn.size(), 11u);
    }
    EXPECT_GE(skills[hero].size(), 7u);
  }
  EXPECT_GE(trinkets, 40u);
  EXPECT_GE(woes, 12u);
  EXPECT_GE(game.bonusProperties.size(), 40u);
}

TEST(PotionsOfTheGame, AreLearntByDrinkingThem) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto& potions = GameParams::definition().randomPotionDefinitions;
  ASSERT_EQ(potions.size(), 8u);
  for (const PegDefinition* potion : potions) {
    SCOPED_TRACE(potion->name());
    for (const Trigger& trigger : potion->startingTriggers.triggers) {
      BoardEventContext context;
      for (const char* key : {"SELF", "TARGET"}) {
        context.set(key, engine::Ref<BoardActor>(ObjectMan::getHeroActor()));
      }
      if (trigger.boardEvent != E_BoardEvent::ActorHealthModified) continue;
      for (const Action* action : trigger.actions) action->trigger(context);
    }
    player.bed->frames(3);
    EXPECT_EQ(Profile::singleton()->randomPotionsLearned().back(), potion);
  }
}
