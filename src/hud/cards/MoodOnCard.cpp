#include "board/ObjectMan.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "engine/animation/Animator.h"
#include "hud/cards/StaysOnPanel.h"
#include "hud/cards/UIEnemyModel.h"

namespace N_game {
namespace {

// For monsters whose rule is written in their face, and for bosses that change: their likeness on
// the card makes the same one. While several of a kind disagree, it keeps the last that they
// shared.
class MoodOnCard final : public engine::Component, public StaysOnPanel {
 public:
  static void describe(engine::Describe<MoodOnCard>& type) {
    type.base<engine::Component>().required("animator", &MoodOnCard::_animator);
  }

 protected:
  void onFrame(float) override {
    const auto* card = object().getInParents<UIEnemyModel>();
    if (!card) return;  // the monster itself
    const std::string mood = sharedMood(card->enemyPegDefinitionId());
    if (!mood.empty() && !_animator->isIn(mood)) _animator->play(mood);
  }

 private:
  static std::string sharedMood(const std::string& kind) {
    std::string shared;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (peg->getUIDefinitionID() != kind || peg->health() <= 0 || !peg->model()) continue;
      const auto* face = peg->model()->object().getInChildren<MoodOnCard>();
      if (!face) continue;
      const std::string& mood = face->_animator->state();
      if (!shared.empty() && shared != mood) return "";
      shared = mood;
    }
    return shared;
  }

  engine::Ref<engine::Animator> _animator;
};
const engine::Registered<MoodOnCard> registered{"MoodOnCard"};

}  // namespace
}  // namespace N_game
