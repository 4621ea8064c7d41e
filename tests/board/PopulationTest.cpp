#include "app/random/MRandom.h"
#include "board/LittleBoard.h"
#include "board/population/PathPlaceholder.h"
#include "board/population/PegWorkingSet.h"
#include "run/map/NodeDefinition.h"

using namespace N_game;
using N_application::MRandom;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::Pair;
using testing::UnorderedElementsAre;

namespace {

// What a room can afford, decided on a board of places without making anything.
class Population : public LittleBoard {
 protected:
  using Counts = std::map<std::string, int>;

  void SetUp() override {
    folder.add("templates/any.json", R"({ "components": [{ "PegInitializer": {} }] })")
        .add("definitions/kinds.json", R"({
          "Pin": { "PegDefinition": { "prefab": "any", "size": "Small", "maxHealth": { "baseValue": 1 } } },
          "Heart": { "PegDefinition": { "prefab": "any", "size": "Small", "maxHealth": { "baseValue": 1 } } },
          "Drop": { "PegDefinition": { "prefab": "any", "size": "Small", "maxHealth": { "baseValue": 1 } } },
          "Drum": { "PegDefinition": { "prefab": "any", "size": "Medium", "isDefeatRequiredToExit": true, "maxHealth": { "baseValue": 1 } } },
          "Horse": { "PegDefinition": { "prefab": "any", "size": "Medium", "isDefeatRequiredToExit": true, "requiresPath": true, "maxHealth": { "baseValue": 1 } } },
          "Mask": { "PegDefinition": { "prefab": "any", "size": "Medium", "isDefeatRequiredToExit": true, "maxHealth": { "baseValue": 1 },
            "spacingRequirements": [{ "minDistance": 30, "pegDefinitions": ["Mask", "Drum"] }] } },
          "Gong": { "PegDefinition": { "prefab": "any", "size": "Medium", "isDefeatRequiredToExit": true, "maxHealth": { "baseValue": 1 } } },
          "Moon": { "PegDefinition": { "prefab": "any", "size": "Medium", "isDefeatRequiredToExit": true, "pegRequiredMonsterInLevel": "Gong", "maxHealth": { "baseValue": 1 } } } })")
        .add("scenes/board.json", R"({ "objects": [] })")
        .add("templates/small.json",
             R"({ "components": [{ "PegPlaceholder": { "sizes": ["Small"] } }] })")
        .add("templates/medium.json",
             R"({ "components": [{ "PegPlaceholder": { "sizes": ["Medium"] } }] })")
        .add("templates/always-moon.json",
             R"({ "components": [{ "PegPlaceholder": { "pegOverride": "Moon" } }] })")
        .add(
            "templates/rail.json",
            R"({ "components": [{ "Curve": {} }, { "PathPlaceholder": { "pegSlots": ["A", "B"] } }],
          "children": [{ "name": "A", "template": "medium" }, { "name": "B", "template": "medium", "position": [50, 0] }] })");
  }

  void openRoom(const std::string& groups, const std::string& pots = "{}") {
    folder.add(
        "definitions/rooms.json",
        R"({ "Room": { "NodeDefinition": { "boardSceneIds": ["board"], "backgroundSceneDefintion": [],
                    "objectiveGroups": [)" +
            groups + R"(], "potSetDefintion": "Pots" } },
                    "Pots": { "NodePotSetDefinition": { "potSetsPerWorld": [)" +
            pots + "] } } }");
    open();
  }

  void place(const char* kind, int count, float distance = 10) {
    for (int i = 0; i < count; ++i) {
      const engine::Vec3 position(static_cast<float>(i) * distance, 0, 0);
      engine::SceneObject& made = bed->engine->instantiate(
          *bed->content.find<engine::Template>(kind), position, engine::noRotation);
      for (auto* placeholder : made.getAllInChildren<PegPlaceholder>()) pegs.push_back(placeholder);
      if (auto* path = made.get<PathPlaceholder>()) paths.push_back(path);
    }
  }

  std::vector<PegWorkingSet::SpawnInfo> decide(const SpawnAllotment& points,
                                               PegWorkingSet::SimulationParameters params = {},
                                               std::uint64_t seed = 7) {
    return PegWorkingSet::runSpawnSimulation(*bed->content.find<NodeDefinition>("Room"),
                                             std::make_shared<MRandom>(seed), points, params, pegs,
                                             paths, onMonsters, onOther);
  }
  static Counts count(const std::vector<PegWorkingSet::SpawnInfo>& decided) {
    Counts counts;
    for (const auto& info : decided) ++counts[info.definition->name()];
    return counts;
  }

  PegWorkingSet::PegRequests pegs;
  PegWorkingSet::PathRequests paths;
  int onMonsters = 0, onOther = 0;
};

}  // namespace

TEST_F(Population, SpendsItsPointsOnGroups) {
  struct Case {
    const char* what;
    const char* groups;
    Counts expected;
  };
  for (
      const Case& room : std::initializer_list<Case>{
          {"as many as it can afford",
           R"({ "objectives": [{ "definition": "Drum" }], "cost": 3 })",
           {{"Drum", 3}}},
          {"never what is too dear",
           R"({ "objectives": [{ "definition": "Drum" }], "cost": 11 })",
           {}},
          {"nor too deep", R"({ "objectives": [{ "definition": "Drum" }], "minDepth": 3 })", {}},
          {"nor more than allowed",
           R"({ "objectives": [{ "definition": "Drum" }], "cost": 1, "maxInstanceCount": 2 })",
           {{"Drum", 2}}},
          {"nor more than there are places for",
           R"({ "objectives": [{ "definition": "Drum", "count": 5 }], "cost": 1 })",
           {{"Drum", 5}}},
          {"free ones until all is full",
           R"({ "objectives": [{ "definition": "Drum" }] })",
           {{"Drum", 8}}},
          {"a free one without anything ends", R"({ "objectives": [] })", {}},
          {"an empty one may use up points", R"({ "objectives": [], "cost": 4, "weight": 1 })", {}},
          {"with the monster that must come along, four kinds are too many",
           R"({ "objectives": [{ "definition": "Drum" }, { "definition": "Mask" }], "cost": 5, "maxInstanceCount": 1 },
               { "objectives": [{ "definition": "Moon" }], "cost": 5, "weight": 0 })",
           {{"Drum", 1}, {"Mask", 1}}},
          {"who rides needs a path",
           R"({ "objectives": [{ "definition": "Horse" }], "cost": 1 })",
           {}}}) {
    SCOPED_TRACE(room.what);
    pegs.clear();
    openRoom(room.groups);
    place("medium", 8);
    EXPECT_EQ(count(decide({.objectivePoints = 10}, {.depth = 2})), room.expected);
    bed.reset();
  }
}

TEST_F(Population, CountsFixedKindsAmongTheThree) {
  openRoom(
      R"({ "objectives": [{ "definition": "Drum" }, { "definition": "Gong" }, { "definition": "Mask" }], "cost": 1 })");
  place("medium", 8, 40);
  place("always-moon", 1);
  EXPECT_THAT(count(decide({.objectivePoints = 10})), ElementsAre(Pair("Moon", 1)));
}

TEST_F(Population, KeepsItsDistances) {
  openRoom(
      R"({ "objectives": [{ "definition": "Mask", "count": 3 }, { "definition": "Drum" }], "cost": 10 })");
  place("medium", 12);
  const auto decided = decide({.objectivePoints = 10});
  ASSERT_EQ(decided.size(), 4u);
  for (std::size_t i = 0; i < decided.size(); ++i) {
    for (std::size_t j = 0; j < i; ++j) {
      EXPECT_GE(glm::distance(decided[i].placeholder->object().worldPosition(),
                              decided[j].placeholder->object().worldPosition()),
                30);
    }
  }
}

TEST_F(Population, PutsOneRiderOnEachPath) {
  openRoom(R"({ "objectives": [{ "definition": "Horse" }], "cost": 1 })");
  place("rail", 2);
  const auto decided = decide({.objectivePoints = 10});
  ASSERT_EQ(decided.size(), 2u);
  EXPECT_NE(decided[0].path, decided[1].path);
  for (const auto& info : decided) EXPECT_TRUE(info.path->containsPegSlot(*info.placeholder));
}

TEST_F(Population, BeginsTheFirstBoardWithItsOwnMonster) {
  openRoom(R"({ "objectives": [{ "definition": "Gong" }], "cost": 6, "minDepth": 5 },
              { "objectives": [{ "definition": "Drum" }], "cost": 6, "weight": 1000000 },
              { "objectives": [{ "definition": "Mask" }], "cost": 6, "isGuaranteedFTUEMonster": true })");
  place("medium", 4);
  EXPECT_THAT(count(decide({.objectivePoints = 10}, {.shouldForceFTUEMonsterSpawn = true})),
              ElementsAre(Pair("Mask", 1)));
}

TEST_F(Population, FillsTheRestWithPotsAndPegs) {
  const std::string pots =
      R"({ "healthDefinitions": ["Heart"], "healthCost": 2, "manaDefinitions": ["Drop"], "manaCost": 1,
           "fillerDefinitions": ["Pin"], "treasurePointsAvailable": 1, "treasurePotSets": [
             { "percentChance": 1, "pegDefinitions": ["Drum"], "cost": 1 },
             { "percentChance": 100, "pegDefinitions": ["Gong"], "cost": 1 }] })";
  openRoom("", pots);
  place("small", 10);
  place("medium", 1);
  EXPECT_THAT(count(decide({.healthPoints = 5, .manaPoints = 3})),
              ElementsAre(Pair("Drop", 3), Pair("Gong", 1), Pair("Heart", 2), Pair("Pin", 5)));
  EXPECT_THAT(pegs, IsEmpty());
}

// The places of a shared seed's board never change.
TEST_F(Population, IsTheSameForASeedForEver) {
  openRoom(
      R"({ "objectives": [{ "definition": "Drum", "count": 2 }], "cost": 4, "weight": 2 },
              { "objectives": [{ "definition": "Gong" }], "cost": 3, "weight": 3 },
              { "objectives": [{ "definition": "Mask" }, { "definition": "Pin", "count": 2 }], "cost": 2 })",
      R"({ "healthDefinitions": ["Heart"], "healthCost": 1, "fillerDefinitions": ["Pin", "Drop", "Drum"] })");
  place("small", 12);
  place("medium", 12);
  std::string board;
  for (const auto& info : decide({.objectivePoints = 12, .healthPoints = 2}, {}, 42)) {
    board += info.definition->name().substr(0, 1) +
             std::to_string(std::lround(info.placeholder->object().worldPosition().x / 10)) + " ";
  }
  EXPECT_EQ(board, "G2 G4 G0 G8 H7 H4 D11 P8 P6 D3 D0 P2 P5 D1 D9 D10 P9 ");
}
