#include "TestBed.h"
#include "engine/draw/Camera.h"
#include "engine/draw/ParticleEmitter.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Button.h"

using namespace engine;

namespace {

ENGINE_ENUM(Way, int, Mouse, Touch, Keys, Pad)

class Theatre : public testing::TestWithParam<Way> {
 protected:
  Theatre() {
    bed.hands.plugInPad();
    bed.open("theatre");
    bed.frames(180);  // the curtain opens
  }

  SceneObject& find(const char* path) { return *bed.engine->findRoot("Theatre")->findPath(path); }

  void press(const char* name) {
    const Vec2 place = Camera::main()->toPixels(find(name).worldPosition());
    const bool isFurtherDown = name == std::string("Menu/Quit");
    switch (GetParam()) {
      case Way::Mouse:
        bed.hands.click(place);
        break;
      case Way::Touch:
        bed.hands.tapTouch(place);
        break;
      case Way::Keys:
        if (isFurtherDown) bed.hands.tap(Key::Down);
        bed.frames();
        bed.hands.tap(Key::Enter);
        break;
      case Way::Pad:
        if (isFurtherDown) bed.hands.tap(PadButton::Down);
        bed.frames();
        bed.hands.tap(PadButton::South);
        break;
    }
    bed.frames(2);
  }

  bool isHeard(const char* clip) {
    for (const auto& [voice, playing] : bed.sound.playing) {
      if (playing.clip->name() == clip) return true;
    }
    return false;
  }

  TestBed bed{CONTENT_FOLDER};
};

}  // namespace

TEST_P(Theatre, PlayIsAnsweredWithAFlourishAndQuitCloses) {
  EXPECT_TRUE(isHeard("music/title"));
  EXPECT_FALSE(find("Ribbon").isActive());

  press("Menu/Play");
  bed.frames(30);
  EXPECT_TRUE(find("Ribbon").isActive());
  EXPECT_TRUE(isHeard("theatre/flourish"));
  EXPECT_GT(find("Hero/Figure").position().y, 3);
  EXPECT_TRUE(find("Scraps").get<ParticleEmitter>()->isPlaying());
  bed.frames(300);
  EXPECT_FALSE(find("Ribbon").isActive());
  EXPECT_FALSE(bed.engine->wantsToQuit());

  press("Menu/Quit");
  bed.frames(90);
  EXPECT_TRUE(bed.engine->wantsToQuit());
}

INSTANTIATE_TEST_SUITE_P(, Theatre, testing::Values(Way::Mouse, Way::Touch, Way::Keys, Way::Pad),
                         [](const auto& info) { return enumName(info.param); });
