#include "TestBed.h"

using namespace engine;

TEST(ScreenAnchor, KeepsToItsCornerForEveryWindowShape) {
  ContentFolder folder;
  folder.add("scenes/hud.json", R"({ "objects": [
    { "name": "Camera", "position": [100, 0], "components": [ { "Camera": { "size": 45 } } ] },
    { "name": "Corner", "position": [0, 0, 3], "components": [
      { "ScreenAnchor": { "edge": [1, -1], "offset": [-5, 5], "safeArea": [200, 0] } } ] } ] })");
  TestBed bed(folder.path());
  bed.open("hud");
  struct Case {
    glm::ivec2 window;
    Vec3 place;
  };
  for (const Case& c : {Case{{1600, 900}, {175, -40, 3}}, Case{{900, 900}, {140, -40, 3}},
                        Case{{3600, 900}, {195, -40, 3}}}) {
    bed.display.size = c.window;
    bed.frames();
    EXPECT_LT(glm::distance(bed.engine->findRoot("Corner")->position(), c.place), 0.01f)
        << c.window.x;
  }
}
