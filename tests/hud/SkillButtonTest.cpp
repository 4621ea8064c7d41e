#include "app/flow/board/StatePlaying.h"
#include "app/input/ButtonClickGuard.h"
#include "app/input/Control.h"
#include "autoplay/surveys/LayoutCheck.h"
#include "play/Player.h"

using namespace N_game;

// Spikes and cushion lie where the buttons stand while the hero aims.
TEST(SkillButton, MakesWayForTheFloorDuringAShot) {
  Player player(Player::OnBoard{.node = "Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  std::vector<const engine::SceneObject*> skills;
  for (const auto* button : player.bed->engine->findAll<ButtonClickGuard>()) {
    if (button->object().name() == "Skill") skills.push_back(&button->object());
  }
  ASSERT_EQ(skills.size(), 2);
  const auto gap = [&] {
    return std::abs(skills[0]->worldPosition().x - skills[1]->worldPosition().x);
  };
  const float atRest = gap();
  player.shootAtMonster();
  EXPECT_GT(gap(), atRest * 1.5f);
  EXPECT_TRUE(player.wait([&] { return gap() < atRest * 1.01f; })) << "they come back";
}

// Whoever has no mouse points at nothing, and can't find out what is behind a button.
TEST(BoardButtons, NameTheirKeyToWhoeverHasNoMouse) {
  for (const Way way : {Way::Keys, Way::Pad}) {
    Player player(Player::OnBoard{.node = "Meadow", .way = way});
    if (way == Way::Pad) player.bed->hands.plugInPad();
    ASSERT_TRUE(player.reaches<StatePlaying>());
    if (way == Way::Pad) player.bed->hands.tap(engine::PadButton::Left);
    player.bed->frames(60);
    const E_Device device = way == Way::Pad ? E_Device::Controller : E_Device::KeyboardMouse;
    std::string seen;
    for (const std::string& text : textsSeen()) seen += text + "\n";
    for (const char* action : {"ViewEnemyDetails", "MapOpen", "AimBrakeR", "Ability1"}) {
      EXPECT_THAT(seen, testing::HasSubstr(Control::getDeviceActionGlyph(device, action)));
    }
  }
}
