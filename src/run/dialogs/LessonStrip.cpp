#include "run/dialogs/LessonStrip.h"

#include "app/events/E_GameEvent.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegState.h"
#include "engine/objects/SceneObject.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/Ability.h"
#include "heroes/abilities/AbilityInstance.h"
#include "heroes/items/FindForetold.h"

namespace N_game {
namespace {

const engine::Registered<LessonStrip> registered{"LessonStrip"};

constexpr int beforePegs = 300;  // once they matter no more

bool isBossOnBoard() {
  const auto& pegs = ObjectMan::getPegs();
  return std::ranges::any_of(pegs, [](const PegState* peg) { return peg->definition()->isBoss; });
}

}  // namespace

void LessonStrip::describe(engine::Describe<LessonStrip>& type) {
  using Self = LessonStrip;
  type.base<engine::Component>()
      .required("strip", &Self::_strip)
      .required("paper", &Self::_paper)
      .required("text", &Self::_text)
      .field("margin", &Self::_margin)
      .field("placeAmongDoors", &Self::_placeAmongDoors)
      .field("placeBelowBoss", &Self::_placeBelowBoss)
      .field("foot", &Self::_foot)
      .field("footAboveFinds", &Self::_footAboveFinds)
      .field("unfoldTime", &Self::_unfoldTime);
}

void LessonStrip::onCreated() {
  _singleton = this;
  _place = _strip->position();
  _order = _paper->order();
  _strip->setActive(false);
}

void LessonStrip::onEnabled() {
  using Event = E_GameEvent;
  for (const Event over : {Event::EGE_RoundEnding, Event::EGE_FinaleStarted,
                           Event::EGE_HeroReachedExit, Event::EGE_DialogSequenceStarted}) {
    _events.join<&LessonStrip::hide>(over, this);
  }
  _events.join<&LessonStrip::fill>(Event::EGE_StringTablesLoaded, this);
  Control::addActiveDeviceChangedListener(engine::Delegate<>::to<&LessonStrip::fill>(this));
}

void LessonStrip::onDisabled() {
  Control::removeActiveDeviceChangedListener(engine::Delegate<>::to<&LessonStrip::fill>(this));
  _events.leave();
  _done.leave();
}

void LessonStrip::show(const TextId& text, E_GameEvent done, bool isAmongDoors) {
  _shownText = text;
  _isShown = true;
  _unfolded = 0;
  _done.leave();
  _done.join<&LessonStrip::hide>(done, this);
  _isAmongDoors = isAmongDoors;
  _paper->setOrder(isAmongDoors ? beforePegs : _order);
  _text->setOrder(_paper->order() + 1);
  fill();
}

// Keys are those of the device in the player's hands.
void LessonStrip::fill() {
  if (!_isShown) return;
  std::string text = DKStringTable::getEntry(E_StringTable::Dialog, _shownText);
  const HeroState* hero = ObjectMan::getHeroState();
  const AbilityInstance* skill = hero ? hero->getAbility(0) : nullptr;
  if (skill) text = StringProcessor::fill(text, skill->definition()->playerFacingName());
  _text->setText(StringProcessor::process(text));
  _paper->setSize(_text->measure() + 2.0f * _margin);
  place();
}

// However many lines it has, the cushion doesn't hide the last, nor does it hide the finds.
void LessonStrip::place() {
  engine::Vec2 place = _isAmongDoors     ? _placeAmongDoors
                       : isBossOnBoard() ? _placeBelowBoss
                                         : engine::Vec2(_place);
  const float foot = !_isAmongDoors && mayNextShotWin() ? _footAboveFinds : _foot;
  place.y = std::max(place.y, foot + _paper->size().y / 2);
  _strip->setPosition(engine::Vec3(place, _place.z));
}

void LessonStrip::onFrame(float time) {
  const float step = time / _unfoldTime;
  _unfolded = std::clamp(_unfolded + (_isShown && !_isCovered ? step : -step), 0.0f, 1.0f);
  _strip->setActive(_unfolded > 0);
  _strip->setScale({1, std::sin(_unfolded * glm::half_pi<float>()), 1});
}

}  // namespace N_game
