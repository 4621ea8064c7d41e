#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "engine/data/Describe.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroEvents.h"

namespace N_game {
namespace {

// Says at the spikes what landing on them costs, for as long as they are up.
class SpikeDamageSign final : public engine::Component {
 public:
  static void describe(engine::Describe<SpikeDamageSign>& type) {
    type.base<engine::Component>()
        .required("sign", &SpikeDamageSign::_sign)
        .required("text", &SpikeDamageSign::_text);
  }

 protected:
  void onEnabled() override {
    using Self = SpikeDamageSign;
    using enum E_GameEvent;
    _events.join<&Self::hide>(EGE_PopulatePegsRequested, this);
    _events.join<&Self::onBroadcastSpikeDamage>(EGE_BroadcastSpikeDamage, this);
    _events.join<&Self::onBoardLoaded>(EGE_FinishedLoadingActiveBoard, this);
    _events.join<&Self::onBoardLoaded>(EGE_LoadSaveGameIntoBoardComplete, this);
    _events.join<&Self::hide>(EGE_FinaleStarted, this);
    _events.join<&Self::hide>(EGE_VictoryStartOutroAnims, this);
    hide();
  }
  void onDisabled() override { _events.leave(); }

  // Moves the sign to the other side when the cushion comes near: the number would seem to be the
  // cushion's, which costs nothing.
  void onFrame(float) override {
    constexpr float room = 24;  // units between sign and cushion
    const engine::SceneObject* cushion = ObjectMan::getCushion();
    engine::Vec3 place = _text->object().position();
    if (!cushion || std::abs(cushion->worldPosition().x - place.x) >= room) return;
    place.x = -place.x;
    _text->object().setPosition(place);
  }

 private:
  void hide() { _sign->setActive(false); }

  void onBroadcastSpikeDamage(const BroadcastSpikeDamageData& damage) {
    _text->setText("-" + std::to_string(damage.amount) + "<q=health>");
    _sign->setActive(damage.amount > 0);
  }

  void onBoardLoaded() {
    if (ObjectMan::hasDefeatedRequiredEnemies()) hide();
  }

  engine::Ref<engine::SceneObject> _sign;  // all of it
  engine::Ref<engine::TextRenderer> _text;
  Subscriptions _events;
};
const engine::Registered<SpikeDamageSign> registered{"SpikeDamageSign"};

}  // namespace
}  // namespace N_game
