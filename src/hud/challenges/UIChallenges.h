#pragma once

#include "app/events/Subscriptions.h"
#include "hud/challenges/UIChallengeElement.h"
#include "hud/frame/UIAnimatedPanel.h"

namespace N_game {
class Challenge;

// The run's challenges, a line each, with what was reached. One that has ended stays for a moment,
// so that its tick or cross is seen.
class UIChallenges final : public engine::Component {
 public:
  static void describe(engine::Describe<UIChallenges>&);

  void setChallengeText(bool newChallengeDisplaying);  // the newest is then read letter by letter
  // Whether that line can be read; if not yet, the rest of it appears now.
  bool tryDoneReading(int index);
  void presentChallengeComplete(int index, bool succeeded);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override;

 private:
  void check(const engine::Value& where) const;
  void onChallengeTracked() { setChallengeText(true); }
  void onChallengesDeserialized() { setChallengeText(false); }
  void showCounts();
  void awardXp(int) {}  // clips may call it, but the presentation gives the experience
  void startChallengeRecognition() { start(recognize()); }
  engine::Routine recognize() const { co_await engine::seconds(_initialDelay); }
  bool hasLine(int index) const { return index >= 0 && index < static_cast<int>(_elements.size()); }

  // Authored
  std::vector<engine::Ref<UIChallengeElement>> _elements;
  engine::Ref<UIAnimatedPanel> _wall;  // the list is there while this is
  float _outcomeTime = 0;              // seconds for which the line of an ended one stays
  float _initialDelay = 0.5f;          // seconds before a new one is recognized

  // Running
  std::vector<const Challenge*> _shown;
  float _untilChanged = 0;  // seconds
  Subscriptions _events;
};

}  // namespace N_game
