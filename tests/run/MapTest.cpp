#include "app/flow/start/StateTitle.h"
#include "autoplay/surveys/MapChoices.h"
#include "autoplay/surveys/MapSurvey.h"
#include "play/Player.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/MapGenerator.h"
#include "run/map/MapState.h"
#include "run/profile/RunDetails.h"

using namespace N_game;

namespace {

// Six floors between the first room and the boss.
class MapTest : public testing::Test {
 protected:
  MapTest() {
    player.reaches<StateTitle>();
    player.bed->frames(30);
    profile().startNewRun(RunDetails::createNormalRunDetails(
        E_Hero::EH_Rogue, 42, ApplicationStateMachine::singleton()->normalRunParameters(), false,
        false, 0));
    parameters.maxMapWidth = 5;
    parameters.floorsPerWorld = 7;
    parameters.bossRooms = {{E_SpecialRoomType::Elite}};
    parameters.connectionCountWeights = {{1, 1}, {2, 2}, {3, 1}};
    parameters.specialRooms = {{E_SpecialRoomType::Armor}, {E_SpecialRoomType::Weapon}};
    parameters.specialRoomPlacementMinMax = {3, 5};
    parameters.eliteRoomPlacementMinMax = {4, 7};
    parameters.biomeRoomCountWeights = {{0, 1}, {1, 1}, {2, 1}};
    parameters.numberOfBiomeBlooms = 3;
  }
  static Profile& profile() { return *Profile::singleton(); }

  Player player;
  MapGenerationParameters parameters;
};

// Each room by its biome or kind, then its ways: one row down / | \, two rows down L : R.
std::string drawn(const Map& map) {
  std::string text = "\n";
  for (int row = 0; row < map.rowCount(); ++row) {
    for (int column = 0; column < map.columnCount(); ++column) {
      const MapRoom* room = map.getRoomFor({row, column});
      std::string cell;
      if (room) {
        cell = room->specialRoomDef ? "AWSEC"[static_cast<int>(room->specialRoomDef->roomType)]
                                    : static_cast<char>('0' + map.getBiomeIndexFor({row, column}));
        for (engine::Vec2 way : room->destinations) {
          way -= room->position;
          cell += (way.x == 1 ? "/|\\" : "L:R")[static_cast<int>(way.y) + 1];
        }
      }
      text += cell + std::string(5 - std::min<std::size_t>(5, cell.size()), ' ');
    }
    text.erase(text.find_last_not_of(' ') + 1);
    text += '\n';
  }
  return text;
}

}  // namespace

TEST_F(MapTest, SharedSeedsGiveTheSameMapForEver) {
  EXPECT_EQ(drawn(MapGenerator::generate(parameters, 7)), R"(
          2:/\
     1:/:      0/RR
W||       E/:/
2||  1:/\:/\          0:/:/
A\\       E:\:/\2||
     0\\       2||  W//
          2|   E/
          E
)");
}

TEST_F(MapTest, EveryWayLeadsToTheBossAlsoWithUnluckyWeights) {
  parameters.connectionCountWeights = {{1, 9}, {2, 1}};
  int unlucky = 0;
  for (std::uint64_t seed = 0; seed < 500; ++seed) {
    Map raw = MapGenerator::generate(parameters, seed);
    const auto& ways = raw.getRoomFor({0, 2})->destinations;
    unlucky +=
        std::any_of(ways.begin(), ways.end(), [&](auto way) { return !raw.getRoomFor(way); });

    Map map = MapGenerator::generateWalkable(parameters, seed);
    map.forEachRoom([&](const MapRoom& room) {
      EXPECT_EQ(room.destinations.empty(), room.isWorldEndRoom) << seed;
      for (engine::Vec2 way : room.destinations) EXPECT_TRUE(map.getRoomFor(way)) << seed;
    });
  }
  EXPECT_GT(unlucky, 0) << "or else this tests nothing";
}

// One door, two to the same land, two to different rooms, the boss's.
TEST_F(MapTest, OnlyDoorsThatDifferAreAChoice) {
  Map map(5, 2);
  const auto place = [&](int row, int column, std::vector<engine::Vec2> ways) -> MapRoom& {
    map.setBiomeIndex({row, column}, 1);
    return map.placeRoom({.position = engine::Vec2(row, column), .destinations = std::move(ways)});
  };
  place(0, 0, {{1, 0}});
  place(1, 0, {{2, 0}, {2, 1}});
  place(2, 0, {{3, 0}, {3, 1}});
  place(2, 1, {{3, 0}, {3, 1}});
  place(3, 0, {{4, 0}});
  place(3, 1, {{4, 0}}).specialRoomDef = {E_SpecialRoomType::Armor};
  place(4, 0, {}).isWorldEndRoom = true;
  const MapChoices doors = MapChoices::of(map);
  EXPECT_DOUBLE_EQ(doors.steps, 3);
  EXPECT_DOUBLE_EQ(doors.choices, 1);
  EXPECT_EQ(doors.longestWithout, 2);
}

TEST_F(MapTest, AMoveOverTwoRowsCountsBothFloors) {
  Map map(4, 1);
  for (int row : {0, 2}) map.placeRoom({.position = engine::Vec2(row, 0)});
  map.getRoomFor({0, 0})->destinations = {{2, 0}};
  MapState state(std::move(map), 0, 0);
  state.onLevelCompleted(MapRoom::E_Exit::Middle);
  EXPECT_EQ(state.depth(), 3);
  EXPECT_TRUE(profile().hasDialogFilter({"DEPTH", "3"}));

  state.onLevelCompleted(MapRoom::E_Exit::Left);  // where there is no door
  EXPECT_EQ(state.currentPosition(), engine::Vec2(2, 0));
  EXPECT_EQ(state.path().size(), 3u);
  EXPECT_EQ(state.depth(), 3);
  EXPECT_EQ(state.roomIndex(), 3);
}

// The program's own --maps tries thousands of them.
TEST(Maps, OfTheGameCanBeFinishedAndHaveABoardForEveryRoom) {
  engine::Content content(CONTENT_FOLDER);
  content.load();
  testing::internal::CaptureStdout();
  const bool areSound = surveyMaps(content, 100);
  const std::string told = testing::internal::GetCapturedStdout();
  EXPECT_TRUE(areSound) << told;
}
