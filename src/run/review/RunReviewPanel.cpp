#include "run/review/RunReviewPanel.h"

#include "engine/animation/AnimationPlayer.h"
#include "engine/draw/Drawable.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/system/Random.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<RunReviewPanel> registered{"RunReviewPanel"};

constexpr float outOfSight = -90;  // below the view

}  // namespace

void RunReviewPanel::describe(engine::Describe<RunReviewPanel>& type) {
  using Self = RunReviewPanel;
  type.base<engine::Component>()
      .required("panelTiers", &Self::_panelTiers)
      .field("things", &Self::_things)
      .field("upgradeSoundClips", &Self::_upgradeSoundClips)
      .field("impulseAmountHorizontal", &Self::_impulseAmountHorizontal)
      .field("impulseHorizontalVariance", &Self::_impulseHorizontalVariance)
      .field("impulseAmountVertical", &Self::_impulseAmountVertical)
      .field("impulseVerticalVariance", &Self::_impulseVerticalVariance)
      .field("torqueAmountMax", &Self::_torqueAmountMax)
      .field("gravity", &Self::_gravity)
      .method("setPointedAt", &Self::setPointedAt)
      .check<&Self::check>();
}

void RunReviewPanel::check(const engine::Value& where) const {
  if (_panelTiers.size() != 3) where.fail("a panel has three tiers");
  if (!_things.empty() && _things.size() != 4) where.fail("a panel has four qualities");
}

void RunReviewPanel::upgradePanel() {
  if (_qualityIndex >= static_cast<int>(_panelTiers.size())) return;
  engine::SceneObject& tier = *_panelTiers[_qualityIndex];
  engine::Random& random = engine::services().random;
  const auto around = [&](float amount, float variance) {
    return amount + random.range(-variance, variance);
  };
  const float aside = tier.worldPosition().x - object().worldPosition().x;
  const float sideways = around(_impulseAmountHorizontal, _impulseHorizontalVariance) * aside;
  const float up = around(_impulseAmountVertical, _impulseVerticalVariance);
  if (random.unit() < 0.5f) _torqueAmountMax = -_torqueAmountMax;
  _falling.push_back({.tier = &tier, .speed = {sideways, up}, .spin = _torqueAmountMax});
  for (auto* picture : tier.getAllInChildren<engine::Drawable>()) {
    picture->setSortingLayer("spike-traps");  // in front of everything that turns
  }
  const auto clip = static_cast<std::size_t>(_qualityIndex++);
  AudioMan* audio = AudioMan::singleton();
  if (audio && clip < _upgradeSoundClips.size()) audio->playInFront(_upgradeSoundClips[clip]);
}

void RunReviewPanel::present(int order) {
  if (_things.empty()) return;
  engine::AnimationPlayer& thing = *_things[_qualityIndex];
  if (auto* picture = thing.object().get<engine::Drawable>()) picture->setOrder(order);
  thing.playDefault();
}

void RunReviewPanel::updateGravity(float timeScaledDt) {
  for (Fall& fall : _falling) {
    fall.speed.y -= _gravity * timeScaledDt;
    engine::SceneObject& tier = *fall.tier;
    tier.setWorldPosition(tier.worldPosition() + engine::Vec3(fall.speed * timeScaledDt, 0));
    tier.setAngle(tier.angle() + fall.spin * timeScaledDt);
  }
  std::erase_if(_falling, [](const Fall& fall) {
    const bool isGone = fall.tier->worldPosition().y < outOfSight;
    if (isGone) fall.tier->setActive(false);
    return isGone;
  });
}

void RunReviewPanel::initializeQuality(int quality) {
  _qualityIndex = std::clamp(quality, 0, static_cast<int>(_panelTiers.size()));
  for (int i = 0; i < static_cast<int>(_panelTiers.size()); ++i) {
    _panelTiers[i]->setActive(i >= _qualityIndex);
  }
}

}  // namespace N_game
