#include "run/map/SpecialRooms.h"

#include "run/definitions/GameParams.h"
#include "run/map/MapGenerationParameters.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const SpecialRoomDefinition elite{E_SpecialRoomType::Elite};  // whose room is chosen on entering it

bool isEveryRoom(const MapRoom&) { return true; }

// The review comes about here; its prizes are enough.
bool isAwayFromTheMiddle(const MapRoom& room) {
  return room.position.x < 7 || room.position.x > 11;
}

int specialReduction() { return RuleMan::sum(&RuleDefinition::specialRoomMaxSpacingReduction); }

bool isDisabled(E_SpecialRoomType type) {
  switch (type) {
    case E_SpecialRoomType::Armor:
      return RuleMan::any(&RuleDefinition::disableArmorTreasureRooms);
    case E_SpecialRoomType::Weapon:
      return RuleMan::any(&RuleDefinition::disableWeaponTreasureRooms);
    case E_SpecialRoomType::Skill:
      return RuleMan::any(&RuleDefinition::disableSkillTreasureRooms);
    default:
      return false;
  }
}

}  // namespace

// The order is fixed, and so are the draws of each: seeds are shared.
void SpecialRooms::place() {
  placeElites();
  placeEliteRows();
  placeTreasures();
  placeChaos();
}

SpecialRooms::Spacing SpecialRooms::closer(engine::Vec2 authored, int reduction) {
  return {std::max(0, static_cast<int>(authored.x) - reduction),
          std::max(0, static_cast<int>(authored.y) - reduction)};
}

template <class CanBe, class Make>
void SpecialRooms::spread(int next, Spacing spacing, const CanBe& canBe, const Make& make) {
  int freeRooms = 0;
  _map.forEachRoom([&](MapRoom& room) {
    if (room.specialRoomDef || !canBe(room)) return;
    if (_parameters.test_EliteRoomsOnly) {
      room.specialRoomDef = _parameters.test_EliteRoom;
    } else if (++freeRooms >= next) {
      room.specialRoomDef = make();
      next = _random.Range(spacing.smallest, spacing.largest);
      freeRooms = 0;
    }
  });
}

void SpecialRooms::placeElites() {
  const int reduction =
      specialReduction() + RuleMan::sum(&RuleDefinition::eliteRoomMaxSpacingReduction);
  const Spacing spacing = closer(_parameters.eliteRoomPlacementMinMax, reduction);
  const int world = Profile::singleton()->currentWorldIndex();
  const int first = _random.Range(spacing.smallest, spacing.largest);
  if (world >= 1) _random.Next();  // old seeds count on this draw
  if (world <= 1) spread(first, spacing, isAwayFromTheMiddle, [] { return elite; });
}

void SpecialRooms::placeEliteRows() {
  const std::vector<int>& rows = _parameters.floorsForEliteBand;
  const bool isLateWorld = Profile::singleton()->currentWorldIndex() >= 2;
  for (std::size_t i = isLateWorld ? 0 : 1; i < rows.size(); ++i) {
    _map.forEachRoom([&](MapRoom& room) {
      if (static_cast<int>(room.position.x) == rows[i]) room.specialRoomDef = elite;
    });
  }
}

void SpecialRooms::placeTreasures() {
  std::vector<SpecialRoomDefinition> kinds = _parameters.specialRooms;
  std::erase_if(kinds, [](const auto& kind) { return isDisabled(kind.roomType); });
  if (kinds.empty() || RuleMan::any(&RuleDefinition::disableAllTreasureRooms)) return;
  const Spacing spacing = closer(_parameters.specialRoomPlacementMinMax, specialReduction());
  const int first = _random.Range(std::min(spacing.smallest, 2), spacing.largest);
  spread(first, spacing, isEveryRoom,
         [&] { return kinds[_random.Range(0, static_cast<int>(kinds.size()))]; });
}

// Where their spacing is 0, every free room is one.
void SpecialRooms::placeChaos() {
  const Profile& profile = *Profile::singleton();
  if (!profile.hasUnlockedChaosRooms() && !GameParams::testUnlockChaosRooms() &&
      profile.isNormalRun()) {
    return;
  }
  const int reduction =
      specialReduction() + RuleMan::sum(&RuleDefinition::chaosRoomMaxSpacingReduction);
  const int authoredLargest = static_cast<int>(_parameters.chaosRoomPlacementMinMax.y);
  Spacing spacing = closer(_parameters.chaosRoomPlacementMinMax, reduction);
  spacing.largest = authoredLargest == 0 ? 0 : std::max(4, authoredLargest - reduction);
  const int first = _random.Range(std::min(spacing.smallest, 2), spacing.largest);
  spread(first, spacing, isEveryRoom, [&] { return _parameters.chaosRoomDef; });
}

}  // namespace N_game
