/*
 * Holds what a room knows of itself: its kind, its exits and how it is read and saved. The exits
 * are not stored but worked out from the destinations, by comparing their column with the room's
 * own. `describe` serves the settings, while `savedFields` serves the save files for both
 * directions.
 */
#include "run/map/MapRoom.h"

#include "run/map/NodeDefinition.h"
#include "run_generated.h"
#include "save/SavedFields.h"

namespace N_game {

void SpecialRoomDefinition::describe(engine::Describe<SpecialRoomDefinition>& type) {
  type.required("roomType", &SpecialRoomDefinition::roomType)
      .field("nodeDef", &SpecialRoomDefinition::nodeDef);
}

void MapRoom::describe(engine::Describe<MapRoom>& type) {
  type.required("position", &MapRoom::position)
      .field("destinations", &MapRoom::destinations)
      .field("specialRoomDef", &MapRoom::specialRoomDef);
}

auto SpecialRoomDefinition::savedFields() {
  return N_saveData::fields<N_saveData::SpecialRoomDefinitionSaveData>(SAVED(RoomType, roomType),
                                                                       SAVED(NodeDef, nodeDef));
}

bool MapRoom::isTrinketGivingRoom() const {
  return specialRoomDef && specialRoomDef->roomType == E_SpecialRoomType::Elite;
}

// Any special kind but these two counts. An ordinary room has no definition and is neither this
// nor trinket giving.
bool MapRoom::isTreasureRoom() const {
  return specialRoomDef && specialRoomDef->roomType != E_SpecialRoomType::Elite &&
         specialRoomDef->roomType != E_SpecialRoomType::Chaos;
}

// Connections lead one or two rows down, and at most one column aside.
bool MapRoom::hasExit(E_Exit exit) const {
  if (exit != E_Exit::Left && exit != E_Exit::Middle && exit != E_Exit::Right) return false;
  // The last room has a way out although no destination is listed for it.
  if (exit == E_Exit::Middle && isWorldEndRoom) return true;
  // Needs the exits numbered 0 to 2 from left to right, which gives columns -1, 0 and 1.
  const float aside = static_cast<float>(static_cast<int>(exit) - 1);
  return std::any_of(destinations.begin(), destinations.end(), [&](engine::Vec2 destination) {
    const engine::Vec2 way = destination - position;
    return way.y == aside && (way.x == 1 || way.x == 2);
  });
}

// Goes by the side alone, and the first match wins. From (4, 3) with ways to (5, 2) and (6, 3),
// Left gives (5, 2), while Right gives the room's own position, so ask `hasExit` first.
engine::Vec2 MapRoom::getDestinationFor(E_Exit exit) const {
  for (const engine::Vec2& destination : destinations) {
    const float aside = destination.y - position.y;
    const E_Exit its = aside < 0 ? E_Exit::Left : aside > 0 ? E_Exit::Right : E_Exit::Middle;
    if (its == exit) return destination;
  }
  return position;
}

// The return type is deduced, so this must stand above the two methods that use it.
auto MapRoom::savedFields() {
  return N_saveData::fields<N_saveData::MapRoomSaveData>(
      SAVED(Position, position), SAVED(Destinations, destinations),
      SAVED(SpecialRoomDef, specialRoomDef), SAVED(IsWorldEndRoom, isWorldEndRoom));
}

flatbuffers::Offset<N_saveData::MapRoomSaveData> MapRoom::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  return savedFields().create(builder, *this);
}

MapRoom MapRoom::deserialize(const N_saveData::MapRoomSaveData& saved) {
  MapRoom room;
  savedFields().read(saved, room);
  return room;
}

}  // namespace N_game
