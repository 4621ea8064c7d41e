#include <fstream>
#include <regex>

#include "app/ListEx.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/texts/DKStringTable.h"
#include "board/BoardActor.h"
#include "board/events/ContactEvents.h"
#include "board/pegs/PegDefinition.h"
#include "engine/draw/pictures/Picture.h"
#include "heroes/Damage.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "monsters/hazards/PotionImpController.h"
#include "play/Player.h"
#include "run/profile/RelicDefinition.h"
#include "run/profile/RunParameters.h"

using namespace N_game;

namespace {

int stacksOf(const char* buff, const BoardActor* actor) {
  return BuffMan::getStacksOnTarget(actor, GameParams::getBuffDefinition(buff), "");
}

std::vector<PegState*> pegsOf(const std::function<bool(const PegState&)>& isMeant) {
  std::vector<PegState*> found;
  for (PegState* peg : ObjectMan::getPegs()) {
    if (isMeant(*peg)) found.push_back(peg);
  }
  return found;
}
std::vector<PegState*> pegsOf(const char* kind) {
  return pegsOf([&](const PegState& peg) { return peg.definitionId() == kind; });
}
std::vector<PegState*> monsters() {
  return pegsOf([](const PegState& peg) { return peg.isMonster(); });
}
std::vector<PegState*> bottles() {
  const auto& kinds = Profile::singleton()->randomPotionDefinitions();
  return pegsOf(
      [&](const PegState& peg) { return N_extensions::ListEx::Contains(kinds, peg.definition()); });
}

}  // namespace

// The game's relics, each on a board that a run with it begins on.
TEST(Relics, AreFeltOnTheBoard) {
  struct Case {
    E_Relic relic;
    std::function<bool(Player&, HeroState&, BoardActor&)> isFelt;
  };
  const Case cases[] = {
      {E_Relic::EveryoneHitsHarder,
       [](Player&, HeroState&, BoardActor& hero) {
         return stacksOf("HotHands", &hero) == 0 &&
                stacksOf("HotHands", monsters().front()->boardActor()) == 3;
       }},
      {E_Relic::DoubleStatusEffects,
       [](Player&, HeroState&, BoardActor& hero) {
         const BuffDefinition* buff = GameParams::getBuffDefinition("Steaming");
         BuffMan::applyBuff(buff, "", &hero, &hero, &hero, 0, 2);
         return stacksOf("Steaming", &hero) == 4;
       }},
      {E_Relic::EnemyLevelUpRareGear,
       [](Player&, HeroState& hero, BoardActor&) {
         return monsters().front()->level() == 2 &&
                hero.getStatValue(Stat::E_Type::LootRareBoost) >= 100;
       }},
      {E_Relic::ManaBoostBurn,
       [](Player&, HeroState& hero, BoardActor& actor) {
         const bool beganEmpty = hero.mana() == 0;
         actor.modifyMana({.amount = 3, .target = &actor});
         return beganEmpty && hero.mana() == 6;
       }},
      {E_Relic::QuickShot,
       [](Player& player, HeroState&, BoardActor& hero) {
         player.goOn();
         player.wait([] { return ObjectMan::getHeroBase()->isActive(); });
         return stacksOf("InAHurry", &hero) == 1;
       }},
      {E_Relic::LessHealthMoreMana,
       [](Player&, HeroState&, BoardActor&) {
         return pegsOf("HeartJar").empty() && pegsOf("ManaJar").size() > 3;
       }},
      {E_Relic::SkillCostHealth,
       [](Player&, HeroState& hero, BoardActor& actor) {
         const auto areWhole = [](const PegState* one) {
           return one->health() == one->maxHealth();
         };
         const bool beganWhole = std::ranges::all_of(monsters(), areWhole);
         actor.modifyOwnHealth(E_HealthModificationReason::Buff, -20);
         hero.takeHeal({.amount = 8, .target = &actor});
         return hero.health() == hero.maxHealth() - 4 && beganWhole &&
                !std::ranges::all_of(monsters(), areWhole);
       }},
      {E_Relic::Update1_02,
       [](Player&, HeroState&, BoardActor&) {
         return !Profile::singleton()->hasUnlockedRandomPotions() && bottles().size() == 5;
       }},
      {E_Relic::Update1_04,
       [](Player& player, HeroState&, BoardActor&) {
         return player.bed->engine->findAll<PotionImpController>().size() == 2;
       }},
      {E_Relic::Update4_Encore_Warrior,
       [](Player&, HeroState&, BoardActor& hero) {
         return stacksOf("Mirror", &hero) == 2 &&
                stacksOf("Mirror", monsters().front()->boardActor()) == 1;
       }},
      {E_Relic::Update4_Encore_Rogue,
       [](Player&, HeroState& hero, BoardActor&) {
         return hero.maxHealth() == 200 && hero.health() == 200;
       }},
  };
  for (const Case& c : cases) {
    Player player(Player::OnBoard{.node = "Meadow", .relics = {c.relic}});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    player.bed->frames(5);
    EXPECT_TRUE(c.isFelt(player, *ObjectMan::getHeroState(), *ObjectMan::getHeroActor()))
        << engine::enumName(c.relic);
  }
}

TEST(Relics, TeetotalAllowsNoBottlesOfOthers) {
  Player player(Player::OnBoard{.node = "Meadow",
                                .relics = {E_Relic::LessHealthMoreMana, E_Relic::Update1_02}});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  EXPECT_EQ(bottles().size(), 0u);
}

// What a player reads has its figures from the rules, and says how the relic is earned.
TEST(Relics, SayWhatTheyDo) {
  Player player(Player::OnBoard{"Meadow"});
  for (int i = 0; i < static_cast<int>(E_Relic::COUNT); ++i) {
    const RelicDefinition* relic = GameParams::getRelicDefinition(static_cast<E_Relic>(i));
    ASSERT_TRUE(relic) << i;
    const std::string icon = relic->iconString.substr(3, relic->iconString.size() - 4);  // <q=>
    EXPECT_TRUE(player.bed->content.find<engine::Picture>(icon)) << relic->iconString;
    const std::string text = relic->playerFacingDescription();
    EXPECT_EQ(text.find('^'), std::string::npos) << text;
    static const std::regex signs("<[^>]*>");
    EXPECT_LE(std::regex_replace(text, signs, "").size(), 90u) << text;
    EXPECT_EQ(relic->lockedText().empty(), i == 0)
        << relic->playerFacingName() << ": only the first needs no \"lockedTextID\"";
  }
  const auto textOf = [](E_Relic relic) {
    return GameParams::getRelicDefinition(relic)->playerFacingDescription();
  };
  for (const RunParameters* run : player.bed->content.all<RunParameters>()) {
    EXPECT_THAT(run->getRuleStrings(), testing::Each(testing::Not(testing::HasSubstr("^"))));
  }
  EXPECT_THAT(player.bed->content.find<RunParameters>("Run_Encore_5_Rogue")->getRuleStrings(),
              testing::Contains(testing::HasSubstr("above 150")));
  EXPECT_THAT(textOf(E_Relic::EasyMode), testing::HasSubstr("only 50%"));
  EXPECT_THAT(textOf(E_Relic::MoreEnemies), testing::HasSubstr("1.4 times"));
  EXPECT_THAT(GameParams::getRelicDefinition(E_Relic::Update1_02)->lockedText(),
              testing::HasSubstr("30,000"));
  DKStringTable::load(E_StringTable::Scene, E_AppLanguage::German);
  EXPECT_THAT(textOf(E_Relic::MoreEnemies), testing::HasSubstr("1,4 times"));
}

// The rule of the first encore, worn here as a relic.
TEST(Ranks, WhoWasBumpedFirstCannotBeHurtInTheNextShot) {
  ContentFolder folder;
  std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
  const std::filesystem::path file = folder.path() / "definitions/relics/relics.json";
  std::stringstream text;
  text << std::ifstream(file).rdbuf();
  const std::regex another(R"(\{ "RuleDefinition": \{ "grantDoubleTrinkets"[^}]*\} \})");
  std::ofstream(file) << std::regex_replace(text.str(), another, "\"Rule_TakingTurns\"");
  Player player(
      Player::OnBoard{.node = "Meadow", .content = folder.path(), .relics = {E_Relic::Update1_05}});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(5);
  const std::vector<PegState*> cast = monsters();
  ASSERT_GT(cast.size(), 1u);
  const auto bump = [](PegState* peg) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_ActorPostPerformHit,
        ActorPerformHitData{.source = ObjectMan::getHeroActor(), .target = peg->boardActor()});
  };
  const auto next = [&] {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
    player.bed->frames(2);
  };
  bump(cast[0]);
  bump(cast[1]);
  next();
  EXPECT_EQ(stacksOf("StarTurn", cast[0]->boardActor()), 1);
  EXPECT_EQ(stacksOf("StarTurn", cast[1]->boardActor()), 0);

  bump(cast[1]);
  for (PegState* peg : cast) {
    if (peg != cast[1]) peg->setHealth(0);
  }
  next();
  EXPECT_EQ(stacksOf("StarTurn", cast[1]->boardActor()), 0) << "it is the last";
}
