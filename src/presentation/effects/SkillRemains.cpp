#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "engine/objects/Component.h"
#include "engine/objects/SceneObject.h"
#include "heroes/abilities/AbilityEvents.h"

namespace N_game {
namespace {

// What a hero's skill has left on the board. It goes when he uses the next one, so that each can be
// told from the other, and with the round.
class SkillRemains final : public engine::Component {
 public:
  static void describe(engine::Describe<SkillRemains>& type) { type.base<engine::Component>(); }

 protected:
  // By now the event of the use that has left this is over, so only the next one is heard.
  void onStart() override {
    _events.join<&SkillRemains::onAbilityUsed>(E_GameEvent::EGE_AbilityUsed, this);
    _events.join<&SkillRemains::leave>(E_GameEvent::EGE_RoundEnding, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onAbilityUsed(const AbilityUsedData& use) {
    if (use.user && use.user->hero()) leave();
  }
  void leave() { object().destroy(); }

  Subscriptions _events;
};
const engine::Registered<SkillRemains> registered{"SkillRemains"};

}  // namespace
}  // namespace N_game
