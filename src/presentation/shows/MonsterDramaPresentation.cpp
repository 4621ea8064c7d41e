#include "app/StateMachine.h"
#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "engine/data/Curve.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "physics/world/SimulationTime.h"
#include "presentation/camera/CameraController.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

constexpr const char* modifier = "monsterdrama";
constexpr float farAway = std::numeric_limits<float>::max();

// Makes the most of the hero's run at the last monster: nearer and slower the closer it comes, and
// back when it turns away.
class MonsterDramaPresentation final : public engine::Component {
 public:
  static void describe(engine::Describe<MonsterDramaPresentation>& type) {
    using Self = MonsterDramaPresentation;
    type.base<engine::Component>()
        .required("approachDistance", &Self::_approachDistance)
        .required("retreatDistance", &Self::_retreatDistance)
        .required("zoomIn", &Self::_zoomIn)
        .required("zoomOut", &Self::_zoomOut)
        .required("simTimeIn", &Self::_simTimeIn)
        .required("simTimeOut", &Self::_simTimeOut);
  }

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onFrame(float) override;
  void onDisabled() override {
    _events.leave();
    removeModifiers();
  }

 private:
  struct MonsterPegInfo {
    int pegIndex = -1;
    float radius = 0;
    float distanceToEnemy = farAway;  // below 0 they overlap
    float previousDistanceToEnemy = farAway;
  };

  struct SMEvent final : N_application::StateMachineEvent {
    explicit SMEvent(E_GameEvent event) : _type(event) {}
    int type() const override { return static_cast<int>(_type); }
    std::string friendlyName() const override { return engine::enumName(_type); }
    E_GameEvent _type;
  };

  struct DramaState : N_application::State {
    explicit DramaState(MonsterDramaPresentation& owner) : _owner(owner) {}
    static bool is(const N_application::StateMachineEvent& event, E_GameEvent type) {
      return event.type() == static_cast<int>(type);
    }
    MonsterDramaPresentation& _owner;
  };

  struct StateRoot final : DramaState {
    using DramaState::DramaState;
    bool onEvent(const N_application::StateMachineEvent& event, const EventArgs&) override {
      if (!is(event, E_GameEvent::EGE_PegDefeated)) return false;
      if (!_owner.isAnybodyLeft()) stateMachine().goToState<StateWaitingForHeroLanding>();
      return true;
    }
  };

  struct StateWaitingOnFinalAttackOpportunity final : DramaState {
    using DramaState::DramaState;
    bool onEvent(const N_application::StateMachineEvent& event, const EventArgs&) override {
      if (!is(event, E_GameEvent::EGE_ActorHealthModified) &&
          !is(event, E_GameEvent::EGE_RoundBeginning)) {
        return false;
      }
      if (!_owner.chooseFinalMonster()) return true;
      if (_owner.gap() < _owner._approachDistance) {
        stateMachine().goToState<StateMovingAwayFromFinalEnemy>();
      } else {
        stateMachine().goToState<StateFinalAttackOpportunity>();
      }
      return true;
    }
  };

  struct StateMovingAwayFromFinalEnemy final : DramaState {
    using DramaState::DramaState;
    void update() override {
      if (_owner.isApproaching()) stateMachine().goToState<StateFinalAttackOpportunity>();
    }
  };

  struct StateFinalAttackOpportunity final : DramaState {
    using DramaState::DramaState;
    void update() override {
      if (_owner.gap() > _owner._approachDistance || _owner._waitingForNewRound) return;
      stateMachine().goToState<StateFinalApproach>();
    }
  };

  struct StateFinalApproach final : DramaState {
    using DramaState::DramaState;
    void onEnter(const EventArgs&) override {
      if (AudioMan* audio = AudioMan::singleton()) audio->startAnticipation(true);
    }
    void update() override {
      if (!_owner.isApproaching()) return stateMachine().goToState<StateFailRetreat>();
      const float progress = 1 - _owner.partOf(_owner._approachDistance);
      _owner.stage(_owner._zoomIn.at(progress), _owner._simTimeIn.at(progress));
    }
    bool onEvent(const N_application::StateMachineEvent& event, const EventArgs&) override {
      if (!is(event, E_GameEvent::EGE_PegDefeated)) return false;
      stateMachine().goToState<StateFinaleRetreat>();
      return true;
    }
  };

  struct StateFailRetreat final : DramaState {
    using DramaState::DramaState;
    void update() override {
      if (_owner.gap() > _owner._retreatDistance || _owner.isApproaching()) {
        return stateMachine().goToState<StateFinalAttackOpportunity>();
      }
      const float progress = _owner.partOf(_owner._retreatDistance);
      _owner.stage(_owner._zoomOut.at(progress), _owner._simTimeOut.at(progress));
    }
    void onExit() override { _owner.end(); }
  };

  struct StateFinaleRetreat final : DramaState {
    using DramaState::DramaState;
    void onEnter(const EventArgs&) override { _owner.end(); }
    void update() override {
      if (_owner.gap() > _owner._retreatDistance) {
        stateMachine().goToState<StateWaitingForHeroLanding>();
      }
    }
    void onExit() override { removeModifiers(); }
  };

  struct StateWaitingForHeroLanding final : DramaState {
    using DramaState::DramaState;
    bool onEvent(const N_application::StateMachineEvent& event, const EventArgs&) override {
      if (!is(event, E_GameEvent::EGE_HeroReachedFinalePlatform)) return false;
      stateMachine().goToState<StateRoot>();  // for the rest of the board
      return true;
    }
  };

  void onHeroCreated(const HeroCreatedData& created) {
    _hero = created.heroGameObject;
    _heroRadius = created.radius;
  }
  void onRoundBeginning() {
    _waitingForNewRound = false;
    tell(E_GameEvent::EGE_RoundBeginning);
  }
  void onActorHealthModified() { tell(E_GameEvent::EGE_ActorHealthModified); }
  void onHeroReachedFinalePlatform() { tell(E_GameEvent::EGE_HeroReachedFinalePlatform); }
  void onHeroLanded() { _waitingForNewRound = true; }
  void onPegDefeated(const PegDefeatedData& defeat) {
    const bool isKnown =
        std::ranges::count(_monsterPegs, defeat.pegIndex, &MonsterPegInfo::pegIndex);
    if (isKnown) tell(E_GameEvent::EGE_PegDefeated);
  }
  void onPegCreated(const PegCreatedData& created) {
    if (!created.isDefeatRequiredToExit) return;
    _monsterPegs.push_back({.pegIndex = created.pegIndex, .radius = created.radius});
  }
  void onPegRemoved(const PegRemovedData& removal) {
    std::erase_if(_monsterPegs,
                  [&](const MonsterPegInfo& one) { return one.pegIndex == removal.pegIndex; });
  }
  void tell(E_GameEvent event) { _stateMachine.fireEvent(SMEvent(event)); }

  static float healthOf(const MonsterPegInfo& monster) {
    const PegState* peg = ObjectMan::getPeg(monster.pegIndex);
    return peg ? peg->health() : 0;
  }
  bool isAnybodyLeft() const {
    return std::ranges::any_of(_monsterPegs, [](auto& one) { return healthOf(one) > 0; });
  }

  // The one that is left, when one hit is enough for it.
  bool chooseFinalMonster() {
    const HeroState* hero = ObjectMan::getHeroState();
    const MonsterPegInfo* last = nullptr;
    for (const MonsterPegInfo& monster : _monsterPegs) {
      const float health = healthOf(monster);
      if (health <= 0) continue;
      if (last || !hero || health > hero->getMaxDamageThreat()) return false;
      last = &monster;
    }
    if (last) _finalMonsterPegIndex = last->pegIndex;
    return last;
  }

  const MonsterPegInfo* finalMonster() const {
    const auto found =
        std::ranges::find(_monsterPegs, _finalMonsterPegIndex, &MonsterPegInfo::pegIndex);
    return found == _monsterPegs.end() ? nullptr : &*found;
  }
  float gap() const { return finalMonster() ? finalMonster()->distanceToEnemy : farAway; }
  bool isApproaching() const {
    const MonsterPegInfo* monster = finalMonster();
    return monster && monster->distanceToEnemy < monster->previousDistanceToEnemy;
  }
  float partOf(float distance) const {
    return distance > 0 ? std::clamp(gap() / distance, 0.0f, 1.0f) : 1;
  }

  static void stage(float zoom, float speed) {
    CameraController::addZoomModifier(modifier, ZoomInfo::CreateHeroZoom(zoom));
    SimulationTime::addTimeScaleModifier(modifier, speed);
  }
  static void removeModifiers() {
    CameraController::removeZoomModifier(modifier);
    SimulationTime::removeTimeScaleModifier(modifier);
  }
  static void end() {
    if (AudioMan* audio = AudioMan::singleton()) audio->cancelVictoryAnticipation();
    removeModifiers();
  }

  // Authored. The curves are read by distance. On the way in, 1 is where the hero touches the
  // monster; on the way back, that is 0.
  float _approachDistance = 0, _retreatDistance = 0;
  engine::KeyedCurve _zoomIn, _zoomOut;
  engine::KeyedCurve _simTimeIn, _simTimeOut;

  // Running
  bool _waitingForNewRound = false;  // the shot is over
  engine::Ref<engine::SceneObject> _hero;
  float _heroRadius = 0;
  std::vector<MonsterPegInfo> _monsterPegs;
  int _finalMonsterPegIndex = -1;
  N_application::StateMachine _stateMachine;
  Subscriptions _events;
};
const engine::Registered<MonsterDramaPresentation> registered{"MonsterDramaPresentation"};

void MonsterDramaPresentation::onCreated() {
  StateRoot& root = _stateMachine.setRoot<StateRoot>(*this);
  root.addChild<StateWaitingOnFinalAttackOpportunity>(*this);
  root.addChild<StateMovingAwayFromFinalEnemy>(*this);
  root.addChild<StateFinalAttackOpportunity>(*this);
  root.addChild<StateFinalApproach>(*this);
  root.addChild<StateFailRetreat>(*this);
  root.addChild<StateFinaleRetreat>(*this);
  root.addChild<StateWaitingForHeroLanding>(*this);
  _stateMachine.goToState<StateWaitingOnFinalAttackOpportunity>();
}

void MonsterDramaPresentation::onEnabled() {
  using Self = MonsterDramaPresentation;
  _events.join<&Self::onHeroCreated>(E_GameEvent::EGE_HeroCreated, this);
  _events.join<&Self::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
  _events.join<&Self::onActorHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
  _events.join<&Self::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
  _events.join<&Self::onHeroReachedFinalePlatform>(E_GameEvent::EGE_HeroReachedFinalePlatform,
                                                   this);
  _events.join<&Self::onPegCreated>(E_GameEvent::EGE_PegCreated, this);
  _events.join<&Self::onPegRemoved>(E_GameEvent::EGE_PegRemoved, this);
  _events.join<&Self::onHeroLanded>(E_GameEvent::EGE_HeroReachedFloor, this);
  _events.join<&Self::onHeroLanded>(E_GameEvent::EGE_HeroExited, this);
}

void MonsterDramaPresentation::onFrame(float) {
  const HeroBase* hero = ObjectMan::getHeroBase();
  if (!_hero || !hero) return;
  for (MonsterPegInfo& monster : _monsterPegs) {
    const PegState* peg = ObjectMan::getPeg(monster.pegIndex);
    if (!peg) continue;
    monster.distanceToEnemy =
        glm::distance(hero->object().worldPosition(), peg->object().worldPosition()) -
        (_heroRadius + monster.radius);
  }
  _stateMachine.update();
  for (MonsterPegInfo& monster : _monsterPegs) {
    monster.previousDistanceToEnemy = monster.distanceToEnemy;
  }
}

}  // namespace
}  // namespace N_game
