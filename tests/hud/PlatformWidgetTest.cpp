#include "TestBed.h"
#include "engine/objects/Template.h"
#include "services/platform/ConsoleHelper.h"

using namespace N_game;
using N_platform::Platform;

// A widget is there on some machines only; without a word, it is missing on consoles.
TEST(PlatformWidgets, StayAwayFromMachinesThatTheyAreNotFor) {
  ContentFolder folder;
  folder.add("templates/plain.json", R"({ "components": [{ "UIConsoleDisabler": {} }] })")
      .add("templates/mouse.json",
           R"({ "components": [{ "UIConsoleDisabler": { "disableOnTouch": true } }] })")
      .add("templates/keys.json", R"({ "components": [{ "UIDisablerWhenNotInputMap": {} }] })")
      .add(
          "templates/switch.json",
          R"({ "components": [{ "UIConsoleDisabler": { "disableOnConsole": false, "disableOnAllButSwitch": true } }] })");
  TestBed bed(folder.path());
  struct Case {
    Platform platform;
    bool hasBigUI;
    std::vector<std::string> shown;
  };
  for (const auto& [platform, hasBigUI, shown] :
       {Case{Platform::Windows, false, {"plain", "mouse", "keys"}},
        Case{Platform::Android, true, {"plain", "keys"}},
        Case{Platform::Switch, false, {"switch", "keys"}}, Case{Platform::PS4, false, {}}}) {
    auto& machine = ConsoleHelper::PlatformSpecificProperties;
    machine.Platform = platform;
    machine.NeedsBigUI = hasBigUI;
    std::vector<std::string> seen;
    for (const char* name : {"plain", "mouse", "switch", "keys"}) {
      const auto& widget = bed.engine->instantiate(*bed.content.find<engine::Template>(name));
      if (widget.isActive()) seen.push_back(name);
    }
    EXPECT_EQ(seen, shown) << engine::enumName(platform);
  }
  ConsoleHelper::PlatformSpecificProperties = N_platform::phone;
}

// Without video settings it is a television or a phone, whose edges can't be relied on.
TEST(PlatformWidgets, KeepOffEdgesThatMayBeHidden) {
  ContentFolder folder;
  folder.add("templates/sign.json", R"({ "position": [1, 2], "components": [
    { "UIConsolePositionSetter": { "positionWhenConsoles": [-4, 3] } }] })");
  TestBed bed(folder.path());
  for (const auto& [machine, place] : {std::pair(N_platform::desktop, engine::Vec3(1, 2, 0)),
                                       std::pair(N_platform::phone, engine::Vec3(-4, 3, 0))}) {
    ConsoleHelper::PlatformSpecificProperties = machine;
    const auto& sign = bed.engine->instantiate(*bed.content.find<engine::Template>("sign"));
    EXPECT_EQ(sign.position(), place);
  }
}
