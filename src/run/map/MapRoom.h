#pragma once

#include <flatbuffers/flatbuffers.h>

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/data/Describe.h"
#include "engine/data/Math.h"

namespace N_saveData {
struct MapRoomSaveData;
}  // namespace N_saveData

namespace N_game {

class NodeDefinition;

// Save files hold these numbers.
ENGINE_ENUM(E_SpecialRoomType, int, INVALID = -1, Armor, Weapon, Skill, Elite, Chaos, COUNT)

// Makes a room of the map more than an ordinary one.
struct SpecialRoomDefinition {
  static void describe(engine::Describe<SpecialRoomDefinition>&);
  static auto savedFields();

  E_SpecialRoomType roomType = E_SpecialRoomType::INVALID;
  const NodeDefinition* nodeDef = nullptr;  // of an elite room: chosen when it is entered
};

// A room of the act map. Positions are (row, column), the start in row 0.
class MapRoom {
 public:
  ENGINE_MEMBER_ENUM(E_Exit, int, INVALID = -1, Left, Middle, Right, COUNT)

  static void describe(engine::Describe<MapRoom>&);
  static auto savedFields();

  engine::Vec2 position{0};
  std::vector<engine::Vec2> destinations;               // perhaps one of them twice
  std::optional<SpecialRoomDefinition> specialRoomDef;  // none for an ordinary room
  bool isWorldEndRoom = false;

  bool hasConnectionTo(engine::Vec2 other) const {
    return std::find(destinations.begin(), destinations.end(), other) != destinations.end();
  }
  bool isTrinketGivingRoom() const;
  bool isTreasureRoom() const;
  bool hasExit(E_Exit exit) const;
  engine::Vec2 getDestinationFor(E_Exit exit) const;  // its own position without that exit

  flatbuffers::Offset<N_saveData::MapRoomSaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  static MapRoom deserialize(const N_saveData::MapRoomSaveData& saved);
};

}  // namespace N_game
