#include "app/events/UIEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "app/input/Control.h"
#include "engine/text/TextRenderer.h"
#include "heroes/items/ItemInstance.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// What the gear screen shows, from top to bottom in each column.
std::vector<std::string> shownOn(const Player& player, const char* parent) {
  std::vector<std::string> names;
  for (const auto* card : player.bed->engine->findAll<UILootDropDetailsInfo>()) {
    if (card->object().parent()->name() != parent) continue;
    names.push_back(card->object().findChild("Name")->get<engine::TextRenderer>()->text());
  }
  return names;
}

void press(Player& player, engine::Key key) {
  player.tap(key);
  player.bed->frames(60);
}

}  // namespace

TEST(GearScreen, ShowsTheWoesAboveAllOtherTrinkets) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  for (const char* name : {"Thimble", "Marble", "Toffee"}) {
    ObjectMan::getHeroState()->setItem(
        std::make_shared<ItemInstance>(GameParams::getItemDefinition(name),
                                       Owned::BonusProperties(), 0),
        false, -1);
  }
  press(player, engine::Key::I);
  EXPECT_THAT(shownOn(player, "Page"), testing::ElementsAre("Toffee", "Thimble", "Marble"));
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0);
  const auto skills = shownOn(player, "Board");
  press(player, engine::Key::F);
  EXPECT_NE(shownOn(player, "Board"), skills) << "the skills change places";
  press(player, engine::Key::Escape);
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0);
}

TEST(GearScreen, ShowsWornRelicsOnlyWhereTheyCount) {
  const struct {
    E_RunType run;
    bool isShown;
  } cases[] = {{E_RunType::Normal, true},
               {E_RunType::DailyPuzzle, false},
               {E_RunType::WeeklyChallenge, false}};
  for (const auto& one : cases) {
    SCOPED_TRACE(engine::enumName(one.run));
    Player player(
        Player::OnBoard{.node = "Meadow", .relics = {E_Relic::QuickShot}, .runType = one.run});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    const engine::SceneObject* worn = nullptr;
    for (const auto* text : player.bed->engine->findAll<engine::TextRenderer>(true)) {
      const engine::SceneObject& object = text->object();
      if (object.name() == "Worn" && object.parent()->name() == "Board") worn = &object;
    }
    ASSERT_TRUE(worn);
    EXPECT_EQ(worn->isActive(), one.isShown);
    EXPECT_FALSE(worn->get<engine::TextRenderer>()->text().empty());
    UIEventDispatcher::fireEvent(E_UIEvent::CharacterSelectMenuEnterRequested);
    EXPECT_TRUE(worn->isActive());
  }
}

// Nobody sets out meanwhile.
TEST(GearScreen, ShowsWhatAHeroWouldSetOutWith) {
  Player player;
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.goesOnTo<StateCharacterSelect>());
  player.bed->frames(120);
  press(player, engine::Key::G);
  press(player, engine::Key::R);
  EXPECT_EQ(Control::actionSets().back(), "CharacterSelectMenu") << "too early for a newcomer";
  Profile::singleton()->DEBUG_skipAllTutorials();
  press(player, engine::Key::Right);
  press(player, engine::Key::G);
  EXPECT_THAT(shownOn(player, "Board"), testing::Contains("Patch Cloak"));
  press(player, engine::Key::Right);
  press(player, engine::Key::Enter);
  EXPECT_TRUE(player.isIn<StateCharacterSelect>());
  press(player, engine::Key::Escape);
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  EXPECT_EQ(ObjectMan::getHeroState()->getType(), E_Hero::EH_Rogue);
}
