#include "hud/map/UIMapRoom.h"

#include <numbers>

#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<UIMapRoom> registered{"UIMapRoom"};

constexpr engine::Vec2 door{0, -1.5f};  // where roads begin and end, hidden by what stands there
constexpr float pieceLength = 2.6f;     // of a road, in units
constexpr float bend = 0.1f;            // of a road, for its length
constexpr int acts = 3;
constexpr float highlightTime = 0.4f;  // seconds for a whole road
constexpr float darkTime = 0.45f;      // seconds until what can't be reached any more is dark
constexpr engine::Vec3 outOfLight{0.6f, 0.56f, 0.63f};

}  // namespace

void UIMapRoom::describe(engine::Describe<UIMapRoom>& type) {
  using Self = UIMapRoom;
  type.base<engine::Component>()
      .required("wonMark", &Self::_wonMark)
      .required("glow", &Self::_glow)
      .required("animation", &Self::_animation)
      .required("windows", &Self::_windows)
      .field("looks", &Self::_looks)
      .required("roadPrefab", &Self::_roadPrefab)
      .field("highlightConnectionSound", &Self::_highlightConnectionSound)
      .field("setRoomVisitedSound", &Self::_setRoomVisitedSound);
}

void UIMapRoom::initialize(const std::vector<engine::Vec2>& ways, float widening) {
  _connections.clear();
  for (engine::Vec2 way : ways) pave(_connections.emplace_back(Connection{way, {}, {}}), widening);
}

void UIMapRoom::build(int world, int place) {
  for (const auto& look : _looks) {
    const int looksOfAct = look->frameCount() / acts;
    if (looksOfAct > 0) look->setFrame(world * looksOfAct + place % looksOfAct);
  }
}

// Behind all rooms, and not moved by this one's bouncing.
void UIMapRoom::pave(Connection& connection, float widening) {
  const int count = std::max(1, static_cast<int>(glm::length(connection.way) / pieceLength));
  for (int i = 0; i < count; ++i) {
    const auto end = [&](int piece) {
      return alongRoad(connection.way, static_cast<float>(piece) / static_cast<float>(count));
    };
    const engine::Vec2 from = end(i);
    const engine::Vec2 to = end(i + 1);
    engine::SceneObject& piece = engine::current().instantiate(
        *_roadPrefab, engine::Vec3((from + to) / 2.0f, 0),
        engine::turned(glm::degrees(std::atan2(to.y - from.y, to.x - from.x))), object().parent());
    const float width = 1 + widening * static_cast<float>(i + 1) / static_cast<float>(count);
    piece.setScale(piece.scale() * engine::Vec3(width, width, 1));
    connection.pieces.emplace_back(piece.get<engine::SpriteRenderer>());
  }
}

// Each to its own side, so that no two look alike.
engine::Vec2 UIMapRoom::alongRoad(engine::Vec2 way, float part) const {
  const engine::Vec2 start = engine::Vec2(object().position()) + door;
  const float side = std::sin(start.x * 3 + start.y * 5 + way.x) < 0 ? -1.0f : 1.0f;
  const float aside = side * bend * std::sin(part * std::numbers::pi_v<float>);
  return start + way * part + engine::Vec2(-way.y, way.x) * aside;
}

void UIMapRoom::playVisitedSound() { AudioMan::singleton()->playSFXClip(_setRoomVisitedSound); }

void UIMapRoom::strikeOut() { _wonMark->setActive(true); }

void UIMapRoom::setWithinReach(bool isWithinReach) { _glow->setActive(isWithinReach); }

void UIMapRoom::setRoadLit(engine::Vec2 way, bool isLit) {
  for (Connection& connection : _connections) {
    if (connection.way == way) connection.light.wanted = isLit;
  }
}

void UIMapRoom::lightWindows(bool isAtOnce) {
  if (_windows->object().isActive()) return;
  _windows->object().setActive(true);
  if (!isAtOnce) _windows->play("map-windows");
}

bool UIMapRoom::Light::change(float time) {
  const float before = strength;
  strength = std::clamp(strength + (wanted ? time : -time) / darkTime, 0.0f, 1.0f);
  return strength != before;
}

engine::Color UIMapRoom::Light::color() const {
  const engine::Vec3 color = glm::mix(outOfLight, engine::Vec3(1), strength);
  return {color.x, color.y, color.z, 1};
}

void UIMapRoom::onFrame(float time) {
  if (_light.change(time)) {
    for (auto* part : _animation->object().getAllInChildren<engine::SpriteRenderer>()) {
      part->setColor(_light.color());
    }
  }
  for (Connection& connection : _connections) {
    if (!connection.light.change(time)) continue;
    for (const auto& piece : connection.pieces) piece->setColor(connection.light.color());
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
    co_await engine::seconds(highlightTime / static_cast<float>(count));
  }
}

}  // namespace N_game
