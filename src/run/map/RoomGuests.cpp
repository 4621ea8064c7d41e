#include "run/map/RoomGuests.h"

#include <functional>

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

bool isAmong(const RoomGuests::Groups& groups, const ObjectiveGroup* one) {
  return std::ranges::find(groups, one) != groups.end();
}

// Whom the doors further left show: up to three stand side by side.
RoomGuests::Groups nextDoorTo(engine::Vec2 place, int roomIndex) {
  RoomGuests::Groups all;
  for (const float columns : {1.0f, 2.0f}) {
    if (place.y < columns) break;
    const auto guests = RoomGuests::of(place - engine::Vec2(0, columns), roomIndex);
    all.insert(all.end(), guests.begin(), guests.end());
  }
  return all;
}

// Doors side by side are a choice, so nobody looks out of two of them unless there is nobody else.
const ObjectiveGroup* drawAnother(RoomGuests::Groups possible, const RoomGuests::Groups& nextDoor,
                                  MRandom& random) {
  const auto isNew = [&](const ObjectiveGroup* group) { return !isAmong(nextDoor, group); };
  if (std::ranges::any_of(possible, isNew)) std::erase_if(possible, std::not_fn(isNew));
  std::vector<int> weights;
  for (const ObjectiveGroup* group : possible) weights.push_back(group->weight);
  return possible[static_cast<std::size_t>(
      N_extensions::RandomEx::RandomWeightedValue(weights, &random))];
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
  const Groups nextDoor = nextDoorTo(place, roomIndex);
  Groups guests;
  for (int i = 0; i < howMany; ++i) {
    Groups possible;
    for (const ObjectiveGroup& group : groupsOf(*node, world, true)) {
      if (!isAmong(guests, &group) && canBePromised(group, points)) possible.push_back(&group);
    }
    if (possible.empty()) break;
    guests.push_back(drawAnother(possible, nextDoor, random));
    points -= guests.back()->cost;
  }
  return guests;
}

}  // namespace N_game
