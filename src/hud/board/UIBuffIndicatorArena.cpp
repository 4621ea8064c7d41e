#include "hud/board/UIBuffIndicatorArena.h"

#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Collider.h"
#include "hud/board/UIBuffIndicator.h"
#include "physics/world/ColliderSpace.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const engine::Registered<UIBuffIndicatorArena> registered{"UIBuffIndicatorArena"};

constexpr float scaleOnSmallScreens = 1.6f;

bool isBig() { return ConsoleHelper::PlatformSpecificProperties.NeedsBigUI; }

}  // namespace

void UIBuffIndicatorArena::describe(engine::Describe<UIBuffIndicatorArena>& type) {
  type.base<engine::Component>()
      .field("angleOffsetDegrees", &UIBuffIndicatorArena::_angleOffsetDegrees)
      .field("angleOffsetDegreesBigUI", &UIBuffIndicatorArena::_angleOffsetDegreesBigUI)
      .field("ways", &UIBuffIndicatorArena::_ways)
      .field("signSize", &UIBuffIndicatorArena::_signSize);
}

void UIBuffIndicatorArena::onCreated() {
  if (object().parent()) _parentsPlace = object().parent()->position();
}

engine::Vec3 UIBuffIndicatorArena::center() const {
  return object().parent() ? object().parent()->worldPosition() : object().worldPosition();
}

void UIBuffIndicatorArena::attachBuffIndicator(UIBuffIndicator& indicator) {
  for (const auto& other : _indicators) {
    if (other) other->hideName();  // there is room for one
  }
  const std::size_t middle = (_indicators.size() + 1) / 2;
  _indicators.insert(_indicators.begin() + static_cast<std::ptrdiff_t>(middle), &indicator);
  indicator.object().setParent(&object(), false);
  indicator.object().setPosition(engine::Vec3(0));
  indicator.object().setScale(engine::Vec3(isBig() ? scaleOnSmallScreens : 1));
  _isDirty = _isCrowded = true;
}

void UIBuffIndicatorArena::makeRoom() { _isDirty = true; }

void UIBuffIndicatorArena::removeBuffIndicator(const UIBuffIndicator& indicator) {
  std::erase_if(_indicators, [&](const auto& one) { return !one || one == &indicator; });
  _isDirty = _isCrowded = true;
}

// Counts in the present scale of the target's bar, which grows and shrinks.
engine::Vec3 UIBuffIndicatorArena::getDesiredOffsetForIndex(int indicatorIndex) const {
  const engine::SceneObject* parent = object().parent();
  const engine::Vec3 place = placeForIndex(indicatorIndex);
  return parent ? engine::Vec3(parent->worldMatrix() * engine::Vec4(place, 1)) : place;
}

engine::Vec3 UIBuffIndicatorArena::placeForIndex(int indicatorIndex) const {
  if (!object().parent()) return object().position();
  const bool isRow = std::abs(object().position().y) > std::abs(object().position().x);
  float before = 0, all = 0;
  for (std::size_t i = 0; i < _indicators.size(); ++i) {
    const float width = isRow && _indicators[i] ? _indicators[i]->width() : 1;
    if (static_cast<int>(i) < indicatorIndex) before += width;
    if (static_cast<int>(i) == indicatorIndex) before += 0.5f;  // its sign, the rest is its number
    all += width;
  }
  const float between = isBig() ? _angleOffsetDegreesBigUI : _angleOffsetDegrees;
  return engine::turned((before - all / 2) * between) * object().position();
}

void UIBuffIndicatorArena::onFrame(float time) {
  if (!_isDirty) return;
  _isDirty = false;
  if (std::exchange(_isCrowded, false)) stepAside();
  for (std::size_t i = 0; i < _indicators.size(); ++i) {
    if (!_indicators[i]) continue;
    engine::SceneObject& icon = _indicators[i]->object();
    const engine::Vec3 place = placeForIndex(static_cast<int>(i)) - object().position();
    const engine::Vec3 way = place / object().scale() - icon.position();
    const float distance = glm::length(way);
    icon.setPosition(icon.position() + way * std::min(distance * 10 * time, 1.0f));
    _isDirty |= distance > 0.1f;
  }
}

void UIBuffIndicatorArena::stepAside() {
  engine::SceneObject* parent = object().parent();
  if (_ways.empty() || !parent) return;
  const float more = static_cast<float>(std::max<std::size_t>(_indicators.size(), 1) - 1);
  engine::Vec3 best = _parentsPlace;
  parent->setPosition(best);
  float least = hiddenBySigns();
  for (const engine::Vec2& way : _ways) {
    const float wider = way.x == 0 ? 0 : std::copysign(more * _signSize.x / 2, way.x);
    const engine::Vec3 place = _parentsPlace + engine::Vec3(way.x + wider, way.y, 0);
    parent->setPosition(place);
    const float hidden = hiddenBySigns();
    if (hidden >= least) continue;
    best = place;
    least = hidden;
  }
  parent->setPosition(best);
}

// How much the signs cover of pegs, jars and other monsters, all in all. The board's frame counts
// most, because no sign belongs there.
float UIBuffIndicatorArena::hiddenBySigns() const {
  const auto count = static_cast<float>(_indicators.size());
  const engine::Vec2 half = engine::Vec2(_signSize.x * count, _signSize.y) / 2.0f;
  const engine::Vec2 middle(object().worldPosition());
  const auto* own = object().getInParents<PegState>();
  constexpr float frame = 58;  // from the board's middle, in units
  float hidden = 10 * std::max(std::abs(middle.x) + half.x - frame, 0.0f);
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg == own || !peg->getIsActive()) continue;
    const auto* body = peg->object().get<engine::Collider>();
    if (!body) continue;
    const engine::Vec2 nearest(ColliderSpace::closestPoint(*body, object().worldPosition()));
    const engine::Vec2 covered = half - glm::abs(nearest - middle);
    hidden += std::max(std::min(covered.x, covered.y), 0.0f);
  }
  return hidden;
}

}  // namespace N_game
