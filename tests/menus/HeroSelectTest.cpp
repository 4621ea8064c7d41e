#include "app/flow/start/StateTitle.h"
#include "engine/text/TextRenderer.h"
#include "menus/HeroChoice.h"
#include "menus/runsetup/UICharacterSelectMenu.h"
#include "run/profile/ProfileRecords.h"
#include "run/profile/RunDetails.h"

using namespace N_game;

namespace {

constexpr E_Hero heroes[] = {E_Hero::EH_Warrior, E_Hero::EH_Rogue, E_Hero::EH_Wizard,
                             E_Hero::EH_Dryad};

std::string shown(const Player& player, const std::string& name) {
  for (const auto* text : player.bed->engine->findAll<engine::TextRenderer>()) {
    if (text->object().name() == name && text->isRunning()) return text->text();
  }
  return "";
}

std::string figures(const Player& player) {
  return shown(player, "Health") + " " + shown(player, "Mana") + " " + shown(player, "Attack");
}

std::string figuresOnBoard(E_Hero hero, const std::vector<E_Relic>& relics) {
  Player player({.node = "Meadow", .relics = relics, .hero = hero});
  EXPECT_TRUE(player.wait([] { return ObjectMan::getHeroState(); }));
  const HeroState& state = *ObjectMan::getHeroState();
  const auto figure = [&](Stat::E_Type type) {
    return std::to_string(std::lround(state.getStatValue(type)));
  };
  return "<q=health>" + figure(Stat::E_Type::MaxHealth) + " <q=mana>" +
         figure(Stat::E_Type::MaxMana) + " <q=attack>" + figure(Stat::E_Type::AttackPower);
}

void setOutOnceWith(E_Hero hero) {
  Profile& profile = *Profile::singleton();
  profile.startNewRun(RunDetails::createNormalRunDetails(
      hero, 1, GameParams::getRunParameters("Run_Normal"), false, false, 0));
}

}  // namespace

// Whoever balances a hero or a relic finds out here that players are told the old figures.
TEST(HeroSelect, PromisesWhatTheHeroHasOnTheFirstBoard) {
  const std::vector<E_Relic> relics = {E_Relic::EveryoneHitsHarder, E_Relic::Update4_Encore_Rogue};
  std::string bare[4], worn[4];
  {
    const auto player = choosingAHero();
    for (std::string* told : {bare, worn}) {
      for (int hero = 0; hero < 4; ++hero) {
        told[hero] = figures(*player);
        player->tap(engine::Key::Right);
      }
      for (const E_Relic relic : relics) {
        Profile::singleton()->unlockRelic(relic);
        Profile::singleton()->setRelicActive(relic, true);
      }
    }
  }
  for (const E_Hero hero : heroes) {
    const int index = static_cast<int>(hero);
    EXPECT_EQ(bare[index], figuresOnBoard(hero, {})) << engine::enumName(hero);
    EXPECT_EQ(worn[index], figuresOnBoard(hero, relics)) << engine::enumName(hero);
  }
}

TEST(HeroSelect, TheDryadSaysHowSheIsWonAndArrivesWithABill) {
  const auto player = choosingAHero();
  player->tap(engine::Key::Left);
  EXPECT_THAT(shown(*player, "HowToOpen"), testing::HasSubstr("other three"));
  player->tap(engine::Key::Enter);
  player->bed->frames(120);
  EXPECT_FALSE(Profile::singleton()->hasActiveRun());

  player->tap(engine::Key::Escape);
  ASSERT_TRUE(player->reaches<StateTitle>());
  for (const E_Hero hero : {heroes[0], heroes[1], heroes[2]}) setOutOnceWith(hero);
  Profile::singleton()->clearHasActiveRun();
  ASSERT_TRUE(player->choose("Normal"));
  ASSERT_TRUE(player->reaches<StateCharacterSelect>());
  player->bed->frames(180);
  EXPECT_TRUE(Profile::singleton()->playerRecord().displayed.heroDruidUnlock);
  player->tap(engine::Key::Enter);  // reads the bill, and nothing else
  player->bed->frames(120);
  EXPECT_FALSE(Profile::singleton()->hasActiveRun());
  player->tap(engine::Key::Left);
  EXPECT_EQ(shown(*player, "HowToOpen"), "");
  player->tap(engine::Key::Enter);
  ASSERT_TRUE(player->wait([] { return Profile::singleton()->hasActiveRun(); }));
  EXPECT_EQ(Profile::singleton()->activeRunDetails()->hero(), E_Hero::EH_Dryad);
}

TEST(HeroSelect, DevelopersMayTakeAWizardWhoIsKeptBack) {
  for (const bool isEnabled : {false, true}) {
    const auto player = choosingAHero();
    TestDefinition switches;
    switches.enableWizard = isEnabled;
    GameParams::init(&GameParams::definition(), &switches);
    for (auto* hero : player->bed->engine->findAll<UICharacterSelectOption>()) {
      if (hero->object().name() == "Wizard") hero->setSelectable(false);
    }
    for (const engine::Key key : {engine::Key::Right, engine::Key::Right, engine::Key::Enter}) {
      player->tap(key);
    }
    player->bed->frames(120);
    EXPECT_EQ(Profile::singleton()->hasActiveRun(), isEnabled);
  }
}
