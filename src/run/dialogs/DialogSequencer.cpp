#include "run/dialogs/DialogSequencer.h"

#include "app/Settings.h"
#include "app/events/E_UIEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "app/input/ReceiveControl.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/Language.h"
#include "app/texts/StringProcessor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegModel.h"
#include "engine/data/Content.h"
#include "engine/data/Lowered.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/system/Log.h"
#include "heroes/HeroState.h"
#include "hud/cards/SilentCopy.h"
#include "hud/hero/UIHeroModel.h"
#include "monsters/targeting/EyeTracker.h"
#include "run/dialogs/DialogEvents.h"
#include "run/dialogs/DialogVoice.h"
#include "run/profile/Profile.h"
#include "services/analytics/DuskbannerTracker.h"

namespace N_game {
namespace {

const engine::Registered<DialogSequencer> registered{"DialogSequencer"};

constexpr auto enterTrigger = "Enter";
constexpr auto talkTrigger = "Talk";
constexpr auto exitTrigger = "Exit";
constexpr auto doneTalkingTrigger = "DoneTalking";
constexpr auto doneTypingTrigger = "DoneTyping";

constexpr float exitTime = 2;  // seconds until those who have left are put away

// Speech is in capitals, but for what stands in tags.
std::string inCapitals(std::string text) {
  bool isInTag = false;
  for (char& letter : text) {
    if (letter == '<') isInTag = true;
    if (!isInTag && letter >= 'a' && letter <= 'z') letter += 'A' - 'a';
    if (letter == '>') isInTag = false;
  }
  return text;
}

// Lines that name a skill's button mean the skill. It may have changed places with the other one.
std::string withButtonsOfSkills(std::string text) {
  if (!Profile::singleton()->abilityButtonsSwapped()) return text;
  constexpr std::string_view mark = "##Ability";
  for (std::size_t at = text.find(mark); at != std::string::npos; at = text.find(mark, at)) {
    at += mark.size();
    text[at] = text[at] == '1' ? '2' : '1';
  }
  return text;
}

void readFromStart(engine::TextRenderer& line) {
  line.startReading(Settings::singleton()->getFloatValue(Settings::E_Setting::TextSpeed));
}

// The one who plays, for the lines of "Hero".
std::string nameOfCharacter(const std::string& character) {
  const HeroState* hero = ObjectMan::getHeroState();
  if (character != "Hero" || !hero) return engine::lowered(character);
  constexpr std::size_t prefix = std::string_view("EH_").size();
  return engine::lowered(std::string(engine::enumName(hero->getType())).substr(prefix));
}

}  // namespace

void DialogPortraitBits::describe(engine::Describe<DialogPortraitBits>& type) {
  using Self = DialogPortraitBits;
  type.required("portraitAnchors", &Self::portraitAnchors)
      .required("dialogTextMesh", &Self::dialogTextMesh)
      .required("bubbleFitter", &Self::bubbleFitter)
      .required("portraitAnimator", &Self::portraitAnimator);
}

void DialogSequencer::describe(engine::Describe<DialogSequencer>& type) {
  using Self = DialogSequencer;
  type.base<engine::Component>()
      .required("portraitInfos", &Self::_portraitInfos)
      .required("receiveControl", &Self::_receiveControl)
      .required("skipGO", &Self::_skipGO)
      .required("mouseCanvas", &Self::_mouseCanvas)
      .field("firstLineDelayTime", &Self::_firstLineDelayTime)
      .field("animDelayTime", &Self::_animDelayTime)
      .field("completionDelayTime", &Self::_completionDelayTime)
      .field("earlyOutDelayTime", &Self::_earlyOutDelayTime)
      .method("nextButtonPressed", &Self::nextButtonPressed)
      .method("skipButtonPressed", &Self::skipButtonPressed)
      .check<&Self::check>();
}

void DialogSequencer::check(const engine::Value& where) const {
  if (_portraitInfos.size() != _portraits.size()) where.fail("a dialog has two speakers");
  for (const DialogPortraitBits& bits : _portraitInfos) {
    if (bits.portraitAnchors.empty()) where.fail("portraitAnchors needs a place to stand");
  }
}

void DialogSequencer::onCreated() {
  using Self = DialogSequencer;
  _singleton = this;
  _events.join<&Self::onRequested>(E_GameEvent::EGE_DialogSequenceStartRequested, this);
  _events.join<&Self::onDemoRestart>(E_GameEvent::EGE_DemoRestart, this);
  Control::addActiveDeviceChangedListener(
      engine::Delegate<>::to<&Self::onActiveDeviceChanged>(this));
  _receiveControl->setEnabled(false);
}

void DialogSequencer::onDestroyed() {
  Control::removeActiveDeviceChangedListener(
      engine::Delegate<>::to<&DialogSequencer::onActiveDeviceChanged>(this));
}

void DialogSequencer::onFrame(float) {
  goOn();
  followReading();
  if (PegModel* monster = _portraits[otherSlot].monster.get()) monster->updateDialogIdleAnim();
}

// --- The course of a dialog

void DialogSequencer::onRequested(const DialogSequenceStartRequestedData& request) {
  if (_activeSequence) return;
  const bool isOnStage = _speaker2StayOut;
  if (!isOnStage) {
    resetSequencer();
    resetAnimatorTriggers();
  }
  if (!request.dialogSequence || request.dialogSequence->dialogEntries.empty()) {
    using Self = DialogSequencer;
    return wait(_earlyOut, _earlyOutDelayTime,
                engine::Delegate<>::to<&Self::tellNothingSaid>(this));
  }
  stop(_earlyOut);  // the end of this dialog answers that request, too
  _activeSequence = request.dialogSequence;
  _indexInCurrentSequence = 0;
  _currentSpeakerIndex = _activeSequence->dialogEntries.front().speakerIndex;
  _isFinishing = _hasQuit = false;
  DuskbannerTracker::post({E_TrackerEvent::Dialogue, {}, {_activeSequence->Id}});
  _skipGO->setActive(true);
  _mouseCanvas->setActive(true);
  _waitingToPushActionSet = true;
  goOn();
  _entry.open(Menu::Talk);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogSequenceStarted,
                                 DialogStartedData{_activeSequence});
  if (!isOnStage) buildStage();
  _speaker2StayOut = request.speaker2StayOut;
  wait(_nextStep, _firstLineDelayTime, engine::Delegate<>::to<&DialogSequencer::start>(this));
}

void DialogSequencer::buildStage() {
  std::array<const DialogEntry*, 2> speakers{};
  for (const DialogEntry& one : _activeSequence->dialogEntries) {
    const DialogEntry*& speaker = speakers[one.speakerIndex];
    if (!speaker) speaker = &one;
  }
  for (const int index : {heroSlot, otherSlot}) {
    if (speakers[index]) enter(index, *speakers[index]);
  }
  meetEyes();
}

// The speakers look at one another, and the hero's likeness beside the board at the other one.
void DialogSequencer::meetEyes() {
  engine::SceneObject* panel = ObjectMan::getUIHero();
  engine::SceneObject* hero = _portraits[heroSlot].object.get();
  engine::SceneObject* other = _portraits[otherSlot].object.get();
  if (auto* likeness = panel ? panel->get<UIHeroModel>() : nullptr) likeness->setEyeTrackers(other);
  lookAt(hero, other);
  lookAt(other, hero ? hero : panel);
}

void DialogSequencer::lookAt(engine::SceneObject* speaker, engine::SceneObject* target) {
  if (!speaker || !target) return;
  for (auto* hero : speaker->getAllInChildren<UIHeroModel>(true)) hero->setEyeTrackers(target);
  for (auto* eyes : speaker->getAllInChildren<EyeTracker>(true)) {
    eyes->setType(EyeTracker::E_Type::ET_CustomTarget);
    eyes->setCustomTarget(target);
  }
}

void DialogSequencer::start() {
  startNewLine();
  _receiveControl->setEnabled(true);
}

void DialogSequencer::startNewLine() {
  const DialogEntry& line = entry();
  resetTriggers(_currentSpeakerIndex, {doneTypingTrigger});
  if (line.speakerIndex != _currentSpeakerIndex) {
    setTrigger(_currentSpeakerIndex, doneTalkingTrigger);
    slot(_currentSpeakerIndex).dialogTextMesh->setText("");
    _currentSpeakerIndex = line.speakerIndex;
  }
  resetTriggers(_currentSpeakerIndex, {doneTypingTrigger, doneTalkingTrigger});
  setTrigger(_currentSpeakerIndex, talkTrigger);
  rebuildDialogText(DKStringTable::getEntry(E_StringTable::Dialog, line.dialog), false);
  if (DialogVoice* voice = _portraits[_currentSpeakerIndex].voice.get()) {
    voice->begin(slot(_currentSpeakerIndex).dialogTextMesh->breaks());
  }
  wait(_characterAnim, _animDelayTime,
       engine::Delegate<>::to<&DialogSequencer::playCharacterAnim>(this));
  if (!line.eventString.empty()) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogEntryEvent,
                                   DialogEntryEventData{line.eventString});
  }
}

void DialogSequencer::nextButtonPressed() {
  if (_activeSequence && !_isFinishing) skipToNextStep();
}

void DialogSequencer::skipToNextStep() {
  if (_isTyping) return setDoneTyping();
  if (_indexInCurrentSequence + 1 >= _activeSequence->dialogEntries.size()) return finishLastLine();
  ++_indexInCurrentSequence;
  startNewLine();
}

// The events of skipped lines are told all the same.
void DialogSequencer::skipButtonPressed() {
  if (!_activeSequence || _isFinishing) return;
  _isFinishing = true;
  const std::vector<DialogEntry>& lines = _activeSequence->dialogEntries;
  for (std::size_t i = _indexInCurrentSequence + 1; i < lines.size(); ++i) {
    if (lines[i].eventString.empty()) continue;
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogEntryEvent,
                                   DialogEntryEventData{lines[i].eventString});
  }
  finishLastLine();
}

void DialogSequencer::finishLastLine() {
  _isFinishing = true;
  _isTyping = false;
  stop(_characterAnim);
  Profile::singleton()->trackDialogSeen(*_activeSequence);
  if (_speaker2StayOut) {
    resetTriggers(_currentSpeakerIndex, {talkTrigger});
    setTrigger(_currentSpeakerIndex, doneTalkingTrigger);
  } else {
    clearStage();
  }
  _receiveControl->setEnabled(false);
  _skipGO->setActive(false);
  _mouseCanvas->setActive(false);
  wait(_nextStep, _completionDelayTime, engine::Delegate<>::to<&DialogSequencer::complete>(this));
}

void DialogSequencer::clearStage() {
  _speaker2StayOut = false;
  leave(heroSlot);
  leave(otherSlot);
  wait(_reset, exitTime, engine::Delegate<>::to<&DialogSequencer::resetSequencer>(this));
}

void DialogSequencer::complete() {
  _activeSequence = nullptr;
  if (_hasQuit) {
    _entry.close();
    return GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogSequenceComplete);
  }
  _waitingToComplete = true;
  goOn();
}

void DialogSequencer::tellComplete() {
  if (std::exchange(_isActionSetOpen, false)) Control::removeActionSet("Dialog");
  _entry.close();
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_DialogComplete);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DialogSequenceComplete);
}

void DialogSequencer::tellNothingSaid() {
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_DialogComplete);
}

// Also called on the way to the title, which opens its own actions and waits for no dialog. But
// menus that close with a dialog still have to hear of its end.
void DialogSequencer::onDemoRestart() {
  const bool isHeldBack = std::exchange(_waitingToComplete, false);
  _waitingToPushActionSet = _isActionSetOpen = false;
  stop(_earlyOut);
  if (!_activeSequence && !isHeldBack) {
    if (_speaker2StayOut) clearStage();
    return;
  }
  _hasQuit = true;
  _speaker2StayOut = false;
  if (_activeSequence && !_isFinishing) return finishLastLine();
  clearStage();
  wait(_nextStep, _completionDelayTime, engine::Delegate<>::to<&DialogSequencer::complete>(this));
}

// --- Speakers

void DialogSequencer::enter(int index, const DialogEntry& line) {
  DialogPortraitBits& bits = slot(index);
  const int last = static_cast<int>(bits.portraitAnchors.size()) - 1;
  const int chosen = std::clamp(line.size, 0, last);
  for (int i = 1; i <= last; ++i) bits.portraitAnchors[i]->setActive(i == chosen);  // a podium
  engine::SceneObject& place = *bits.portraitAnchors[chosen];
  bits.dialogTextMesh->setText("");
  setTrigger(index, enterTrigger);
  Portrait& portrait = _portraits[index] = makePortrait(line.characterName, place);
  if (portrait.monster) {
    swapIdle(portrait, line);
    portrait.monster->playDialogIdle();
  }
}

// Figures of the theatre have a portrait; a monster comes as it looks on the board.
DialogSequencer::Portrait DialogSequencer::makePortrait(const std::string& character,
                                                        engine::SceneObject& place) const {
  const engine::Content& content = engine::current().content();
  const std::string name = nameOfCharacter(character);
  Portrait portrait;
  if (const auto* figure = content.find<engine::Template>("portraits/" + name)) {
    portrait.object = &engine::current().instantiate(*figure, &place);
    portrait.object->setLayerOfAll(place.layer());
  } else if (const auto* monster = content.find<engine::Template>("monsters/" + name)) {
    portrait.object = &makeSilentCopy(*monster, place);
    portrait.object->setPosition(engine::Vec3(0));
    portrait.monster = portrait.object->getInChildren<PegModel>();
  } else {
    engine::log().warning("Nobody is called " + name);
    return portrait;
  }
  portrait.voice = portrait.object->getInChildren<DialogVoice>();
  if (!portrait.voice) portrait.voice = place.getInParents<DialogVoice>();
  return portrait;
}

void DialogSequencer::playCharacterAnim() {
  const DialogEntry& line = entry();
  const Portrait& portrait = _portraits[line.speakerIndex];
  if (!portrait.object || line.animTrigger.empty()) return;
  if (portrait.monster) {
    swapIdle(portrait, line);
    portrait.monster->playDialogAnimation(line.animTrigger);
  } else if (auto* animator = portrait.object->getInChildren<engine::Animator>()) {
    animator->setTrigger(line.animTrigger);
  }
}

void DialogSequencer::swapIdle(const Portrait& portrait, const DialogEntry& line) const {
  constexpr std::string_view mark = "dialogidle=";
  if (!line.eventString.starts_with(mark)) return;
  portrait.monster->swapDialogIdle(line.eventString.substr(mark.size()));
}

void DialogSequencer::leave(int index) {
  if (!_portraits[index].object) return;
  resetTriggers(index, {talkTrigger, enterTrigger});
  setTrigger(index, exitTrigger);
}

void DialogSequencer::resetSequencer() {
  stop(_reset);
  for (Portrait& portrait : _portraits) {
    if (portrait.object) portrait.object->destroy();
    portrait = {};
  }
  meetEyes();
}

void DialogSequencer::resetAnimatorTriggers() {
  for (const int index : {heroSlot, otherSlot}) {
    resetTriggers(index,
                  {exitTrigger, doneTypingTrigger, doneTalkingTrigger, talkTrigger, enterTrigger});
  }
}

// --- Words

void DialogSequencer::rebuildDialogText(std::string text, bool skipReadingAnimation) {
  text = StringProcessor::process(withButtonsOfSkills(std::move(text)));
  const bool hasCapitals = Language::IsEnglish(Settings::singleton()->currentLanguage());
  if (hasCapitals) text = inCapitals(std::move(text));
  engine::TextRenderer& mesh = *slot(_currentSpeakerIndex).dialogTextMesh;
  mesh.setText(std::move(text));
  _isTyping = !skipReadingAnimation;
  if (skipReadingAnimation) {
    mesh.finishReading();
  } else {
    readFromStart(mesh);
  }
  slot(_currentSpeakerIndex).bubbleFitter->refreshPresentation();
}

void DialogSequencer::setDoneTyping() {
  _isTyping = false;
  slot(_currentSpeakerIndex).dialogTextMesh->finishReading();
  setTrigger(_currentSpeakerIndex, doneTypingTrigger);
}

// A line may name keys.
void DialogSequencer::onActiveDeviceChanged() {
  if (!_activeSequence || _isFinishing || !_receiveControl->isEnabled()) return;
  rebuildDialogText(DKStringTable::getEntry(E_StringTable::Dialog, entry().dialog), true);
  setDoneTyping();
}

void DialogSequencer::followReading() {
  if (!_isTyping) return;
  engine::TextRenderer& mesh = *slot(_currentSpeakerIndex).dialogTextMesh;
  if (OpenMenus::isAny(Menu::News)) return readFromStart(mesh);  // the line waits for the news
  if (DialogVoice* voice = _portraits[_currentSpeakerIndex].voice.get()) {
    voice->follow(mesh.lettersRead());
  }
  if (!mesh.isReading()) setDoneTyping();
}

// --- The player's hands

void DialogSequencer::goOn() {
  const auto isCovered = [] { return OpenMenus::isAny(Menu::Pausing | Menu::News | Menu::Show); };
  if (!isCovered() && std::exchange(_waitingToComplete, false)) tellComplete();
  if (!isCovered()) pushActionSet();  // asked again: listeners may have opened something meanwhile
}

void DialogSequencer::pushActionSet() {
  const bool isWaiting = std::exchange(_waitingToPushActionSet, false);
  if (!isWaiting || !_activeSequence) return;
  _isActionSetOpen = true;
  Control::pushActionSet("Dialog");
}

// --- Little helpers

const DialogEntry& DialogSequencer::entry() const {
  return _activeSequence->dialogEntries[_indexInCurrentSequence];
}

void DialogSequencer::setTrigger(int index, const char* trigger) {
  slot(index).portraitAnimator->setTrigger(trigger);
}

void DialogSequencer::resetTriggers(int index, std::initializer_list<const char*> triggers) {
  for (const char* trigger : triggers) slot(index).portraitAnimator->resetTrigger(trigger);
}

void DialogSequencer::wait(engine::RoutineId& id, float seconds, engine::Delegate<> then) {
  stop(id);
  id = callLater(seconds, then);
}

}  // namespace N_game
