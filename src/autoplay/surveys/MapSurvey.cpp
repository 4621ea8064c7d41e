#include "autoplay/surveys/MapSurvey.h"

#include <cstdio>
#include <map>

#include "app/flow/start/StateTitle.h"
#include "autoplay/GameForOneRun.h"
#include "autoplay/surveys/MapChoices.h"
#include "autoplay/surveys/TalkSurvey.h"
#include "engine/data/Content.h"
#include "engine/system/Log.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/TestInfo.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/MapGenerator.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

bool hasBoards(const NodeDefinition* node, int world) {
  return node && !node->boardSceneIds.empty() && !node->backgroundsOf(world).empty();
}

bool hasBoardFor(const Map& map, const MapRoom& room, int world) {
  const auto& special = room.specialRoomDef;
  if (!special) {
    return hasBoards(GameParams::getNodeForBiome(map.getBiomeIndexFor(room.position), world),
                     world);
  }
  if (special->nodeDef || special->roomType != E_SpecialRoomType::Elite) {
    return hasBoards(special->nodeDef, world);
  }
  const auto elites = GameParams::getEliteRoomsAll();
  return !elites.empty() && std::all_of(elites.begin(), elites.end(),
                                        [&](const auto* elite) { return hasBoards(elite, world); });
}

// What the ways through the maps of one world are like, for a hero who takes any door.
struct Ways {
  int maps = 0, faults = 0;
  double rooms = 0;
  double steps = 0, choices = 0, twins = 0;
  int longestWithout = 0;
  int fewest = 1000, most = 0;
  std::map<E_SpecialRoomType, double> special;
  std::map<E_BiomeType, double> lands;  // of all others

  void add(const Map& map, int world);
  void tell(const std::string& run, int world) const;
};

void Ways::add(const Map& map, int world) {
  struct Way {
    double chance = 0;  // to come here
    int fewest = 1000, most = 0;
  };
  std::map<std::pair<float, float>, Way> ways;
  const auto at = [&](engine::Vec2 place) -> Way& { return ways[{place.x, place.y}]; };
  bool isSound = true, isBegun = false, isFinished = false;
  ++maps;
  for (int row = 0; row < map.rowCount(); ++row) {
    for (int column = 0; column < map.columnCount(); ++column) {
      const MapRoom* room = map.getRoomFor({row, column});
      if (!room) continue;
      Way& way = at(room->position);
      if (row == 0 && !std::exchange(isBegun, true)) way = {1, 0, 0};
      isSound &= way.chance > 0 && hasBoardFor(map, *room, world);
      ++way.fewest, ++way.most;
      rooms += way.chance;
      if (room->specialRoomDef) {
        special[room->specialRoomDef->roomType] += way.chance;
      } else {
        lands[E_BiomeType(map.getBiomeIndexFor(room->position))] += way.chance;
      }
      if (room->isWorldEndRoom) {
        isFinished = way.chance > 0.999;
        fewest = std::min(fewest, way.fewest);
        most = std::max(most, way.most);
      }
      std::vector<engine::Vec2> doors;
      for (engine::Vec2 next : room->destinations) {
        if (std::find(doors.begin(), doors.end(), next) == doors.end()) doors.push_back(next);
      }
      for (engine::Vec2 next : doors) {
        at(next).chance += way.chance / static_cast<double>(doors.size());
        at(next).fewest = std::min(at(next).fewest, way.fewest);
        at(next).most = std::max(at(next).most, way.most);
      }
    }
  }
  const MapChoices doors = MapChoices::of(map);
  steps += doors.steps;
  choices += doors.choices;
  twins += doors.twins;
  longestWithout = std::max(longestWithout, doors.longestWithout);
  faults += !isSound || !isFinished;
}

void Ways::tell(const std::string& run, int world) const {
  std::printf("%-16s act %d: %d to %d rooms, %.1f on any way", run.c_str(), world + 1, fewest, most,
              rooms / maps);
  for (const auto& [land, count] : lands) {
    std::printf(", %.2f %s", count / maps, engine::enumName(land).c_str());
  }
  for (const auto& [type, count] : special) {
    std::printf(", %.2f %s", count / maps, engine::enumName(type).c_str());
  }
  std::printf(
      "; a choice at %.0f %% of %.1f steps, at most %d in a row without; twin doors at %.0f %%",
      steps > 0 ? 100 * choices / steps : 100, steps / maps, longestWithout,
      steps > 0 ? 100 * twins / steps : 0);
  std::printf(faults ? "; %d OF %d MAPS ARE BROKEN\n" : "\n", faults, maps);
  std::fflush(stdout);
}

bool surveyRun(const RunParameters& run, int world, int seeds) {
  static TestInfo test;  // the profile refers to it
  test.worldIndex = world;
  Profile& profile = Profile::TESTinstantiateNewSingleton(test);
  profile.initialize(0);
  profile.startNewRun(RunDetails::createTestRunDetails(run.startingHero, &run));
  Ways ways;
  for (int seed = 1; seed <= seeds; ++seed) {
    ways.add(MapGenerator::generateWalkable(*run.mapGenParams, static_cast<std::uint64_t>(seed)),
             profile.currentWorldIndexModEndless());
  }
  ways.tell(run.name(), world);
  return ways.faults == 0;
}

}  // namespace

bool surveyMaps(const engine::Content& content, int seeds) {
  engine::log().setPrinting(false);
  GameForOneRun game(content, 1);
  game.open("splashscreens");
  game.goOnTo<StateTitle>();
  TestDefinition allUnlocked;
  allUnlocked.testUnlockChaosRooms = true;
  GameParams::init(&GameParams::definition(), &allUnlocked);
  bool areSound = surveyTalks();
  for (const RunParameters* run : content.all<RunParameters>()) {
    const int worlds = run->mapGenParams ? run->mapGenParams->numberOfWorlds : 0;
    for (int world = 0; world < worlds; ++world) areSound &= surveyRun(*run, world, seeds);
  }
  engine::log().setPrinting(true);
  return areSound;
}

}  // namespace N_game
