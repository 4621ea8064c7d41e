#include "run/map/MapRoom.h"

#include "run/definitions/GameParams.h"
#include "run/map/NodeDefinition.h"
#include "save_generated.h"

namespace N_game {

void SpecialRoomDefinition::describe(engine::Describe<SpecialRoomDefinition>& type) {
  type.required("roomType", &SpecialRoomDefinition::roomType)
      .field("nodeDef", &SpecialRoomDefinition::nodeDef);
}

flatbuffers::Offset<N_saveData::SpecialRoomDefinitionSaveData> SpecialRoomDefinition::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  return N_saveData::CreateSpecialRoomDefinitionSaveDataDirect(
      builder, static_cast<N_saveData::SpecialRoomType>(roomType),
      nodeDef ? nodeDef->name().c_str() : nullptr);
}

SpecialRoomDefinition SpecialRoomDefinition::deserialize(
    const N_saveData::SpecialRoomDefinitionSaveData& saved) {
  return {static_cast<E_SpecialRoomType>(saved.RoomType()),
          saved.NodeDef() ? GameParams::getNodeDefinition(saved.NodeDef()->str()) : nullptr};
}

bool MapRoom::isTrinketGivingRoom() const {
  return specialRoomDef && specialRoomDef->roomType == E_SpecialRoomType::Elite;
}

bool MapRoom::isTreasureRoom() const {
  return specialRoomDef && specialRoomDef->roomType != E_SpecialRoomType::Elite &&
         specialRoomDef->roomType != E_SpecialRoomType::Chaos;
}

// Connections lead one or two rows down, and at most one column aside.
bool MapRoom::hasExit(E_Exit exit) const {
  if (exit != E_Exit::Left && exit != E_Exit::Middle && exit != E_Exit::Right) return false;
  if (exit == E_Exit::Middle && isWorldEndRoom) return true;
  const float aside = static_cast<float>(static_cast<int>(exit) - 1);
  return std::any_of(destinations.begin(), destinations.end(), [&](engine::Vec2 destination) {
    const engine::Vec2 way = destination - position;
    return way.y == aside && (way.x == 1 || way.x == 2);
  });
}

engine::Vec2 MapRoom::getDestinationFor(E_Exit exit) const {
  for (const engine::Vec2& destination : destinations) {
    const float aside = destination.y - position.y;
    const E_Exit its = aside < 0 ? E_Exit::Left : aside > 0 ? E_Exit::Right : E_Exit::Middle;
    if (its == exit) return destination;
  }
  return position;
}

flatbuffers::Offset<N_saveData::MapRoomSaveData> MapRoom::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  std::vector<N_saveData::Vector2SaveData> ways;
  for (const engine::Vec2& way : destinations) ways.emplace_back(way.x, way.y);
  const auto waysOffset = builder.CreateVectorOfStructs(ways);
  const auto special = specialRoomDef ? specialRoomDef->serialize(builder) : 0;
  const N_saveData::Vector2SaveData place(position.x, position.y);
  return N_saveData::CreateMapRoomSaveData(builder, &place, waysOffset, special, isWorldEndRoom);
}

MapRoom MapRoom::deserialize(const N_saveData::MapRoomSaveData& saved) {
  MapRoom room;
  if (const auto* place = saved.Position()) room.position = {place->X(), place->Y()};
  if (const auto* ways = saved.Destinations()) {
    for (const auto* way : *ways) room.destinations.emplace_back(way->X(), way->Y());
  }
  if (const auto* special = saved.SpecialRoomDef()) {
    room.specialRoomDef =
        std::make_shared<SpecialRoomDefinition>(SpecialRoomDefinition::deserialize(*special));
  }
  room.isWorldEndRoom = saved.IsWorldEndRoom();
  return room;
}

}  // namespace N_game
