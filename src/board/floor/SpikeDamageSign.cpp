#include <cmath>

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/floor/CushionController.h"
#include "engine/data/Describe.h"
#include "engine/draw/Picture.h"
#include "engine/objects/Engine.h"
#include "engine/text/TextRenderer.h"
#include "heroes/Damage.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/items/ItemInstance.h"
#include "hud/board/HasCaption.h"
#include "hud/frame/CardText.h"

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
    tellCost();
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

  // What the hero carries may make a landing dearer: then it is named beside the price.
  void tellCost() {
    const BoardActor* hero = ObjectMan::getHeroActor();
    const float own = hero ? Damage::ownDodge(*hero) : 0;
    float cost = std::max(static_cast<float>(_damage) - own, 0.0f);
    std::string signs, reasons;
    for (const ItemInstance* find : findsOfHero()) {
      const ItemDefinition& kind = *find->definition();
      const auto more = std::ranges::find(kind.intContextEntries, "SPIKESCOSTMORE",
                                          [](const auto& entry) { return entry.id.text(); });
      if (more == kind.intContextEntries.end()) continue;
      const auto itsShare = static_cast<float>(more->value);
      cost += Damage::afterProtection(*hero, itsShare, E_DamageType::Physical);
      const std::string sign = "<q=" + kind.picture->name() + ">";
      signs += " " + sign;
      reasons += (reasons.empty() ? "" : "\n") + sign + " " +
                 captionOf(kind.playerFacingName(), find->getDescription());
    }
    const std::string text = "-" + std::to_string(std::lround(cost)) + "<q=health>" + signs;
    if (_text->text() != text) _text->setText(text);
    if (_caption) _caption->setMore(reasons);
  }

  static std::vector<const ItemInstance*> findsOfHero() {
    const HeroState* hero = ObjectMan::getHeroState();
    std::vector<const ItemInstance*> finds;
    if (!hero) return finds;
    for (const auto* trinkets : {&hero->getTrinkets(), &hero->getWoeTrinkets()}) {
      for (const HeroState::Item& trinket : *trinkets) finds.push_back(trinket.get());
    }
    return finds;
  }

  // Chests and doors stand where the spikes were: nobody needs them explained there.
  void explain(bool isExplained) {
    if (!_caption) _caption = object().get<HasCaption>();
    if (_caption) _caption->setEnabled(isExplained);
  }

  void hide() {
    _text->object().setActive(false);
    explain(false);
  }

  void onBroadcastSpikeDamage(const BroadcastSpikeDamageData& damage) {
    _damage = damage.amount;
    _text->object().setActive(damage.amount > 0);
    explain(true);
  }

  void onBoardLoaded() {
    if (ObjectMan::hasDefeatedRequiredEnemies()) hide();
  }

  engine::Ref<engine::TextRenderer> _text;
  engine::Ref<HasCaption> _caption;
  int _damage = 0;
  Subscriptions _events;
};
const engine::Registered<SpikeDamageSign> registeredSign{"SpikeDamageSign"};

}  // namespace
}  // namespace N_game
