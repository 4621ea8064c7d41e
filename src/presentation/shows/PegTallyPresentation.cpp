#include "presentation/shows/PegTallyPresentation.h"

#include <array>

#include "app/AnimationEx.h"
#include "app/Settings.h"
#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "board/ObjectMan.h"
#include "board/callouts/Callout.h"
#include "board/callouts/CalloutMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/TextRenderer.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

const engine::Registered<PegTallyPresentation> registered{"PegTallyPresentation"};

constexpr float growth = 0.04f;  // of the numbers, with each peg
constexpr int pegsAColor = 4;    // then the numbers take the next colour
constexpr int mostGrowth = 20;   // pegs, after which the numbers stay as large

// A peg that is alive there was inside the defeated one, and stays.
void remove(const PegDefeatInfo& peg) {
  const PegState* there = ObjectMan::getPeg(peg.pegIndex);
  if (peg.isAlreadyRemoved || (there && there->health() > 0)) return;
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_PegRemoved,
      PegRemovedData{.pegIndex = peg.pegIndex, .position = peg.position});
}

}  // namespace

void PegTallyPresentation::Applause::describe(engine::Describe<Applause>& type) {
  type.required("pegCount", &Applause::pegCount)
      .field("callout", &Applause::callout)
      .field("sound", &Applause::sound);
}

void PegTallyPresentation::describe(engine::Describe<PegTallyPresentation>& type) {
  using Self = PegTallyPresentation;
  type.base<engine::Component>()
      .field("timeBetweenPegScoring", &Self::_timeBetweenPegScoring)
      .field("timeBetweenPegScoringDecay", &Self::_timeBetweenPegScoringDecay)
      .field("fastTimeBetweenPegScoring", &Self::_fastTimeBetweenPegScoring)
      .field("delayAfterFinishingTally", &Self::_delayAfterFinishingTally)
      .field("fastDelayAfterFinishingTally", &Self::_fastDelayAfterFinishingTally)
      .required("count", &Self::_count)
      .required("score", &Self::_score)
      .field("scarabSplash", &Self::_scarabSplash)
      .field("onPegCounted", &Self::_onPegCounted)
      .field("applauses", &Self::_applauses)
      .field("applausePlace", &Self::_applausePlace)
      .field("colors", &Self::_colors)
      .check<&Self::check>();
}

void PegTallyPresentation::Counter::describe(engine::Describe<Counter>& type) {
  type.required("label", &Counter::label)
      .required("animation", &Counter::animation)
      .required("in", &Counter::in)
      .required("out", &Counter::out)
      .required("stringId", &Counter::stringId)
      .required("stringIdScarab", &Counter::stringIdScarab);
}

// The game waits for the end of this clip.
void PegTallyPresentation::check(const engine::Value& where) const {
  if (_count.out->loops) where.fail("\"" + _count.out->name() + "\" must come to an end");
}

void PegTallyPresentation::onStart() {
  using Self = PegTallyPresentation;
  _events.join<&Self::onPegTallyPublished>(E_GameEvent::EGE_PegTallyPublished, this);
  _events.join<&Self::onLootReceived>(E_GameEvent::EGE_LootRecieved, this);
  _events.join<&Self::onTrinketAccepted>(E_GameEvent::EGE_TrinketItemAccepted, this);
  _events.join<&Self::repopulateStrings>(E_GameEvent::EGE_StringTablesLoaded, this);
}

void PegTallyPresentation::repopulateStrings() {
  for (Counter* counter : {&_count, &_score}) {
    counter->text = sceneText(counter->stringId);
    counter->textScarab = sceneText(counter->stringIdScarab);
  }
}

void PegTallyPresentation::onFrame(float) {
  const Settings* settings = Settings::singleton();
  const bool isInAHurry =
      Control::getActionStarted("Launch") || Control::getActionStarted("TallySpeedUp") ||
      (settings && settings->getBoolValue(Settings::E_Setting::AutoFastTallyOn));
  if (!isInAHurry) return;
  _desiredTimeBetweenPegScoring = _fastTimeBetweenPegScoring;
  _desiredDelayAfterFinishingTally = _fastDelayAfterFinishingTally;
}

void PegTallyPresentation::onLootReceived(const LootRecievedData& loot) {
  const bool isReward = loot.source == E_LootReceivedSources::ChallengeReward;
  if (isReward && loot.item && loot.item->definition()->type == ItemDefinition::E_Type::Trinket) {
    _challengeTrinketUIActive = true;
  }
}

void PegTallyPresentation::onPegTallyPublished(const PegTallyPublishedData& tally) {
  if (!tally.suppressTallyPresentation) return void(start(present(tally.pegsDefeated)));
  std::for_each(tally.pegsDefeated.begin(), tally.pegsDefeated.end(), remove);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameScorePresentationCompleted);
}

// --- The tally

engine::Routine PegTallyPresentation::present(std::vector<PegDefeatInfo> pegs) {
  prepare();
  co_await engine::seconds(_timeBetweenPegScoring);
  _count.play(_count.in);
  for (const PegDefeatInfo& peg : pegs) {
    score(peg);
    _desiredTimeBetweenPegScoring = std::max(
        _desiredTimeBetweenPegScoring - _timeBetweenPegScoringDecay, _fastTimeBetweenPegScoring);
    co_await engine::seconds(_desiredTimeBetweenPegScoring);
    co_await OpenMenus::allClosed();
  }
  applaud();
  co_await engine::seconds(_desiredDelayAfterFinishingTally);

  _count.play(_count.out);
  if (_goldTotal > 0) _score.play(_score.out);
  co_await engine::until([this] {
    return N_extensions::AnimationEx::isAnimationComplete(*_count.animation, *_count.out) &&
           !_challengeTrinketUIActive && !OpenMenus::isAny();
  });
  _count.label->setText("");
  _score.label->setText("");
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_GameScorePresentationCompleted);
}

void PegTallyPresentation::prepare() {
  _pegCount = _goldTotal = 0;
  object().setScale(engine::Vec3(0));  // until the first one is counted
  _count.label->setText("");
  _score.label->setText("");
  if (_scarabSplash) _scarabSplash->setActive(false);
  _desiredTimeBetweenPegScoring = _timeBetweenPegScoring;
  _desiredDelayAfterFinishingTally = _delayAfterFinishingTally;
}

void PegTallyPresentation::score(const PegDefeatInfo& peg) {
  const int value = peg.gold(peg.scarabTriggeredCount);
  ++_pegCount;
  if (_goldTotal == 0 && value > 0) _score.play(_score.in);
  _goldTotal += value;
  show(peg, value);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegScored,
                                 PegScoredData{.pegIndex = peg.pegIndex,
                                               .definition = peg.definition,
                                               .value = value,
                                               .scarabPowered = peg.isScarabEmpowered});
  remove(peg);
}

void PegTallyPresentation::show(const PegDefeatInfo& peg, int value) {
  if (value > 0) CalloutMan::spawnPegScore(peg.position, value, peg.isScarabEmpowered);
  if (_scarabSplash && peg.scarabTriggeredCount > 0) _scarabSplash->setActive(true);
  _count.show(_pegCount, peg.scarabTriggeredCount);
  if (!_colors.empty()) {
    const std::size_t reached = _pegCount / pegsAColor;
    _count.label->setColor(_colors[std::min(reached, _colors.size() - 1)]);
  }
  const bool isSeen = !OpenMenus::isAny(Menu::Entrance);  // or it would cover the boss
  const float size = 1 + growth * static_cast<float>(std::min(_pegCount, mostGrowth));
  object().setScale(engine::Vec3(isSeen ? size : 0));
  if (_goldTotal > 0) _score.show(_goldTotal, peg.isScarabEmpowered);
  _onPegCounted();
}

void PegTallyPresentation::Counter::play(const engine::AnimationClip* clip) const {
  animation->play(*clip);
}

void PegTallyPresentation::Counter::show(int number, int scarabs) const {
  std::string shown = scarabs > 0 ? textScarab : text;
  if (scarabs > 1) {
    constexpr std::string_view scarab = "<q=scarab>";
    if (const std::size_t at = shown.find(scarab); at != shown.npos) shown.insert(at, scarab);
  }
  label->setText(StringProcessor::fill(shown, std::to_string(number)));
}

void PegTallyPresentation::applaud() const {
  if (OpenMenus::isAny(Menu::Entrance)) return;  // it would cover the boss that comes in
  const Applause* earned = nullptr;
  for (const Applause& applause : _applauses) {
    if (_pegCount >= applause.pegCount) earned = &applause;
  }
  if (!earned) return;
  if (AudioMan* audio = AudioMan::singleton()) {
    audio->playSFXClip(earned->sound, 0.95f, 1.05f, 1, false);
  }
  if (!earned->callout) return;
  const engine::Vec3 place = object().worldPosition() + engine::Vec3(_applausePlace, 0);
  auto* callout =
      engine::current().instantiate(*earned->callout, place, engine::noRotation).get<Callout>();
  if (callout) callout->play();
}

}  // namespace N_game
