#include "app/Settings.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/start/StateCharacterSelect.h"
#include "app/flow/start/StateLedgerIntro.h"
#include "app/flow/start/StateTitle.h"
#include "app/input/Control.h"
#include "engine/text/TextRenderer.h"
#include "menus/front/UIListMenu.h"
#include "physics/world/SimulationTime.h"
#include "play/Player.h"
#include "save/SavedAsText.h"
#include "services/platform/ConsoleHelper.h"

using namespace N_game;

namespace {

std::string selectedIn(const Player& player) {
  return player.selected() ? player.selected()->object().name() : "";
}

const UIListMenu& menuNamed(const Player& player, const std::string& name) {
  for (const UIListMenu* menu : player.bed->engine->findAll<UIListMenu>()) {
    if (menu->object().name() == name) return *menu;
  }
  throw std::runtime_error("there is no " + name);
}

// Starts the game with a run under way, and that much of its save changed.
void comeBack(Player& player, const std::string& from = "", const std::string& to = "") {
  ASSERT_TRUE(player.reaches<StateTitle>());
  Profile::singleton()->DEBUG_skipAllTutorials();  // they are not saved
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.choose("Normal"));
  ASSERT_TRUE(player.goesOnTo<StatePlaying>());
  constexpr auto table = "N_saveData.DuskbannerSaveData";
  engine::Bytes& save = player.bed->files.files.at("test/slot0_save.dk");
  std::string text = savedAsText(save, table);
  const std::size_t at = text.find(from);
  ASSERT_NE(at, text.npos);
  save = textAsSave(text.replace(at, from.size(), to), table);
  player.restart();
}

TEST(TitleMenu, StepsAsideForEachMenuThatCoversItAndComesBackWhereThePlayerWas) {
  Player player;
  ASSERT_TRUE(player.choose("Community"));
  ASSERT_TRUE(player.choose("Back"));
  ASSERT_TRUE(player.wait([&] { return selectedIn(player) == "Community"; }));

  using UI = E_UIEvent;
  const UIListMenu& menu = menuNamed(player, "TitleMenu");
  for (const auto& [opened, closed] :
       {std::pair(UI::SaveSlotMenuOpened, UI::SaveSlotMenuClosed),
        std::pair(UI::TitleLeaderboardRequested, UI::CloseTitleLeaderboardRequested),
        std::pair(UI::SaveReconciliationPromptOpened, UI::SaveReconciliationPromptClosed)}) {
    UIEventDispatcher::fireEvent(opened, E_RunType::Normal);
    EXPECT_FALSE(menu.isOpen()) << engine::enumName(opened);
    player.bed->frames(5);  // still on its way out
    UIEventDispatcher::fireEvent(closed);
    EXPECT_TRUE(player.wait([&] { return selectedIn(player) == "Community"; }))
        << engine::enumName(closed);
  }

  // The whole title is made anew for another slot.
  UIEventDispatcher::fireEvent(UI::SaveSlotMenuOpened);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_ProfileSlotChanged);
  UIEventDispatcher::fireEvent(UI::SaveSlotMenuClosed);
  player.bed->frames(120);
  EXPECT_FALSE(menu.isOpen());
}

TEST(TitleMenu, HandsLinksToTheSystemAndMovesItsPageBetweenTwoEnds) {
  Player player;
  ASSERT_TRUE(player.choose("Community"));
  ASSERT_TRUE(player.choose("Link"));
  EXPECT_EQ(player.bed->machine.lastAddress, "https://wiki.debian.org/Games");
  ASSERT_TRUE(player.choose("Debian"));
  EXPECT_EQ(player.bed->machine.lastAddress, "https://www.debian.org");

  const engine::SceneObject* page =
      player.bed->engine->findRoot("Community")->findPath("Sheet/Page");
  const float top = page->position().y;
  player.bed->hands.press(engine::Key::S);
  player.bed->frames(300);
  const float bottom = page->position().y;
  EXPECT_GT(bottom, top + 40);
  player.bed->frames(60);
  EXPECT_EQ(page->position().y, bottom);
  player.bed->hands.release(engine::Key::S);
  player.bed->hands.press(engine::Key::W);
  player.bed->frames(300);
  EXPECT_LE(page->position().y, top);
  EXPECT_GT(page->position().y, top - 5);
}

// Only others have kinds of runs to choose from.
TEST(TitleMenu, LeadsNewcomersStraightOntoTheStage) {
  Player player;
  ASSERT_TRUE(player.choose("Play"));
  EXPECT_TRUE(player.reaches<StateLedgerIntro>());
  const auto isPacked = [&] {
    return player.bed->engine->findRoot("Stage")->findChild("Bundle")->isActive();
  };
  player.restart();
  ASSERT_TRUE(player.reaches<StateTitle>());
  player.bed->frames(120);
  EXPECT_FALSE(isPacked());
  comeBack(player);
  ASSERT_TRUE(player.choose("Play"));
  EXPECT_TRUE(isPacked()) << "a run is under way";
  EXPECT_TRUE(player.choose("Normal"));
}

TEST(TitleMenu, EndsARunUnderWayOnlyForThoseWhoSaySo) {
  Player player;
  comeBack(player);
  ASSERT_TRUE(player.choose("Play"));
  for (int press = 0; press < 40; ++press) {
    player.tap(engine::Key::Enter);
    player.bed->frames(20);
  }
  EXPECT_TRUE(Profile::singleton()->hasActiveRun());
  ASSERT_TRUE(player.wait([&] {
    if (selectedIn(player) == "Normal") player.goOn();
    return selectedIn(player) == "No";
  }));
  ASSERT_TRUE(player.choose("Ok"));
  EXPECT_TRUE(player.reaches<StateCharacterSelect>());
  EXPECT_FALSE(Profile::singleton()->hasActiveRun());
}

TEST(TitleMenu, TellsWhatIsNewOnceAndOnlyThoseWhoHavePlayed) {
  const auto isAllRead = [] { return Profile::singleton()->allUpdateNotesAlreadyViewed(); };
  for (const auto& [unread, isTold] : {std::pair("AlreadyDisplayedUpdateNotesUI", true),
                                       std::pair("AlreadyDisplayedUpdateNotesUI12", false)}) {
    Player player;
    ASSERT_TRUE(player.wait([&] { return selectedIn(player) == "Play"; }));
    EXPECT_TRUE(isAllRead()) << "nothing is new to a newcomer";
    const std::string field = std::string("\"") + unread + "\": ";
    comeBack(player, field + "true", field + "false");
    ASSERT_TRUE(player.wait([&] { return selectedIn(player) != ""; }));
    player.bed->frames(60);
    EXPECT_EQ(menuNamed(player, "UpdateNotes").isOpen(), isTold) << unread;
    if (isTold) player.tap(engine::Key::Enter);
    player.bed->frames(60);
    EXPECT_TRUE(isAllRead()) << unread;
    EXPECT_TRUE(player.choose("Continue"));
  }
}

TEST(TitleMenu, TellsWhatIsNewAfterWhatIsLost) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return selectedIn(player) == "Play"; }));
  comeBack(player, "\"AlreadyDisplayedUpdateNotesUI\": true",
           "\"AlreadyDisplayedUpdateNotesUI\": false");
  ASSERT_TRUE(player.reaches<StateTitle>());
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FailedToLoadRun);
  ASSERT_TRUE(player.wait([] { return Control::actionSets().back() == "ConfirmationPrompt"; }));
  player.bed->frames(60);
  EXPECT_FALSE(menuNamed(player, "UpdateNotes").isOpen()) << "one lies over the other";
  player.tap(engine::Key::Enter);
  player.bed->frames(60);
  EXPECT_TRUE(menuNamed(player, "UpdateNotes").isOpen());
}

// Some machines ask who plays, and look for their data, before the title.
TEST(TitleMenu, WaitsForThePlatformWhereAPressTellsWhoPlays) {
  Player player;
  ConsoleHelper::PlatformSpecificProperties.ShouldShowPressAScreen = true;
  ConsoleHelper::PlatformSpecificProperties.HaltAfterPressingAOnTitle = true;
  const auto isShown = [&](const char* text) -> bool {
    engine::SceneObject* start = player.bed->engine->findRoot("Start");
    return start && start->findPath(text)->isActive();
  };
  ASSERT_TRUE(player.wait([&] { return isShown("Text"); }));
  player.bed->frames(60);
  player.tap(engine::Key::Enter);
  EXPECT_TRUE(isShown("Checking"));
  ConsoleHelper::OnTitleScreenPlayButtonActionCanceled();
  EXPECT_TRUE(isShown("Text"));
  player.tap(engine::Key::Enter);
  ConsoleHelper::OnAllowContinuingPastPressAScreen();
  EXPECT_TRUE(player.wait([&] { return selectedIn(player) == "Play"; }));
}

TEST(PauseMenu, SaysWhichActIsOn) {
  Player player(Player::OnBoard{.node = "Meadow", .world = 1});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const engine::SceneObject* act = menuNamed(player, "PauseMenu").object().findPath("Board/Act");
  EXPECT_EQ(act->get<engine::TextRenderer>()->text(), "Acts so far: 2");
  Settings::singleton()->updateValue(Settings::E_Setting::Language,
                                     static_cast<int>(E_AppLanguage::German));
  player.bed->frames();
  EXPECT_EQ(act->get<engine::TextRenderer>()->text(), "Akte bisher: 2");
}

TEST(PauseMenu, HoldsTheBoardHoweverSoonItIsOpenedAgain) {
  Player player{Player::OnBoard{"Meadow"}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const UIListMenu& menu = menuNamed(player, "PauseMenu");
  for (const int framesBetween : {2, 10, 20}) {
    player.tap(engine::Key::Escape);
    ASSERT_TRUE(player.wait([&] { return menu.isOpen(); }));
    player.tap(engine::Key::Escape);
    player.bed->frames(framesBetween);
    player.tap(engine::Key::Escape);
    ASSERT_TRUE(player.wait([&] { return menu.isOpen(); })) << framesBetween;
    player.bed->frames(60);
    EXPECT_EQ(SimulationTime::getSimulationSpeed(), 0) << framesBetween;
    player.tap(engine::Key::Escape);
    EXPECT_TRUE(player.wait([] { return SimulationTime::getSimulationSpeed() > 0; }));
  }
}

}  // namespace
