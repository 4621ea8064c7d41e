#include "hud/board/UIBuffIndicator.h"

#include "app/texts/DKStringTable.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroModel.h"
#include "hud/board/UIBuffIndicatorArena.h"
#include "hud/frame/CardText.h"
#include "hud/hero/UIHeroModel.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<UIBuffIndicator> registered{"UIBuffIndicator"};

bool isInFlight() {
  const HeroModel* hero = ObjectMan::getHeroModel();
  return hero && !hero->isInBallista();
}

}  // namespace

void UIBuffIndicator::describe(engine::Describe<UIBuffIndicator>& type) {
  type.base<engine::Component>()
      .field("textMesh", &UIBuffIndicator::_textMesh)
      .required("tailAnchorTransform", &UIBuffIndicator::_tailAnchorTransform)
      .field("name", &UIBuffIndicator::_name)
      .field("plate", &UIBuffIndicator::_plate)
      .field("statusEffectOn", &UIBuffIndicator::_statusEffectOn)
      .field("text", &UIBuffIndicator::_text)
      .field("heroText", &UIBuffIndicator::_heroText);
}

void UIBuffIndicator::initialize(BoardActor* buffTarget, int stackCount) {
  _targetActor = buffTarget;
  if (!buffTarget) return;
  playSound();
  attach();
  updateStackCount(stackCount);
}

// The signs of the hero's buffs have a lower sound than those of monsters.
void UIBuffIndicator::playSound() const {
  AudioMan* audio = AudioMan::singleton();
  if (!audio) return;
  const bool isHeros = _targetActor->hero();
  audio->playSFXClip(_statusEffectOn ? _statusEffectOn : audio->statusEffectOnClip(),
                     isHeros ? 1.1f : 1.6f, isHeros ? 1.15f : 1.7f, 1);
}

void UIBuffIndicator::updateStackCount(int stackCount) {
  _stackCount = stackCount;
  if (_textMesh) _textMesh->setText(stackCount < 2 ? "" : " " + std::to_string(stackCount));
  if (_arena) _arena->makeRoom();
}

float UIBuffIndicator::width() const {
  constexpr float perDigitBeyondOne = 0.45f;
  return 1 + perDigitBeyondOne * static_cast<float>(std::to_string(_stackCount).size() - 1);
}

void UIBuffIndicator::hideName() {
  if (_name) _name->setActive(false);
}

std::string UIBuffIndicator::caption() const {
  const TextId& text = _targetActor && _targetActor->hero() ? _heroText : _text;
  if (text.empty()) return "";
  return withCues(withBuffsName(DKStringTable::getEntry(E_StringTable::Game, text), _stackCount),
                  "cue");
}

engine::SceneObject* UIBuffIndicator::findAnchor() const {
  if (const PegState* peg = _targetActor->peg()) {
    return peg->model() ? &peg->model()->getStatusIconAnchor() : &_targetActor->object();
  }
  const engine::SceneObject* panel = _targetActor->hero() ? ObjectMan::getUIHero() : nullptr;
  return panel ? panel->get<UIHeroModel>()->statusIconAnchor() : nullptr;
}

void UIBuffIndicator::attach() {
  engine::SceneObject* anchor = findAnchor();
  if (!anchor) return;
  _arena = anchor->get<UIBuffIndicatorArena>();
  if (!_arena) _arena = &anchor->add<UIBuffIndicatorArena>();
  object().setLayerOfAll(anchor->layer());
  _arena->attachBuffIndicator(*this);
  const bool isOnPanel = _targetActor->hero();
  const bool isCrowded = _arena->indicators().size() > 1;
  if (isInFlight() || isCrowded || isOnPanel) hideName();  // the sign says it
  if (_plate) _plate->setActive(isOnPanel);
}

void UIBuffIndicator::onFrame(float) {
  if (!_arena && _targetActor) attach();
  if (_arena) turnTail();
}

void UIBuffIndicator::turnTail() {
  const engine::Vec2 way(_arena->center() - _tailAnchorTransform->worldPosition());
  if (glm::length(way) < 1e-5f) return;
  _tailAnchorTransform->setAngle(glm::degrees(std::atan2(way.x, -way.y)));
}

void UIBuffIndicator::onDestroyed() {
  if (_arena) _arena->removeBuffIndicator(*this);
}

}  // namespace N_game
