#include "TestBed.h"
#include "engine/text/TextRenderer.h"
#include "services/platform/ConsoleHelper.h"

using namespace N_game;

// 29 February begins with the 28th where there is none.
TEST(TitleWidgets, NameTheSeasonThatTodayIsIn) {
  ContentFolder folder;
  folder.add("strings/EN/Scene.txt", "s_snow\nSnow\n;\ns_none\nNone\n;\n")
      .add("templates/season.json", R"({ "components": [{ "TextRenderer": {} },
        { "UIVersionUpdateStringHelper": { "text": ".", "withEventTextID": "s_snow", "noEventTextID": "s_none",
          "eventTextStartMonthDay": [11, 25], "noEventTextStartMonthDay": [2, 29] } }] })");
  TestBed bed(folder.path());
  using namespace std::chrono;
  for (const auto& [today, text] :
       {std::pair(2026y / February / 27, "s_snow"), std::pair(2026y / February / 28, "s_none"),
        std::pair(2028y / February / 28, "s_snow"), std::pair(2028y / February / 29, "s_none"),
        std::pair(2026y / November / 24, "s_none"), std::pair(2026y / November / 25, "s_snow")}) {
    bed.clock.local = local_days(today) + hours(23);
    const auto& season = bed.engine->instantiate(*bed.content.find<engine::Template>("season"));
    EXPECT_EQ(season.get<engine::TextRenderer>()->text(), text);
  }
}

TEST(TitleWidgets, TakeTheLargerLayoutWhereItIsNeeded) {
  ContentFolder folder;
  folder.add("templates/widget.json", R"({ "components": [
      { "UIPlatformPositionHelper": { "normalPosition": [1, 2], "bigUIPosition": [3, 4] } },
      { "UIPlatformScaleHelper": { "scalarInNormalMode": 1, "scalarInBigMode": 2 } },
      { "UIPlatformToggler": { "targetsForNormalUI": ["Small", null], "targetsForBigUI": ["Big"] } }],
    "children": [{ "name": "Small" }, { "name": "Big" }] })");
  TestBed bed(folder.path());
  for (const bool isBig : {false, true}) {
    ConsoleHelper::PlatformSpecificProperties.NeedsBigUI = isBig;
    auto& widget = bed.engine->instantiate(*bed.content.find<engine::Template>("widget"));
    EXPECT_EQ(widget.position(), isBig ? engine::Vec3(3, 4, 0) : engine::Vec3(1, 2, 0));
    EXPECT_EQ(widget.scale(), isBig ? engine::Vec3(2, 2, 1) : engine::Vec3(1));
    EXPECT_EQ(widget.findChild("Small")->isActive(), !isBig);
    EXPECT_EQ(widget.findChild("Big")->isActive(), isBig);
  }
  ConsoleHelper::PlatformSpecificProperties = N_platform::phone;
}

TEST(TitleWidgets, TellForAMomentThatTheConnectionIsGone) {
  ContentFolder folder;
  folder.add("templates/toast.json", R"({ "components": [
      { "OfflineToastController": { "messageGO": "Message", "displayTime": 1 } }],
    "children": [{ "name": "Message", "active": false }] })");
  TestBed bed(folder.path());
  const auto& toast = bed.engine->instantiate(*bed.content.find<engine::Template>("toast"));
  const engine::SceneObject& message = *toast.children().front();
  bed.frames();
  ConsoleHelper::OnlineModeChanged(true);
  EXPECT_FALSE(message.isActive());
  ConsoleHelper::OnlineModeChanged(false);
  bed.frames(45);
  ConsoleHelper::OnlineModeChanged(false);
  bed.frames(45);
  EXPECT_TRUE(message.isActive()) << "it is told twice";
  bed.frames(20);
  EXPECT_FALSE(message.isActive());
}

// While it is filmed, a scene shows what the film is about.
TEST(TitleWidgets, ClearTheStageForFilms) {
  ContentFolder folder;
  folder.add("templates/film.json", R"({ "components": [
      { "VideoCaptureHiderHelper": { "hide": true, "objectsToHide": ["Menu", "Hero"] } }],
    "children": [{ "name": "Menu" }, { "name": "Hero" }, { "name": "Moon" }] })");
  TestBed bed(folder.path());
  auto& film = bed.engine->instantiate(*bed.content.find<engine::Template>("film"));
  bed.frames();
  EXPECT_FALSE(film.findChild("Menu")->isActive());
  EXPECT_FALSE(film.findChild("Hero")->isActive());
  EXPECT_TRUE(film.findChild("Moon")->isActive());
  film.findChild("Hero")->setActive(true);
  bed.frames();
  EXPECT_TRUE(film.findChild("Hero")->isActive()) << "who comes later stays";
}
