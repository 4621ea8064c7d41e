#include "TestBed.h"
#include "engine/input/HandScript.h"

using namespace engine;

namespace {

class HandScriptTest : public testing::Test {
 protected:
  HandScript script(const std::string& text) {
    folder.add("script.txt", text);
    return HandScript(folder.path() / "script.txt", 720);
  }
  ContentFolder folder;
};

}  // namespace

TEST_F(HandScriptTest, PlaysByFrameInThePixelsOfAPicture) {
  const HandScript hands = script(
      "# opens the chest\n"
      "2 click 100 20\n\n"
      "3 pad South\n"
      "3 key Left down\n"
      "4 picture end of it.png\n");
  EXPECT_EQ(hands.lastFrame(), 4);
  EXPECT_THAT(hands.picturesOf(4), testing::ElementsAre("end of it.png"));

  ScriptedHands player;
  for (int frame = 1; frame <= 4; ++frame) {
    hands.perform(frame, player);
    player.nextFrame();
    EXPECT_EQ(player.wasPressed(MouseButton::Left), frame == 2);
    EXPECT_EQ(!player.pads().empty() && player.pads()[0].wasPressed(PadButton::South), frame == 3);
    EXPECT_EQ(player.isHeld(Key::Left), frame >= 3);
  }
  EXPECT_EQ(player.mousePosition(), Vec2(100, 700));
}

TEST_F(HandScriptTest, NamesTheLineOfAMistake) {
  for (const std::string mistake : {"click 3 4", "5 clck 3 4", "5 click 3", "5 key Entr",
                                    "5 pad South sideways", "5 tap 1 2 3", "5 picture"}) {
    try {
      script("1 key Enter\n" + mistake);
      ADD_FAILURE() << mistake;
    } catch (const std::runtime_error& error) {
      EXPECT_THAT(error.what(), testing::HasSubstr("script.txt:2: ")) << mistake;
    }
  }
}

TEST_F(HandScriptTest, WaitsForEachLineThatIsToldAndCountsFromTheLast) {
  std::istringstream teller("5 key Enter\n5 kee Enter\n0 picture a.png\n100 turn\n2 tell\n");
  HandScript hands(teller, 720);
  ScriptedHands player;
  std::string seen;
  int frame = 1;
  testing::internal::CaptureStdout();
  for (; hands.listen(frame); ++frame) {
    hands.perform(frame, player);
    player.nextFrame();
    if (frame == 20) hands.turnHasCome(frame);
    if (player.wasPressed(Key::Enter)) seen += std::to_string(frame) + " Enter, ";
    if (!hands.picturesOf(frame).empty()) seen += std::to_string(frame) + " picture, ";
    if (hands.tellsSceneAt(frame)) seen += std::to_string(frame) + " tell";
  }
  const std::string answers = testing::internal::GetCapturedStdout();
  EXPECT_EQ(seen, "5 Enter, 6 picture, 22 tell");
  EXPECT_EQ(frame, 23);
  EXPECT_THAT(answers, testing::HasSubstr("line 2: there is no command \"kee\""));
}
