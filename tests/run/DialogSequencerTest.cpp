#include "GameEventDiary.h"
#include "app/events/OpenMenus.h"
#include "app/flow/board/StateDialogInterlude.h"
#include "app/flow/start/StateTitle.h"
#include "engine/text/TextRenderer.h"
#include "monsters/targeting/EyeTracker.h"
#include "play/Player.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/dialogs/DialogSequencer.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// A talk of three lines on the title, by a player who does nothing of its own accord.
class Talk : public testing::Test {
 protected:
  Talk() {
    EXPECT_TRUE(player.reaches<StateTitle>());
    player.bed->frames(120);
    diary.emplace(std::initializer_list<E_GameEvent>{E_GameEvent::EGE_DialogSequenceStarted,
                                                     E_GameEvent::EGE_DialogEntryEvent,
                                                     E_GameEvent::EGE_DialogSequenceComplete});
  }

  void begin() {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogSequenceStartRequested,
                                   DialogSequenceStartRequestedData{&talk, false});
  }
  // What stands in the bubble so far.
  using Line = std::pair<std::string, bool>;  // and whether more is to come
  Line line() {
    for (auto* text : player.bed->engine->findAll<engine::TextRenderer>()) {
      if (text->object().name() == "Line") return {text->text(), text->isReading()};
    }
    return {};
  }
  void next() { DialogSequencer::singleton()->nextButtonPressed(); }
  void skip() { DialogSequencer::singleton()->skipButtonPressed(); }

  Player player;
  DialogSequenceData talk = [] {
    DialogSequenceData made;
    made.Id = "TALK";
    made.dialogEntries = {{"Prompter", "button_1", "", 1, 0, ""},
                          {"Prompter", "button_2", "", 1, 0, "first"},
                          {"Prompter", "button_3", "", 1, 0, "second"}};
    return made;
  }();
  std::optional<GameEventDiary> diary;
};

TEST_F(Talk, GoesOnByItselfOnlyWhereItSaysSo) {
  for (const bool goesOn : {false, true}) {
    talk.dialogEntries.front().eventString = goesOn ? "GoesOn" : "";
    begin();
    player.bed->frames(15 * 60);
    EXPECT_EQ(DialogSequencer::singleton()->isPlaying(), !goesOn);
    skip();
    player.bed->frames(180);
  }
}

TEST_F(Talk, IsTypedInCapitalsAndGoesOnWhenAsked) {
  begin();
  player.bed->frames(40);
  EXPECT_EQ(line(), Line("YOU DROPPED A BUTTON.", true));
  next();
  EXPECT_EQ(line(), Line("YOU DROPPED A BUTTON.", false)) << "first the whole line";
  next();
  EXPECT_EQ(line(), Line("IT IS NOT MINE.", true));
  player.bed->frames(120);
  next();
  next();
  next();
  player.bed->frames(60);
  EXPECT_THAT(diary->take(), ElementsAre("DialogSequenceStarted", "DialogEntryEvent",
                                         "DialogEntryEvent", "DialogSequenceComplete"));
}

// The skill may have changed places with the other one.
TEST_F(Talk, NamesTheButtonThatTheSkillHas) {
  talk.dialogEntries.front().dialog = "tutorial_skill_warrior_1";
  for (const char* key : {"glyphs/keys/q", "glyphs/keys/e"}) {
    begin();
    player.bed->frames(40);
    EXPECT_THAT(line().first, testing::HasSubstr(key));
    skip();
    player.bed->frames(180);
    Profile::singleton()->swapAbilityButtons();
  }
}

TEST_F(Talk, ThatIsSkippedStillTellsAllOnce) {
  begin();
  player.bed->frames(40);
  skip();
  skip();
  next();
  player.bed->frames(60);
  EXPECT_THAT(diary->take(), ElementsAre("DialogSequenceStarted", "DialogEntryEvent",
                                         "DialogEntryEvent", "DialogSequenceComplete"));
  EXPECT_EQ(testing::PrintToString(Profile::singleton()->seenDialogs()), "{ \"TALK\" }");
}

TEST_F(Talk, EndsOnlyWhenNoMenuIsOpenAnyMore) {
  begin();
  player.bed->frames(40);
  OpenMenus::Entry pause, map;
  pause.open(Menu::Pause);
  map.open(Menu::Map);
  skip();
  player.bed->frames(60);
  diary->take();
  map.close();
  player.bed->frames(2);
  EXPECT_THAT(diary->take(), IsEmpty());
  pause.close();
  player.bed->frames();
  EXPECT_THAT(diary->take(), ElementsAre("DialogSequenceComplete"));
}

TEST_F(Talk, WaitsWhileNewsIsRead) {
  begin();
  player.bed->frames(40);
  OpenMenus::Entry news;
  news.open(Menu::News);
  player.bed->frames(600);
  EXPECT_TRUE(line().second);
  news.close();
  player.bed->frames(30);
  EXPECT_TRUE(line().second) << "nothing of it is lost";
  player.bed->frames(600);
  EXPECT_FALSE(line().second);
}

TEST(DialogSequencer, LetsTheSpeakersLookAtOneAnother) {
  Player player(Player::OnBoard{"Meadow", "WARRIOR_BROOM"});
  ASSERT_TRUE(player.reaches<StateDialogInterlude>());
  const auto isOnPortrait = [](engine::SceneObject* object) {
    bool isOnFace = false;
    for (; object; object = object->parent()) {
      isOnFace |= object->name() == "Look";
      if (object->name() == "Exits") return false;  // who waits behind a door
    }
    return isOnFace;
  };
  std::vector<EyeTracker*> eyes;
  ASSERT_TRUE(player.wait([&] {
    eyes = player.bed->engine->findAll<EyeTracker>();
    std::erase_if(eyes,
                  [&](auto* one) { return !isOnPortrait(&one->object()) || !one->getTarget(); });
    return eyes.size() == 2;
  }));
  for (const int one : {0, 1}) {
    ASSERT_TRUE(eyes[one]->getTarget());
    EXPECT_TRUE(eyes[1 - one]->object().isUnder(*eyes[one]->getTarget()));
  }
}

TEST(DialogSequencer, PlaysAgainAfterADemoRestartInMidDialog) {
  Player player(Player::OnBoard{"Practice", "BUTTON"});
  GameEventDiary dialogs(
      {E_GameEvent::EGE_DialogSequenceStarted, E_GameEvent::EGE_DialogSequenceComplete});
  ASSERT_TRUE(player.reaches<StateDialogInterlude>());
  std::vector<std::string> seen;
  ASSERT_TRUE(player.wait([&] { return !(seen = dialogs.take()).empty(); }));

  ApplicationStateMachine::DEMO_triggerDemoRestart();
  ASSERT_TRUE(player.reaches<StateTitle>());  // and the button is not handed out on the way
  EXPECT_THAT(dialogs.take(), ElementsAre("DialogSequenceComplete"));

  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_DialogSequenceStartRequested,
      DialogSequenceStartRequestedData{DialogSequenceDatabase::getDialogSequenceById("BUTTON")});
  EXPECT_THAT(dialogs.take(), ElementsAre("DialogSequenceStarted"));
}

}  // namespace
