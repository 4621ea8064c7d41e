#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegState.h"
#include "board/pegs/PopulatePegs.h"
#include "engine/animation/Animator.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffEvents.h"
#include "monsters/bosses/EyeEntries.h"
#include "presentation/scenery/FollowTransformHelper.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Sits on one stalk of a boss and claims an eye for it: the eye goes where the stalk's tip goes,
// and the stalk shows how the eye fares.
class CycloptopusStalkEyeMatchmaker final : public engine::Component {
 public:
  static void describe(engine::Describe<CycloptopusStalkEyeMatchmaker>& type) {
    using Self = CycloptopusStalkEyeMatchmaker;
    type.base<engine::Component>()
        .required("targetPegTypes", &Self::_targetPegTypes)
        .required("eyeAnchor", &Self::_eyeAnchor)
        .field("specialVulnerableBuff", &Self::_specialVulnerableBuff)
        .field("setEyeAnimsIfClosedOnLoadAction", &Self::_setEyeAnimsIfClosedOnLoadAction);
  }

 protected:
  void onEnabled() override {
    using Event = E_GameEvent;
    using Self = CycloptopusStalkEyeMatchmaker;
    _events.join<&Self::onPopulatePegsCompleted>(Event::EGE_PopulatePegsCompleted, this);
    _events.join<&Self::onFinishedLoadingBoard>(Event::EGE_FinishedLoadingActiveBoard, this);
    _events.join<&Self::onActorHealthModified>(Event::EGE_ActorHealthModified, this);
    _events.join<&Self::onBuffRemoved>(Event::EGE_BuffRemoved, this);
    _events.join<&Self::onModelFreezeStateChanged>(Event::EGE_ModelFreezeStateChanged, this);
    _events.join<&Self::onLoadSaveGameComplete>(Event::EGE_LoadSaveGameIntoBoardComplete, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  static constexpr std::size_t mostOptions = 8;

  const std::string& getStalkName() const { return object().parent()->name(); }

  bool isEye(const PegState& peg) const {
    return N_extensions::ListEx::Contains(_targetPegTypes, peg.definition());
  }

  // --- Which eye. The stalks are asked one after another, so each finds what the others left.

  void onPopulatePegsCompleted(const PopulatePegsCompletedData& population) {
    if (population.wasPopulatedFromSaveData || std::exchange(_hasChosen, true)) return;
    std::vector<BoardActor*> options;
    for (const PegState* peg : ObjectMan::getPegs()) {
      const bool isFree =
          isEye(*peg) && !peg->boardActor()->findContextEntry(EyeEntries::CLAIMED_EYE);
      if (isFree && options.size() < mostOptions) options.push_back(peg->boardActor());
    }
    if (options.empty()) return;
    const auto random = Profile::singleton()->getRoomDerivedRandom();
    pairWithEye(*options[random->Range(0, static_cast<int>(options.size()))]);
  }

  void onFinishedLoadingBoard() {
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!isEye(*peg)) continue;
      const ContextEntry* claim = peg->boardActor()->findContextEntry(EyeEntries::CLAIMED_EYE);
      if (claim && claim->getStringValue() == getStalkName()) {
        return pairWithEye(*peg->boardActor());
      }
    }
  }

  void pairWithEye(BoardActor& eye) {
    _ownedEye = &eye;
    _ownedStalkAnimator = object().parent()->get<engine::Animator>();
    _cycloptopus = object().getInParents<BoardActor>();
    eye.setStringContextEntry(EyeEntries::CLAIMED_EYE, getStalkName());
    eye.object().add<FollowTransformHelper>().setTarget(_eyeAnchor.get());
  }

  // --- How the stalk holds itself

  void onActorHealthModified(const ActorHealthModifiedData& change) {
    if (!_ownedEye || !change.target) return;
    const bool isEyeHurt = change.target == _ownedEye && change.delta < 0;
    const bool isBodyDone = change.target == _cycloptopus && change.finalHealthPercent == 0;
    if (isEyeHurt || isBodyDone) setDamaged(true);
  }

  void onBuffRemoved(const BuffRemovedData& removal) {
    if (!_ownedEye || !_specialVulnerableBuff || removal.definition != _specialVulnerableBuff) {
      return;
    }
    if (removal.target && removal.target == _cycloptopus) setDamaged(false);
  }

  void onModelFreezeStateChanged(const ModelFreezeStateChangedData& change) {
    if (!_ownedEye || change.modelActor != _ownedEye || !_ownedStalkAnimator) return;
    _ownedStalkAnimator->setEnabled(!change.isFrozen);
  }

  void onLoadSaveGameComplete() {
    if (!_ownedEye || !EyeEntries::staysShut(*_ownedEye)) return;
    if (_setEyeAnimsIfClosedOnLoadAction) {
      BoardEventContext context;
      context.set(ContextNamespace::KEY_SELF, _ownedEye);
      _setEyeAnimsIfClosedOnLoadAction->trigger(context);
    }
    setDamaged(true);
    if (_ownedStalkAnimator) _ownedStalkAnimator->setTrigger("Curl");
  }

  void setDamaged(bool isDamaged) {
    if (_ownedStalkAnimator) _ownedStalkAnimator->setBool("IsDamaged", isDamaged);
  }

  // Authored
  std::vector<const PegDefinition*> _targetPegTypes;
  engine::Ref<engine::SceneObject> _eyeAnchor;
  const BuffDefinition* _specialVulnerableBuff = nullptr;
  const Action* _setEyeAnimsIfClosedOnLoadAction = nullptr;

  // Running
  bool _hasChosen = false;
  engine::Ref<BoardActor> _ownedEye;
  engine::Ref<engine::Animator> _ownedStalkAnimator;
  engine::Ref<BoardActor> _cycloptopus;
  Subscriptions _events;
};
const engine::Registered<CycloptopusStalkEyeMatchmaker> registered{"CycloptopusStalkEyeMatchmaker"};

}  // namespace
}  // namespace N_game
