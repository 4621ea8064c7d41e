#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "run/map/MapState.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

// A weekly challenge's rule is seen on each of its boards: the first one begins with its poster, a
// note hangs beside all of them, and what the rule brings along stands there.
class WeeklyRuleOnBoard final : public engine::Component {
 public:
  static void describe(engine::Describe<WeeklyRuleOnBoard>& type) {
    type.base<engine::Component>()
        .required("firstBill", &WeeklyRuleOnBoard::_firstBill)
        .required("note", &WeeklyRuleOnBoard::_note);
  }

 protected:
  void onCreated() override {
    const Profile& profile = *Profile::singleton();
    const RunDetails* run = profile.activeRunDetails();
    if (!run || run->type() != E_RunType::WeeklyChallenge) return;
    const bool isFirst = profile.mapState()->roomIndex() <= 1;
    engine::current().instantiate(isFirst ? *_firstBill : *_note);
    if (const engine::Template* props = run->parameters().onBoard) {
      engine::current().instantiate(*props);
    }
  }

 private:
  const engine::Template* _firstBill = nullptr;
  const engine::Template* _note = nullptr;
};
const engine::Registered<WeeklyRuleOnBoard> registered{"WeeklyRuleOnBoard"};

}  // namespace
}  // namespace N_game
