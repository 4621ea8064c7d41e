#include "hud/runmenus/UIMapRoom.h"

#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<UIMapRoom> registered{"UIMapRoom"};

constexpr float roomRadius = 5.5f;  // threads begin and end at the rooms' edges
constexpr float stitchLength = 3.4f;
constexpr float highlightTime = 0.4f;  // seconds for a whole thread

}  // namespace

void UIMapRoom::describe(engine::Describe<UIMapRoom>& type) {
  using Self = UIMapRoom;
  type.base<engine::Component>()
      .required("wonMark", &Self::_wonMark)
      .required("glow", &Self::_glow)
      .required("animation", &Self::_animation)
      .required("stitchPrefab", &Self::_stitchPrefab)
      .field("highlightConnectionSound", &Self::_highlightConnectionSound)
      .field("setRoomVisitedSound", &Self::_setRoomVisitedSound);
}

void UIMapRoom::initialize(const std::vector<engine::Vec2>& ways) {
  _connections.clear();
  for (engine::Vec2 way : ways) sew(_connections.emplace_back(Connection{way, {}}));
}

// Behind all rooms, and not moved by this one's bouncing.
void UIMapRoom::sew(Connection& connection) {
  const engine::Vec2 start(object().position());
  const engine::Vec2 way = connection.way;
  const float whole = glm::length(way);
  const float length = whole - 2 * roomRadius;
  const int count = std::max(1, static_cast<int>(std::lround(length / stitchLength)));
  for (int i = 0; i < count; ++i) {
    const float at =
        roomRadius + length * (static_cast<float>(i) + 0.5f) / static_cast<float>(count);
    engine::SceneObject& stitch = engine::current().instantiate(
        *_stitchPrefab, engine::Vec3(start + way * (at / whole), 0),
        engine::turned(glm::degrees(std::atan2(way.y, way.x))), object().parent());
    connection.stitches.emplace_back(stitch.get<engine::SpriteRenderer>());
  }
}

void UIMapRoom::playVisitedSound() { AudioMan::singleton()->playSFXClip(_setRoomVisitedSound); }

void UIMapRoom::strikeOut() { _wonMark->setActive(true); }

void UIMapRoom::setWithinReach(bool isWithinReach) { _glow->setActive(isWithinReach); }

void UIMapRoom::animateConnectionLine(engine::Vec2 way, bool isAtOnce) {
  if (!isAtOnce) AudioMan::singleton()->playSFXClip(_highlightConnectionSound);
  for (std::size_t i = 0; i < _connections.size(); ++i) {
    if (_connections[i].way != way) continue;
    if (!isAtOnce) {
      start(markConnection(i));
    } else {
      for (const auto& stitch : _connections[i].stitches) stitch->setFrame(1);
    }
  }
}

engine::Routine UIMapRoom::markConnection(std::size_t connection) {
  const std::size_t count = _connections[connection].stitches.size();
  for (std::size_t i = 0; i < count; ++i) {
    _connections[connection].stitches[i]->setFrame(1);
    co_await engine::seconds(highlightTime / static_cast<float>(count));
  }
}

}  // namespace N_game
