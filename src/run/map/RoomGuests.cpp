#include "run/map/RoomGuests.h"

#include "app/random/MRandom.h"
#include "app/random/RandomEx.h"
#include "board/pegs/PegDefinition.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

constexpr int howMany = 2;
constexpr std::uint64_t ownDraws = 0x6775657374;  // the room's other draws stay as they are

// Not every board has a path, so riders can't be promised.
bool canBePromised(const ObjectiveGroup& group, int points) {
  const PegDefinition* first =
      group.objectives.empty() ? nullptr : group.objectives.front().definition;
  return first && first->isMonster && first->isDefeatRequiredToExit && !first->requiresPath &&
         group.cost > 0 && group.cost <= points;
}

}  // namespace

const std::vector<ObjectiveGroup>& RoomGuests::groupsOf(const NodeDefinition& node, int world,
                                                        bool isByRules) {
  const std::vector<ObjectiveGroup>* groups = &node.objectiveGroups;
  const auto take = [&](const auto& perWorld) {
    const auto index = static_cast<std::size_t>(world);
    if (index < perWorld.size()) groups = &perWorld[index]->objectiveGroups;
  };
  take(node.objectiveGroupsPerWorld);
  if (!isByRules) return *groups;
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    for (const NodeDefinitionOverrides& change : rule.nodeDefDataOverrides) {
      if (change.nodeDefToOverride == &node) take(change.newObjectiveGroupsPerWorld);
    }
  });
  return *groups;
}

RoomGuests::Groups RoomGuests::of(engine::Vec2 place, int roomIndex) {
  const Profile& profile = *Profile::singleton();
  const MapState* map = profile.mapState();
  const MapRoom* room = map ? map->map().getRoomFor(place) : nullptr;
  const bool isFirst = place.x == 0;  // no door leads to it
  if (!room || room->specialRoomDef || isFirst || !profile.activeRunDetails()) return {};
  const int world = profile.currentWorldIndexModEndless();
  const NodeDefinition* node =
      GameParams::getNodeForBiome(map->map().getBiomeIndexFor(place), world);
  if (!node || GameParams::getIntroNodeOverrideFor(roomIndex - 1)) return {};

  const std::uint64_t seed = profile.activeRunDetails()->seed();
  MRandom random(
      Profile::getRoomSeed(Profile::getMapSeed(seed, profile.currentWorldIndex()), place) ^
      ownDraws);
  int points = GameParams::getMonsterPointsForRoom(roomIndex, profile.activeRunType(), false);
  Groups guests;
  for (int i = 0; i < howMany; ++i) {
    Groups possible;
    std::vector<int> weights;
    for (const ObjectiveGroup& group : groupsOf(*node, world, true)) {
      const bool isThere = std::ranges::find(guests, &group) != guests.end();
      if (isThere || !canBePromised(group, points)) continue;
      possible.push_back(&group);
      weights.push_back(group.weight);
    }
    if (possible.empty()) break;
    const int drawn = N_extensions::RandomEx::RandomWeightedValue(weights, &random);
    guests.push_back(possible[static_cast<std::size_t>(drawn)]);
    points -= guests.back()->cost;
  }
  return guests;
}

}  // namespace N_game
