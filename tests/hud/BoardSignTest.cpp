#include "TestBed.h"
#include "engine/objects/SceneObject.h"

// Each says the text of its name; those who yield more come first in the scene.
struct BoardSigns : testing::Test {
  BoardSigns() {
    folder.add("scenes/board.json", R"({ "objects": [
      { "name": "Word", "position": [1, 1], "components": [{ "TextRenderer": { "text": "Hat Down", "size": 4 } },
        { "BoardSign": { "yields": 3, "isSaidOnce": true, "ways": [[0, 1], [0, -8], [0, 8]] } }] },
      { "name": "Again", "position": [60, 0], "components": [{ "TextRenderer": { "text": "Hat Down", "size": 4 } },
        { "BoardSign": { "yields": 3, "isSaidOnce": true } }] },
      { "name": "Figure", "components": [{ "TextRenderer": { "text": "-5-5-5", "size": 4 } }, { "BoardSign": {} }] }
    ] })");
    bed.emplace(folder.path());
    bed->open("board");
    bed->frames(2);
  }
  engine::SceneObject& sign(const char* name) { return *bed->engine->findRoot(name); }

  ContentFolder folder;
  std::optional<TestBed> bed;
};

TEST_F(BoardSigns, TheOneThatYieldsMoreGoesWhereThereIsRoom) {
  EXPECT_EQ(sign("Figure").position(), engine::Vec3(0));
  EXPECT_EQ(sign("Word").position(), engine::Vec3(1, -7, 0));
  sign("Figure").setPosition({0, -8, 0});  // somebody comes there
  bed->frames();
  EXPECT_EQ(sign("Word").position(), engine::Vec3(1, 1, 0));
}

TEST_F(BoardSigns, TheSameWordIsSaidOnce) {
  EXPECT_TRUE(sign("Word").isActive());
  EXPECT_FALSE(sign("Again").isActive());
}
