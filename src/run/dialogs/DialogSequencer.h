#pragma once

#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "engine/animation/Animator.h"
#include "engine/text/TextRenderer.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/dialogs/UIDialogBubbleFitter.h"

namespace N_game {

class DialogVoice;
class PegModel;
class ReceiveControl;
struct DialogSequenceStartRequestedData;

// One side of the stage: where a speaker stands, and what it says.
struct DialogPortraitBits {
  static void describe(engine::Describe<DialogPortraitBits>&);

  std::vector<engine::Ref<engine::SceneObject>> portraitAnchors;  // by an entry's size
  engine::Ref<engine::TextRenderer> dialogTextMesh;
  engine::Ref<UIDialogBubbleFitter> bubbleFitter;
  engine::Ref<engine::Animator> portraitAnimator;
};

// Plays a dialog: two figures come on stage and say their lines, letter by letter, at the pace of
// the player. One plays at a time. Whoever wants one fires EGE_DialogSequenceStartRequested and
// hears EAE_DialogComplete, also when there was nothing to say. An open menu or a presentation
// holds back its input and its end.
class DialogSequencer final : public engine::Component {
 public:
  static void describe(engine::Describe<DialogSequencer>&);
  static DialogSequencer* singleton() { return _singleton.get(); }

  bool isPlaying() const { return _activeSequence; }
  void nextButtonPressed();  // shows the whole line, then the next one
  void skipButtonPressed();  // the rest of the dialog
  // A speaker who was to stay for another dialog leaves.
  void clearStage();

 protected:
  void onCreated() override;
  void onFrame(float) override;
  void onDestroyed() override;

 private:
  void check(const engine::Value& where) const;

  struct Portrait {
    engine::Ref<engine::SceneObject> object;
    engine::Ref<PegModel> monster;  // where it is one
    engine::Ref<DialogVoice> voice;
  };
  static constexpr int heroSlot = 0;
  static constexpr int otherSlot = 1;

  // The course of a dialog
  void onRequested(const DialogSequenceStartRequestedData& request);
  void buildStage();
  void meetEyes();
  static void lookAt(engine::SceneObject* speaker, engine::SceneObject* target);
  void start();  // the first line
  void startNewLine();
  void skipToNextStep();
  void finishLastLine();
  void complete();
  void tellComplete();
  void tellNothingSaid();
  void onDemoRestart();

  // Speakers
  void enter(int slot, const DialogEntry& entry);
  Portrait makePortrait(const std::string& character, engine::SceneObject& place) const;
  void playCharacterAnim();
  void swapIdle(const Portrait& portrait, const DialogEntry& entry) const;
  void leave(int slot);
  void resetSequencer();
  void resetAnimatorTriggers();

  // Words
  void rebuildDialogText(std::string text, bool skipReadingAnimation);
  void setDoneTyping();
  void onActiveDeviceChanged();
  void followReading();

  void goOn();           // unless something else is open
  void pushActionSet();  // if a dialog still waits for it

  const DialogEntry& entry() const;
  DialogPortraitBits& slot(int index) { return _portraitInfos[index]; }
  void setTrigger(int slot, const char* trigger);
  void resetTriggers(int slot, std::initializer_list<const char*> triggers);
  void wait(engine::RoutineId& id, float seconds, engine::Delegate<> then);

  // Authored
  std::vector<DialogPortraitBits> _portraitInfos;  // the hero's, then the other
  engine::Ref<ReceiveControl> _receiveControl;     // calls next and skip while lines wait for them
  engine::Ref<engine::SceneObject> _skipGO;
  engine::Ref<engine::SceneObject> _mouseCanvas;  // takes the pointer from what lies below
  float _firstLineDelayTime = 0.4f;               // seconds, as all of these
  float _animDelayTime = 0.1f;
  float _completionDelayTime = 0.3f;
  float _earlyOutDelayTime = 0.2f;

  // Running
  const DialogSequenceData* _activeSequence = nullptr;
  std::size_t _indexInCurrentSequence = 0;
  int _currentSpeakerIndex = heroSlot;
  std::array<Portrait, 2> _portraits;
  bool _isTyping = false;
  bool _isFinishing = false;  // from the last line to the end
  bool _speaker2StayOut = false;
  bool _hasQuit = false;  // to the title, in the midst of it
  bool _waitingToPushActionSet = false;
  bool _isActionSetOpen = false;
  bool _waitingToComplete = false;
  engine::RoutineId _earlyOut;
  engine::RoutineId _nextStep;
  engine::RoutineId _characterAnim;
  engine::RoutineId _reset;
  OpenMenus::Entry _entry;
  Subscriptions _events;
  static inline engine::Ref<DialogSequencer> _singleton;
};

}  // namespace N_game
