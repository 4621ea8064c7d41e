#include "board/callouts/Callout.h"

#include <charconv>

#include "app/texts/StringProcessor.h"
#include "board/callouts/CalloutMan.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"
#include "engine/text/TextRenderer.h"

namespace N_game {
namespace {

const engine::Registered<Callout> registered{"Callout"};

std::optional<float> numberIn(std::string_view text) {
  if (text.starts_with('+')) text.remove_prefix(1);
  float number = 0;
  const char* const end = text.data() + text.size();
  const auto [read, error] = std::from_chars(text.data(), end, number);
  if (error != std::errc{} || read != end) return std::nullopt;
  return number;
}

}  // namespace

void Callout::describe(engine::Describe<Callout>& type) {
  type.base<engine::Component>()
      .field("replaceTag", &Callout::_replaceTag)
      .required("text", &Callout::_text)
      .field("size", &Callout::_size)
      .field("animation", &Callout::_animation)
      .field("constrainingBounds", &Callout::_constrainingBounds)
      .field("needsRadialJitter", &Callout::_needsRadialJitter)
      .field("needsVerticalJitter", &Callout::_needsVerticalJitter)
      .field("mergeDistance", &Callout::_mergeDistance)
      .field("lineHeight", &Callout::_lineHeight)
      .field("distanceBesideHit", &Callout::_distanceBesideHit)
      .field("goesAlong", &Callout::_goesAlong)
      .check<&Callout::check>();
}

void Callout::check(const engine::Value& where) const {
  if (!_animation) return;
  const auto& clips = _animation->clips();
  if (clips.empty() || clips.front()->loops) where.fail("a callout needs a clip that ends");
}

void Callout::onCreated() {
  _template = _text->text();
  setSize(_size);
  const CalloutMan* man = CalloutMan::singleton();
  if (!man) return;
  engine::Random& random = engine::services().random;
  if (_needsRadialJitter) {
    object().setAngle(random.range(-1.0f, 1.0f) * man->radialJitterMaxAngle());
  }
  if (_needsVerticalJitter) {
    const float drop = random.unit() * man->verticalJitterMaxDistance();
    object().setPosition(object().position() - engine::Vec3(0, drop, 0));
  }
}

void Callout::setSize(E_Size size) {
  _size = size;
  const CalloutMan* man = CalloutMan::singleton();
  if (!man) return;
  _text->setSize(size == E_Size::Normal ? man->heroCalloutSize() : man->monsterCalloutSize());
}

void Callout::setText(const std::string& message) {
  _message = message;
  if (_replaceTag.empty()) return;
  _text->setText(StringProcessor::fill(_text->text(), message, _replaceTag));
}

bool Callout::add(const std::string& message) {
  const std::optional<float> own = numberIn(_message), other = numberIn(message);
  if (own && other) {
    _text->setText(_template);
    const float sum = *own + *other;
    const bool isGain = sum > 0 && (_message.starts_with('+') || message.starts_with('+'));
    setText((isGain ? "+" : "") + StringProcessor::decimal(sum));
  } else if (message != _message) {
    return false;
  }
  if (_animation) _animation->stop();
  play();
  return true;
}

float Callout::width() const { return _text->measure().x * _text->object().scale().x; }

void Callout::play() {
  if (_animation) _animation->playDefault();
}

void Callout::goAlongWith(engine::SceneObject& subject) {
  if (!_goesAlong) return;
  _companion = &subject;
  _asideOfCompanion = object().worldPosition() - subject.worldPosition();
}

void Callout::onLateFrame(float) {
  if (_companion) object().setWorldPosition(_companion->worldPosition() + _asideOfCompanion);
  if (_animation && !_animation->isPlaying()) object().destroy();
}

}  // namespace N_game
