#include <cmath>

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/floor/CushionController.h"
#include "engine/data/Describe.h"
#include "engine/objects/Engine.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroEvents.h"

namespace N_game {
namespace {

// Says at the spikes what landing on them costs, for as long as they are up.
class SpikeDamageSign final : public engine::Component {
 public:
  static void describe(engine::Describe<SpikeDamageSign>& type) {
    type.base<engine::Component>().required("text", &SpikeDamageSign::_text);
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

  void onFrame(float) override {
    const std::string cost = "-" + std::to_string(_damage + costOfFinds()) + "<q=health>";
    if (_text->text() != cost) _text->setText(cost);
    keepOffCushion();
  }

 private:
  // The cushion costs nothing: beside it, the sign would seem to speak of it.
  void keepOffCushion() {
    constexpr float room = 24;
    engine::Vec3 place = _text->object().position();
    for (const CushionController* cushion : engine::current().findAll<CushionController>()) {
      const float distance = cushion->object().worldPosition().x - place.x;
      if (std::abs(distance) < room) place.x = -place.x;
    }
    _text->object().setPosition(place);
  }

  // What the hero carries may make a landing dearer.
  static int costOfFinds() {
    const BoardActor* hero = ObjectMan::getHeroActor();
    const ContextEntry* more = hero ? hero->findContextEntry("SPIKESCOSTMORE") : nullptr;
    return more ? more->getIntValue() : 0;
  }

  void hide() { _text->object().setActive(false); }

  void onBroadcastSpikeDamage(const BroadcastSpikeDamageData& damage) {
    _damage = damage.amount;
    _text->object().setActive(damage.amount > 0);
  }

  void onBoardLoaded() {
    if (ObjectMan::hasDefeatedRequiredEnemies()) hide();
  }

  engine::Ref<engine::TextRenderer> _text;
  int _damage = 0;
  Subscriptions _events;
};
const engine::Registered<SpikeDamageSign> registeredSign{"SpikeDamageSign"};

}  // namespace
}  // namespace N_game
