// The generators of a run. All come from its seed, so that a room replays after a load.
#include "app/random/MRandom.h"
#include "run/profile/ProfileRecords.h"

namespace N_game {

std::uint64_t Profile::getMapSeed(std::uint64_t gameSeed, int worldIndex) {
  return gameSeed ^ static_cast<std::uint64_t>(static_cast<std::int64_t>(worldIndex));
}

std::uint64_t Profile::getRoomSeed(std::uint64_t mapSeed, engine::Vec2 roomPosition) {
  const auto widened = [](float coordinate, int shift) {
    const auto shifted = static_cast<std::uint32_t>(static_cast<int>(coordinate)) << shift;
    return static_cast<std::uint64_t>(
        static_cast<std::int64_t>(static_cast<std::int32_t>(shifted)));
  };
  return mapSeed ^ widened(roomPosition.x, 16) ^ widened(roomPosition.y, 8);
}

void Profile::initializeRngForRoom() { restoreRngForRoom(false, false); }

// A generator whose state was not saved starts as it does when the hero enters the room.
void Profile::restoreRngForRoom(bool hasRoomState, bool hasScarabState) {
  auto& room = _place.roomRandom;
  auto& scarab = _place.scarabRandom;
  if (!hasRoomState) {
    room = std::make_shared<MRandom>(getRoomSeed(getMapSeed(_place.gameSeed, _place.worldIndex),
                                                 _run.mapState->currentPosition()));
  }
  if (!hasScarabState) scarab = std::make_shared<MRandom>(room->Next());
  room->SetDebugId("Room");
  scarab->SetDebugId("Scarab");
}

namespace {

std::shared_ptr<MRandom> madeOf(std::uint64_t seed, std::string debugId) {
  auto random = std::make_shared<MRandom>(seed);
  random->SetDebugId(std::move(debugId));
  return random;
}

}  // namespace

std::shared_ptr<StatefulRandom> Profile::getRoomDerivedRandom() {
  return madeOf(_place.roomRandom->Next(),
                "RoomDerived" + std::to_string(_derivedRoomRandomCount++));
}

std::shared_ptr<StatefulRandom> Profile::getScarabDerivedRandom() {
  return madeOf(_place.scarabRandom->Next(),
                "ScarabDerived" + std::to_string(_derivedScarabRandomCount++));
}

std::shared_ptr<StatefulRandom> Profile::getRunReviewWheelRandom() const {
  return madeOf(getMapSeed(_place.gameSeed, _place.worldIndex) * 778223441, "RRWheel");
}

std::shared_ptr<StatefulRandom> Profile::getRunReviewRewardRandom() const {
  return madeOf(getMapSeed(_place.gameSeed, _place.worldIndex) * 442998331, "RRReward");
}

}  // namespace N_game
