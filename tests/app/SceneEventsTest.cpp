#include <thread>

#include "TestBed.h"
#include "app/ExceptionHandler.h"
#include "app/events/FireGameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/ReceiveGameEvent.h"
#include "app/events/UIEventDispatcher.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringTableUITextHelper.h"
#include "engine/text/TextRenderer.h"

using namespace N_game;
using engine::SceneObject;

namespace {

class Bell : public engine::Component {
 public:
  static void describe(engine::Describe<Bell>& type) { type.method("ring", &Bell::ring); }
  void ring() { ++rings; }
  int rings = 0;
};
const engine::Registered<Bell> registered{"Bell"};

struct SceneEvents : testing::Test {
  void open(const std::string& objects) {
    folder.add("scenes/stage.json", R"({ "objects": [
      { "name": "Bus", "components": [ { "GameEventDispatcher": {} }, { "UIEventDispatcher": {} } ] },
      )" + objects + "] }");
    bed.emplace(folder.path());
    bed->open("stage");
  }
  template <class T>
  T& find(const char* object) {
    return *bed->engine->findRoot(object)->get<T>();
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
};

}  // namespace

TEST_F(SceneEvents, ContentFiresAndHearsThemAsLongAsItIsEnabled) {
  open(R"(
    { "name": "Stage", "components": [ { "Bell": {} }, { "ReceiveGameEvent": { "uiEventActions": [
      { "gameEvent": "EGE_BoardStart", "uiEvent": "MapUIRequested", "calls": [ { "do": "Bell.ring" } ] },
      { "gameEvent": "EGE_RoundEnding", "calls": [ { "do": "Bell.ring" } ] } ] } } ] },
    { "name": "Opening", "components": [ { "FireGameEvent": { "event": "EGE_RoundEnding" } } ] },
    { "name": "Button", "components": [ { "FireGameEvent": { "fireOnAwake": false,
      "event": "EGE_BoardStart", "uiEvent": "MapUIRequested",
      "auxEvents": [ { "event": "EGE_RoundEnding" }, {} ] } } ] })");
  Bell& bell = find<Bell>("Stage");
  FireGameEvent& button = find<FireGameEvent>("Button");
  EXPECT_EQ(bell.rings, 1);  // by the opening alone
  button.FireEvent();
  EXPECT_EQ(bell.rings, 3);
  button.FireAuxEvent(0);
  button.FireAuxEvent(1);
  EXPECT_EQ(bell.rings, 4);

  ReceiveGameEvent& ear = find<ReceiveGameEvent>("Stage");
  ear.MarkForDisable();
  button.FireAuxEvent(0);
  EXPECT_EQ(bell.rings, 5);
  bed->frames();
  button.FireEvent();
  EXPECT_EQ(bell.rings, 5);
  ear.setEnabled(true);
  ear.setEnabled(false);
  ear.setEnabled(true);
  button.FireAuxEvent(0);
  EXPECT_EQ(bell.rings, 6);
}

TEST_F(SceneEvents, TextsFollowTheirLanguage) {
  folder.add("strings/EN/Scene.txt", "s_play\nPlay^\n;");
  folder.add("strings/DE/Scene.txt", "s_play\nSpielen^\n;");
  open(R"(
    { "name": "Play", "components": [ { "TextRenderer": {} },
      { "StringTableUITextHelper": { "table": "Scene", "stringId": "S_Play", "stripCarets": true } } ] },
    { "name": "Plain", "components": [ { "TextRenderer": {} },
      { "StringTableUITextHelper": { "stringId": "Plain^" } } ] },
    { "name": "Missing", "components": [ { "TextRenderer": {} },
      { "StringTableUITextHelper": { "table": "Scene", "stringId": "" } } ] })");
  find<StringTableUITextHelper>("Missing").setStringId("s_nothing");
  const auto textOf = [&](const char* name) { return find<engine::TextRenderer>(name).text(); };
  const auto show = [](E_AppLanguage language) {
    DKStringTable::load(E_StringTable::Scene, language);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_StringTablesLoaded);
  };
  show(E_AppLanguage::English_American);
  EXPECT_EQ(textOf("Play"), "Play");
  EXPECT_EQ(textOf("Plain"), "Plain^");
  EXPECT_EQ(textOf("Missing"), "[MISSING ID]");
  show(E_AppLanguage::German);
  EXPECT_EQ(textOf("Play"), "Spielen");
  StringTable::reset();
}

TEST_F(SceneEvents, ExceptionsAreReportedFromEveryThread) {
  open(R"({ "name": "Watch", "components": [ { "ExceptionHandler": {} } ] })");
  ExceptionHandler& watch = find<ExceptionHandler>("Watch");
  engine::log().error("not thrown");
  EXPECT_FALSE(watch.hasNewException());
  engine::log().exception("torn string");
  EXPECT_TRUE(watch.lastLog().starts_with("torn string\nEvent: INVALID\nActor: \n\nAction: \n"));

  std::thread([] { engine::log().exception("lost letter"); }).join();
  EXPECT_TRUE(watch.lastLog().starts_with("torn string"));  // the board is not looked at from there
  bed->frames();
  EXPECT_TRUE(watch.lastLog().starts_with("lost letter"));
}
