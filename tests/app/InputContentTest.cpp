#include "TestBed.h"
#include "app/input/Control.h"
#include "app/input/ControlDefinition.h"
#include "app/texts/StringTable.h"
#include "engine/text/Markup.h"
#include "services/platform/ConsoleHelper.h"

using namespace engine;
using namespace N_game;

namespace {

// What the game's code asks for while each set is open.
const std::map<std::string, std::vector<std::string>> neededActions{
    {"In-game",
     {"Launch", "Aim", "PreciseAim", "AimBrakeL", "AimBrakeR", "Ability1", "Ability2",
      "MousePosition", "TouchPosition", "TouchDelta", "ViewEnemyDetails", "TallySpeedUp",
      "PauseOpen", "DEBUG_KillHero"}},
    {"Menu",
     {"MenuNavigate", "MenuConfirm", "MenuCancel", "MenuButton2", "MenuButton3", "MapMouseScroll"}},
    {"PauseMenu", {"MenuNavigate", "MenuConfirm", "MenuCancel"}},
    {"EquipmentMenu", {"MenuNavigate", "MapMouseScroll"}},
    {"MapMenu", {"MenuNavigate", "MapMouseScroll"}},
    {"ModifierMenu", {"MenuNavigate", "MapMouseScroll"}},
    {"EquipMenu", {"MenuNavigate"}},
    {"SaveSlotsMenu",
     {"SaveSlotsNavigate", "SaveSlotsConfirm", "SaveSlotsDelete", "SaveSlotsClose"}},
    {"ConfirmationPrompt", {"ConfirmationPromptConfirm", "ConfirmationPromptCancel"}},
    {"Settings",
     {"SettingsNavigate", "SettingsConfirm", "MenuCancel", "SettingsSubMenuCycleLeft",
      "SettingsSubMenuCycleRight"}},
    {"CharacterSelectMenu",
     {"MenuNavigate", "MenuConfirm", "CharacterMenuCancel", "MenuButton2", "MenuButton3",
      "SkipTutorial", "DEBUG_StartWithoutTutorial"}},
    {"EncoreMenu", {"MenuNavigate", "MenuConfirm", "MenuCancel"}},
    {"RelicsMenu",
     {"MenuNavigate", "MapMouseScroll", "RelicsConfirm", "RelicsClose", "MenuCancel"}},
    {"LeaderboardMenu",
     {"MenuNavigate", "MenuConfirm", "MenuCancel", "MenuButton2", "MenuButton3",
      "LeaderboardCycleLeft", "LeaderboardCycleRight"}},
    {"SeedMenu", {"PopUpConfirm", "SeedMenuCancel", "MenuButton3"}},
    {"PopupMenu", {"PopUpConfirm"}},
    {"ReviewWheelSkip", {"DialogSkip"}},
    {"LaunchOnly", {"Launch"}},
    {"Dialog", {}},
    {"QuestConfirm", {}},
    {"NoInput", {}},
};

class InputContent : public testing::Test {
 protected:
  InputContent() {
    ConsoleHelper::PlatformSpecificProperties = N_platform::desktop;
    controls = bed.content.find<ControlDefinition>("Controls");
    StringTable::load(E_StringTable::InputGlyphs);
  }
  ~InputContent() {
    StringTable::reset();
    ConsoleHelper::PlatformSpecificProperties = N_platform::phone;
  }

  TestBed bed{CONTENT_FOLDER};
  const ControlDefinition* controls;
};

bool isPrinting(ControlKeys::E_Code code) {
  using enum ControlKeys::E_Code;
  return code == Space || (code >= A && code <= N9);
}

}  // namespace

TEST_F(InputContent, EveryScreenHasTheActionsItAsksFor) {
  EXPECT_EQ(controls->actionSets.size(), neededActions.size());
  for (const auto& [set, actions] : neededActions) {
    const int index = controls->indexOfSet(set);
    ASSERT_GE(index, 0) << set;
    for (const std::string& action : actions) {
      EXPECT_TRUE(controls->actionSets[index].containsAction(action)) << set << ": " << action;
    }
  }
}

TEST_F(InputContent, TypingASeedPressesNothing) {
  for (const std::string& id : neededActions.at("SeedMenu")) {
    const auto* action = bed.content.find<ControlActionDefinition>(id);
    for (const auto& mapping : action->deviceMappings) {
      EXPECT_FALSE(isPrinting(mapping.defaultKeyCode)) << id;
    }
  }
}

TEST_F(InputContent, EveryPromptShowsAPicture) {
  using enum ControllerType;
  SceneObject::make("Application")
      .add<Control>()
      .initialize(Control::E_Source::ES_Windows, controls);
  for (const char* pad : {"Xbox Series X Controller", "PS5 Controller", "PS3 Controller",
                          "Nintendo Switch Pro Controller", "MFi Gamepad", "Old Joystick"}) {
    bed.hands.unplugPads();
    bed.frames();
    bed.hands.plugInPad(pad);
    bed.frames();
    for (const ControlActionDefinition* action : controls->actionDefinitions) {
      for (const auto& mapping : action->deviceMappings) {
        const std::string glyph = Control::getDeviceActionGlyph(mapping.device, action->name());
        const std::vector<Letter> letters = readMarkup(glyph, bed.content);
        EXPECT_FALSE(letters.empty()) << action->name();
        for (const Letter& letter : letters) EXPECT_TRUE(letter.icon) << glyph;
      }
    }
  }
}

TEST_F(InputContent, AControllersButtonsLookLikeItsOwn) {
  const std::pair<const char*, const char*> cases[] = {
      {"Xbox Series X Controller", "<q=glyphs/xbox/a>"},
      {"PS4 Controller", "<q=glyphs/ps/cross>"},
      {"DualSense Wireless Controller", "<q=glyphs/ps/cross>"},
      {"Nintendo Switch Pro Controller", "<q=glyphs/switch/b>"},  // the lower one
      {"Old Joystick", "<q=glyphs/xbox/a>"},
  };
  SceneObject::make("Application")
      .add<Control>()
      .initialize(Control::E_Source::ES_Windows, controls);
  Control::setActionSet("In-game");
  for (const auto& [name, glyph] : cases) {
    bed.hands.unplugPads();
    bed.frames();
    bed.hands.plugInPad(name);
    bed.hands.tap(PadButton::South);
    bed.frames(3);
    EXPECT_EQ(Control::getDeviceActionGlyph(E_Device::Controller, "MenuConfirm"), glyph) << name;
  }
  EXPECT_EQ(Control::getDeviceActionGlyph(E_Device::KeyboardMouse, "PreciseAim"),
            "<q=glyphs/keys/up><q=glyphs/keys/right><q=glyphs/keys/down><q=glyphs/keys/left>");
  EXPECT_EQ(Control::getDeviceActionGlyph(E_Device::Touch, "PreciseAim"), "");
}
