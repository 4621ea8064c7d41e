#include "hud/map/WatchfulEye.h"

namespace N_game {
namespace {

const engine::Registered<WatchfulEye> registered{"WatchfulEye"};

constexpr float openingTime = 0.35f;  // seconds
constexpr float blinkEvery = 2.9f;    // seconds
constexpr float blinkTime = 0.14f;    // seconds
constexpr float farAway = 25;         // units; from there on, it looks as far aside as it can

}  // namespace

void WatchfulEye::describe(engine::Describe<WatchfulEye>& type) {
  type.base<engine::Component>()
      .required("eyes", &WatchfulEye::_eyes)
      .field("reach", &WatchfulEye::_reach);
}

void WatchfulEye::onFrame(float time) {
  _awake = _watched ? _awake + time : 0;
  _openness = std::clamp(_openness + (_watched ? time : -time) / openingTime, 0.0f, 1.0f);
  const bool isBlinking = std::fmod(_awake, blinkEvery) > blinkEvery - blinkTime;
  const int frame = static_cast<int>(_openness * static_cast<float>(_eyes->frameCount() - 1));
  _eyes->setFrame(isBlinking ? 0 : frame);
  if (!_watched) return;
  const engine::Vec2 way(object().toLocal(_watched->worldPosition()));
  const float distance = std::max(glm::length(way), farAway);
  _eyes->object().setPosition(engine::Vec3(way / distance * _reach, 0));
}

}  // namespace N_game
