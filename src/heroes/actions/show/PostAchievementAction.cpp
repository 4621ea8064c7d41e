#include "heroes/actions/Action.h"
#include "services/achievements/GameAchievements.h"

namespace N_game {
namespace {

// Tells that a rare thing has happened on the board.
class PostAchievementAction final : public Action {
 public:
  static void describe(engine::Describe<PostAchievementAction>& type) {
    type.base<Action>().required("actionAchievement", &PostAchievementAction::_actionAchievement);
  }

  void trigger(BoardEventContext&) const override {
    GameAchievements::onActionPerformed(_actionAchievement);
  }

 private:
  GameAchievements::E_ActionAchievement _actionAchievement{};
};
const engine::Registered<PostAchievementAction> registered{"PostAchievementAction"};

}  // namespace
}  // namespace N_game
