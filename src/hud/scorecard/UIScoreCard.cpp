#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/events/StageEvents.h"
#include "engine/objects/SceneObject.h"

namespace N_game {
namespace {

// Tells how a board has ended.
class UIScoreCard final : public engine::Component {
 public:
  static void describe(engine::Describe<UIScoreCard>& type) {
    type.base<engine::Component>()
        .required("victoryBanner", &UIScoreCard::_victoryBanner)
        .required("defeatBanner", &UIScoreCard::_defeatBanner);
  }

 protected:
  void onEnabled() override {
    _events.join<&UIScoreCard::onSessionCompleted>(E_GameEvent::EGE_SessionCompleted, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onSessionCompleted(const SessionCompletedData& session) {
    _victoryBanner->setActive(session.isVictory);
    _defeatBanner->setActive(!session.isVictory);
  }

  engine::Ref<engine::SceneObject> _victoryBanner, _defeatBanner;
  Subscriptions _events;
};
const engine::Registered<UIScoreCard> registered{"UIScoreCard"};

// Only who has won goes on from the score card.
class UISetLevelEndButtonStates final : public engine::Component {
 public:
  static void describe(engine::Describe<UISetLevelEndButtonStates>& type) {
    type.base<engine::Component>().required("nextButton", &UISetLevelEndButtonStates::_nextButton);
  }

 protected:
  void onStart() override {
    _events.join<&UISetLevelEndButtonStates::onSessionCompleted>(E_GameEvent::EGE_SessionCompleted,
                                                                 this);
  }

 private:
  void onSessionCompleted(const SessionCompletedData& session) {
    _nextButton->setActive(session.isVictory);
  }

  engine::Ref<engine::SceneObject> _nextButton;
  Subscriptions _events;
};
const engine::Registered<UISetLevelEndButtonStates> registered{"UISetLevelEndButtonStates"};

}  // namespace
}  // namespace N_game
