#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/data/Describe.h"
#include "engine/objects/SceneObject.h"
#include "run/definitions/GameParams.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Keeps lessons that may come at any time out of an elite's fight; they wait for the next board.
class QuietEliteFights final : public engine::Component {
 public:
  static void describe(engine::Describe<QuietEliteFights>& type) {
    type.base<engine::Component>().required("lessons", &QuietEliteFights::_lessons);
  }

 protected:
  void onEnabled() override {
    _events.join<&QuietEliteFights::onBoardFilled>(E_GameEvent::EGE_PopulatePegsRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onBoardFilled() {
    const NodeDefinition* room = GameParams::getNodeDefinition(Profile::singleton()->lastNodeId());
    _lessons->setActive(!room || room->eliteIntroDialogID.empty());
  }

  engine::Ref<engine::SceneObject> _lessons;
  Subscriptions _events;
};
const engine::Registered<QuietEliteFights> registeredQuiet{"QuietEliteFights"};

}  // namespace
}  // namespace N_game
