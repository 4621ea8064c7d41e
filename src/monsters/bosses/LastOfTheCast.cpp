#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"

namespace N_game {
namespace {

// On a board with several bosses the last of them falls as one boss does alone.
class LastOfTheCast final : public engine::Component {
 public:
  static void describe(engine::Describe<LastOfTheCast>& type) {
    type.base<engine::Component>()
        .required("monster", &LastOfTheCast::_monster)
        .required("fall", &LastOfTheCast::_fall);
  }

 protected:
  void onEnabled() override {
    _events.join<&LastOfTheCast::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onPegDefeated(const PegDefeatedData& defeat) {
    const PegState* beaten = ObjectMan::getPeg(defeat.pegIndex);
    if (!beaten || beaten->definition() != _monster) return;
    if (!ObjectMan::hasDefeatedRequiredEnemies()) return;
    engine::current().instantiate(*_fall, &beaten->object());
  }

  const PegDefinition* _monster = nullptr;
  const engine::Template* _fall = nullptr;  // hung onto it, with a `FallsWhenBeaten` of its own
  Subscriptions _events;
};
const engine::Registered<LastOfTheCast> registered{"LastOfTheCast"};

}  // namespace
}  // namespace N_game
