/*
 * Shows one room of the map with the roads that lead on from it. initialize() lays each road as a
 * row of pieces, and has to run before setLit() and animateConnectionLine(), which work on those
 * pieces. A road is known by its way, the offset from this room to the next, and is found by exact
 * comparison, so callers must compute that offset just as they did when laying it.
 */
#include "hud/runmenus/UIMapRoom.h"

#include <numbers>

#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<UIMapRoom> registered{"UIMapRoom"};

constexpr float roomRadius = 2.5f;  // roads begin and end at the places' edges
constexpr float pieceLength = 2.6f;
constexpr float bend = 0.1f;           // of a road, for its length
constexpr float highlightTime = 0.4f;  // seconds for a whole road
constexpr engine::Color outOfLight{0.42f, 0.4f, 0.5f, 1};

}  // namespace

void UIMapRoom::describe(engine::Describe<UIMapRoom>& type) {
  using Self = UIMapRoom;
  type.base<engine::Component>()
      .required("wonMark", &Self::_wonMark)
      .required("glow", &Self::_glow)
      .required("animation", &Self::_animation)
      .required("roadPrefab", &Self::_roadPrefab)
      .field("highlightConnectionSound", &Self::_highlightConnectionSound)
      .field("setRoomVisitedSound", &Self::_setRoomVisitedSound);
}

void UIMapRoom::initialize(const std::vector<engine::Vec2>& ways) {
  _connections.clear();
  for (engine::Vec2 way : ways) pave(_connections.emplace_back(Connection{way, {}}));
}

// Behind all rooms, and not moved by this one's bouncing.
void UIMapRoom::pave(Connection& connection) {
  // A way of 18 leaves a road of 18 - 5 = 13, which takes 13 / 2.6 = 5 pieces. Rooms that nearly
  // touch still get one.
  const float whole = glm::length(connection.way);
  const float length = whole - 2 * roomRadius;
  const int count = std::max(1, static_cast<int>(std::lround(length / pieceLength)));
  for (int i = 0; i < count; ++i) {
    const auto partAt = [&](float piece) {
      // Leaves out the radius at both ends: for a way of 18 with 5 pieces, piece 0 begins at 2.5 /
      // 18 and piece 5 would begin at 15.5 / 18.
      return (roomRadius + length * piece / static_cast<float>(count)) / whole;
    };
    const engine::Vec2 from = alongRoad(connection.way, partAt(static_cast<float>(i)));
    const engine::Vec2 to = alongRoad(connection.way, partAt(static_cast<float>(i + 1)));
    engine::SceneObject& piece = engine::current().instantiate(
        *_roadPrefab, engine::Vec3((from + to) / 2.0f, 0),
        engine::turned(glm::degrees(std::atan2(to.y - from.y, to.x - from.x))), object().parent());
    connection.pieces.emplace_back(piece.get<engine::SpriteRenderer>());
  }
}

// Each to its own side, so that no two look alike.
engine::Vec2 UIMapRoom::alongRoad(engine::Vec2 way, float part) const {
  const engine::Vec2 start(object().position());
  // The side comes from the room's place and the way, not from chance, so a road bends alike each
  // time it is computed.
  const float side = std::sin(start.x * 3 + start.y * 5 + way.x) < 0 ? -1.0f : 1.0f;
  // The sine is 0 in the middle of either room and 1 halfway, so a way of 20 swings out by 2 units
  // at most.
  const float aside = side * bend * std::sin(part * std::numbers::pi_v<float>);
  return start + way * part + engine::Vec2(-way.y, way.x) * aside;
}

void UIMapRoom::playVisitedSound() { AudioMan::singleton()->playSFXClip(_setRoomVisitedSound); }

void UIMapRoom::strikeOut() { _wonMark->setActive(true); }

void UIMapRoom::setWithinReach(bool isWithinReach) { _glow->setActive(isWithinReach); }

void UIMapRoom::setLit(bool isLit) {
  const engine::Color light = isLit ? engine::Color{1, 1, 1, 1} : outOfLight;
  for (auto* part : _animation->object().getAllInChildren<engine::SpriteRenderer>()) {
    part->setColor(light);
  }
  // The pieces are this room's siblings, not its children, so they are coloured on their own.
  for (const Connection& connection : _connections) {
    for (const auto& piece : connection.pieces) piece->setColor(light);
  }
}

void UIMapRoom::animateConnectionLine(engine::Vec2 way, bool isAtOnce) {
  if (!isAtOnce) AudioMan::singleton()->playSFXClip(_highlightConnectionSound);
  for (std::size_t i = 0; i < _connections.size(); ++i) {
    if (_connections[i].way != way) continue;
    if (!isAtOnce) {
      start(markConnection(i));
    } else {
      for (const auto& piece : _connections[i].pieces) piece->setFrame(1);
    }
  }
}

engine::Routine UIMapRoom::markConnection(std::size_t connection) {
  const std::size_t count = _connections[connection].pieces.size();
  for (std::size_t i = 0; i < count; ++i) {
    _connections[connection].pieces[i]->setFrame(1);
    // Shares 0.4 seconds among the pieces: 4 of them change 0.1 seconds apart, and a long road
    // takes no longer than a short one.
    co_await engine::seconds(highlightTime / static_cast<float>(count));
  }
}

}  // namespace N_game
