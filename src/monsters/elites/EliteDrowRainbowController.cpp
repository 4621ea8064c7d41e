#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffEvents.h"

namespace N_game {
namespace {

using N_extensions::ListEx;

// Saved with the elite: if it was vulnerable, it hides again when the board is loaded.
const ContextKey vulnerableKey = "IS_BARE";

// An elite that hides behind its mirages. Each that is struck snaps the line between them; when as
// many were struck as there are, the elite is vulnerable for this round and the next.
class EliteDrowRainbowController final : public engine::Component {
 public:
  static void describe(engine::Describe<EliteDrowRainbowController>& type) {
    using Self = EliteDrowRainbowController;
    type.base<engine::Component>()
        .required("elitePegDef", &Self::_elitePegDef)
        .required("miragePegDefs", &Self::_miragePegDefs)
        .required("connectorVisuals", &Self::_connectorVisuals)
        .required("enterVulnerableActions", &Self::_enterVulnerableActions)
        .required("returnToRainbowActions_Elite", &Self::_returnToRainbowActions_Elite)
        .required("returnToRainbowActions_Mirages", &Self::_returnToRainbowActions_Mirages)
        .required("mirageHitBuff", &Self::_mirageHitBuff)
        .check<&Self::check>();
  }

 protected:
  void onCreated() override {
    _strikes.join<&EliteDrowRainbowController::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
    _strikes.join<&EliteDrowRainbowController::onBuffApplied>(E_GameEvent::EGE_BuffApplied, this);
  }
  void onEnabled() override {
    using Event = E_GameEvent;
    using Self = EliteDrowRainbowController;
    _mirageActors.clear();
    _events.join<&Self::onPegCreated>(Event::EGE_PegCreated, this);
    _events.join<&Self::onRoundIntroBeginning>(Event::EGE_RoundIntroBeginning, this);
    _events.join<&Self::onLoadComplete>(Event::EGE_LoadSaveGameIntoBoardComplete, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  using Actions = std::vector<const Action*>;

  void check(const engine::Value& where) const {
    if (_miragePegDefs.empty() || _miragePegDefs.size() != _connectorVisuals.size()) {
      where.fail("there must be one of connectorVisuals for each of miragePegDefs");
    }
  }

  void onPegCreated(const PegCreatedData& creation) {
    const PegState* peg = ObjectMan::getPeg(creation.pegIndex);
    if (!peg) return;
    if (peg->definition() == _elitePegDef) _eliteActor = peg->boardActor();
    if (ListEx::Contains(_miragePegDefs, peg->definition())) {
      _mirageActors.emplace_back(peg->boardActor());
    }
  }

  void onBuffApplied(const BuffAppliedData& buff) {
    if (buff.definition != _mirageHitBuff || !buff.source ||
        buff.target != ObjectMan::getHeroActor() || !ListEx::Contains(_mirageActors, buff.source)) {
      return;
    }
    const auto mirage =
        std::find(_miragePegDefs.begin(), _miragePegDefs.end(), buff.source->peg()->definition());
    _connectorVisuals[mirage - _miragePegDefs.begin()]->setActive(false);
    if (++_miragesHit < static_cast<int>(_miragePegDefs.size()) || !_eliteActor) return;
    play(_enterVulnerableActions, *_eliteActor);
    _vulnerableRoundsActive = true;
    _eliteActor->setBoolContextEntry(vulnerableKey, true);
  }

  void onRoundIntroBeginning() {
    if (!_eliteActor || !_vulnerableRoundsActive || ++_vulnerableRoundsActiveCount < 2) return;
    returnToRainbow();
  }

  // The save knows that it was vulnerable, but not for how much longer: that ends here.
  void onLoadComplete() {
    if (!_eliteActor) return showConnectors(false);
    if (_eliteActor->findContextEntry(vulnerableKey)) returnToRainbow();
  }

  void returnToRainbow() {
    _vulnerableRoundsActive = false;
    _vulnerableRoundsActiveCount = 0;
    _miragesHit = 0;
    _eliteActor->removeContextEntry(vulnerableKey);
    play(_returnToRainbowActions_Elite, *_eliteActor);
    for (const auto& mirage : _mirageActors) {
      if (mirage) play(_returnToRainbowActions_Mirages, *mirage);
    }
    showConnectors(true);
  }

  void showConnectors(bool areShown) {
    for (const auto& connector : _connectorVisuals) connector->setActive(areShown);
  }

  static void play(const Actions& actions, BoardActor& self) {
    BoardEventContext context;
    context.set(ContextNamespace::KEY_SELF, engine::Ref<BoardActor>(&self));
    context.set(ContextNamespace::KEY_LEVEL, self.level());
    for (const Action* action : actions) action->trigger(context);
  }

  void onPegDefeated(const PegDefeatedData& defeat) {
    const PegState* elite = _eliteActor ? _eliteActor->peg() : nullptr;
    if (!elite || elite->getUIDefinitionID() != defeat.definitionId) return;
    showConnectors(false);
    setEnabled(false);
  }

  // Authored
  const PegDefinition* _elitePegDef = nullptr;
  std::vector<const PegDefinition*> _miragePegDefs;
  std::vector<engine::Ref<engine::SceneObject>> _connectorVisuals;  // one for each mirage
  Actions _enterVulnerableActions;
  Actions _returnToRainbowActions_Elite, _returnToRainbowActions_Mirages;
  const BuffDefinition* _mirageHitBuff = nullptr;  // that a struck mirage leaves on the hero

  // Running
  engine::Ref<BoardActor> _eliteActor;
  std::vector<engine::Ref<BoardActor>> _mirageActors;
  int _miragesHit = 0;
  bool _vulnerableRoundsActive = false;
  int _vulnerableRoundsActiveCount = 0;
  Subscriptions _events;
  Subscriptions _strikes;  // heard also while it is disabled
};

const engine::Registered<EliteDrowRainbowController> registered{"EliteDrowRainbowController"};

}  // namespace
}  // namespace N_game
