#include "app/events/UIEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "app/input/Control.h"
#include "engine/draw/Camera.h"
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

void give(std::initializer_list<const char*> trinkets) {
  for (const char* name : trinkets) {
    ObjectMan::getHeroState()->setItem(
        std::make_shared<ItemInstance>(GameParams::getItemDefinition(name),
                                       Owned::BonusProperties(), 0),
        false, -1);
  }
}

void press(Player& player, engine::Key key) {
  player.tap(key);
  player.bed->frames(60);
}

}  // namespace

TEST(GearScreen, ShowsTheWoesAboveAllOtherTrinkets) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  give({"Thimble", "Marble", "Toffee"});
  press(player, engine::Key::I);
  EXPECT_THAT(shownOn(player, "Page"), testing::ElementsAre("Toffee", "Thimble", "Marble"));
  EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0);
  const auto skills = shownOn(player, "Board");
  press(player, engine::Key::F);
  EXPECT_NE(shownOn(player, "Board"), skills) << "the skills change places";
  press(player, engine::Key::Escape);
  EXPECT_GT(SimulationTime::getSimulationSpeed(), 0);
}

TEST(GearScreen, ShowsWholeCardsHoweverItIsScrolled) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  give({"Thimble", "Marble", "Cuckoo", "Doormat", "LongArm", "PetMoth", "Sandbag"});
  press(player, engine::Key::I);
  const auto is = [&](const char* first, const char* last) {
    const auto names = shownOn(player, "Page");
    return names.size() == 4 && names.front() == first && names.back() == last;
  };
  EXPECT_TRUE(is("Thimble", "Doormat"));
  engine::ScriptedHands& hands = player.bed->hands;
  press(player, engine::Key::Down);
  EXPECT_TRUE(is("Marble", "Long Arm"));
  hands.turnWheel(-1);
  player.bed->frames(20);
  EXPECT_TRUE(is("Cuckoo", "Pet Moth"));
  std::vector<engine::Vec2> places;
  for (const auto* card : player.bed->engine->findAll<UILootDropDetailsInfo>()) {
    if (card->object().parent()->name() != "Page") continue;
    const engine::Camera* camera = engine::Camera::showing(card->object());
    places.push_back(camera->toPixels(card->object().worldPosition()));
  }
  hands.moveMouse(places[1]);
  player.bed->frames(2);
  hands.press(engine::MouseButton::Left);
  player.bed->frames(2);
  hands.moveMouse(places[1] + 0.7f * (places[0] - places[1]));
  player.bed->frames(2);
  hands.release(engine::MouseButton::Left);
  player.bed->frames(20);
  EXPECT_TRUE(is("Doormat", "Sandbag"));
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
