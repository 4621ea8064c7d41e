#include "engine/draw/Camera.h"
#include "engine/sound/SoundClip.h"
#include "play/Player.h"

using engine::Key;
using engine::PadButton;

namespace {

ENGINE_ENUM(Way, int, Mouse, Touch, Keys, Pad)

class Title : public testing::TestWithParam<Way> {
 protected:
  Title() { hands().plugInPad(); }
  engine::ScriptedHands& hands() { return player.bed->hands; }

  // The second entry of the menu that is open.
  void pressQuit() {
    switch (GetParam()) {
      case Way::Mouse:
        return hands().click(placeOf("Quit"));
      case Way::Touch:
        return hands().tapTouch(placeOf("Quit"));
      case Way::Keys:
        player.tap(Key::Down);
        return hands().tap(Key::Enter);
      case Way::Pad:
        hands().tap(PadButton::Down);
        player.bed->frames(3);
        return hands().tap(PadButton::South);
    }
  }

  engine::Vec2 placeOf(const std::string& name) const {
    for (const auto* widget : player.bed->engine->findAll<engine::Widget>()) {
      for (const engine::Camera* camera : engine::Camera::all()) {
        if (widget->object().name() != name || !camera->sees(widget->object())) continue;
        return camera->toPixels(widget->object().worldPosition());
      }
    }
    return {};
  }

  bool isHeard(const char* clip) const {
    for (const auto& [voice, playing] : player.bed->sound.playing) {
      if (playing.clip->name() == clip) return true;
    }
    return false;
  }

  Player player;
};

TEST_P(Title, IsLeftByEveryDevice) {
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  EXPECT_TRUE(isHeard("music/title"));
  pressQuit();
  player.bed->frames(2);
  EXPECT_TRUE(isHeard("ui/press"));
  EXPECT_FALSE(player.bed->engine->wantsToQuit()) << "the curtain closes first";
  EXPECT_TRUE(player.wait([&] { return player.bed->engine->wantsToQuit(); }));
}

INSTANTIATE_TEST_SUITE_P(, Title, testing::Values(Way::Mouse, Way::Touch, Way::Keys, Way::Pad),
                         [](const auto& info) { return engine::enumName(info.param); });

}  // namespace
