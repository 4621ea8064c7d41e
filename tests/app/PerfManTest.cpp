#include "TestBed.h"
#include "app/PerfMan.h"
#include "app/events/GameEventDispatcher.h"
#include "services/platform/ConsoleHelper.h"

using namespace N_game;
using engine::SceneObject;
using testing::Contains;
using enum N_platform::Platform;

namespace {

constexpr const char* profiles = R"("perfProfiles": [
  { "userFacingNameID": "low", "profileType": "Low", "engineQualitySetting": 1 },
  { "userFacingNameID": "mid", "profileType": "Mid", "engineQualitySetting": 2 },
  { "userFacingNameID": "high", "profileType": "High", "engineQualitySetting": 7 } ],
  "ps4PerfProfile": { "userFacingNameID": "console", "profileType": "High" })";

struct Performance : testing::Test {
  Performance() {
    folder.add("scenes/app.json", std::string(R"({ "objects": [
      { "name": "PerfMan", "components": [ { "PerfMan": { )") +
                                      profiles + R"( } } ] },
      { "name": "Low" }, { "name": "Mid" }, { "name": "High", "active": false },
      { "name": "Toggler", "components": [ { "PerfSettingObjectToggler": { "toggleSets": [
        { "perfProfileType": "Low", "objectsToToggle": [ "/Low" ] },
        { "perfProfileType": "Mid", "objectsToToggle": [ "/Mid" ] },
        { "perfProfileType": "High", "objectsToToggle": [ "/High" ] } ] } } ] } ] })");
  }
  ~Performance() { ConsoleHelper::PlatformSpecificProperties = N_platform::phone; }
  ContentFolder folder;
};

}  // namespace

TEST_F(Performance, SuitsTheMachine) {
  struct Case {
    N_platform::Platform platform;
    int megahertz;
    const char* graphics;
    const char* profile;
  };
  for (const Case& c : {Case{Windows, 1000, "", "mid"}, Case{Android, 2300, "", "low"},
                        Case{Android, 2301, "", "mid"}, Case{MacOS, 5000, "AMD Radeon", "mid"},
                        Case{MacOS, 5000, "other", "low"}, Case{iOS, 5000, "", "low"},
                        Case{PS4, 1000, "", "console"}, Case{Switch, 5000, "", "low"}}) {
    ConsoleHelper::PlatformSpecificProperties = {.Platform = c.platform};
    TestBed bed(folder.path());
    bed.machine.known.processorFrequency = c.megahertz;
    bed.machine.known.graphicsName = c.graphics;
    bed.open("app");
    EXPECT_EQ(PerfMan::singleton()->currentPerfProfile().userFacingNameID, c.profile)
        << engine::enumName(c.platform) << " " << c.megahertz << " " << c.graphics;
    EXPECT_TRUE(PerfMan::singleton()->currentPerfProfile().showHighFPSToggle);
  }
}

TEST_F(Performance, IsThePlayersChoice) {
  TestBed bed(folder.path());  // a phone, and not a fast one
  bed.machine.known.processorFrequency = 2000;
  bed.open("app");
  PerfMan& perfMan = *PerfMan::singleton();
  const auto shown = [&] {
    std::string names;
    for (const char* name : {"Low", "Mid", "High"}) {
      if (bed.engine->findRoot(name)->isActive()) names += name;
    }
    return names;
  };
  EXPECT_EQ(shown(), "Low");
  EXPECT_EQ(bed.display.quality(), 1);

  SceneObject::make("Bus").add<GameEventDispatcher>();
  bed.engine->findRoot("Toggler")->setActive(false);
  bed.engine->findRoot("Toggler")->setActive(true);
  perfMan.updatePerfProfile(1);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PerfSettingUpdated);
  EXPECT_EQ(shown(), "LowMid");
  EXPECT_EQ(bed.display.quality(), 2);
  perfMan.updatePerfProfile(2);
  EXPECT_EQ(bed.display.quality(), 2);  // the display has no such level
  perfMan.updatePerfProfile(3);         // from a damaged settings file
  perfMan.updatePerfProfile(-1);
  EXPECT_EQ(perfMan.currentPerfProfile().userFacingNameID, "high");

  SceneObject::make("Second").add<PerfMan>();
  EXPECT_EQ(PerfMan::singleton(), &perfMan);
  EXPECT_THAT(bed.messages, Contains("PerfMan already exists, cannot create a new instance!"));
}
