#include "TestBed.h"
#include "engine/objects/SceneReader.h"

using namespace engine;

// The checker: whatever is wrong anywhere in the game's content is named with its file and line.
TEST(Content, OfTheGameHasNoMistakes) {
  TestBed bed(CONTENT_FOLDER);
  std::string mistakes;
  const auto check = [&](auto read) {
    try {
      read();
    } catch (const std::exception& error) {
      mistakes += std::string(error.what()) + "\n";
    }
  };
  for (const std::string& scene : bed.content.sceneNames()) {
    check([&] { SceneReader(bed.content).readScene(*bed.content.readScene(scene)); });
  }
  for (const Template* one : bed.content.all<Template>()) {
    check([&] { one->prototype(); });
  }
  EXPECT_EQ(mistakes, "");
}
