#include <algorithm>
#include <cmath>
#include <tuple>

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContactEvents.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/Standing.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Routine.h"
#include "engine/objects/Template.h"
#include "engine/system/Clock.h"
#include "engine/text/TextRenderer.h"
#include "heroes/actions/Action.h"
#include "heroes/buffs/BuffDefinition.h"
#include "heroes/buffs/BuffMan.h"
#include "presentation/effects/ParticleMan.h"
#include "run/definitions/GameParams.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Before a shot in its land, a monster takes something in hand: the one with the most health of
// those whom a shot can reach. It uses it after the shot, unless the hero bumps it first: then the
// next shot is free of that. Whoever was left in peace takes more the next time.
class PropInHand final : public engine::Component {
 public:
  using Self = PropInHand;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("land", &Self::_land)
        .required("buff", &Self::_buff)
        .required("stacksPerAct", &Self::_stacksPerAct)
        .field("moreEachTime", &Self::_moreEachTime)
        .field("firstFloor", &Self::_firstFloor)
        .field("mostUses", &Self::_mostUses)
        .required("held", &Self::_held)
        .field("figure", &Self::_figure)
        .field("splash", &Self::_splash)
        .field("onUse", &Self::_onUse)
        .field("onBump", &Self::_onBump)
        .check<&Self::check>();
  }

 protected:
  void onEnabled() override {
    using Event = E_GameEvent;
    _events.join<&Self::takeInHand>(Event::EGE_RoundIntroPresentationRequested, this);
    _events.join<&Self::onHit>(Event::EGE_ActorPerformHit, this);
    _events.join<&Self::onRoundEnding>(Event::EGE_PRE_RoundEnding_MonsterBuffEffectApplication,
                                       this);
    _events.join<&Self::show>(Event::EGE_BuffApplied, this);
    _events.join<&Self::show>(Event::EGE_BuffRemoved, this);
    _events.join<&Self::show>(Event::EGE_LoadSaveGameIntoBoardComplete, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void check(const engine::Value& where) const {
    if (_stacksPerAct.size() != 3) where.fail("\"stacksPerAct\" has a number for each of 3 acts");
  }

  // In its land's ordinary rooms: elites, bosses and treasures ask enough by themselves. The last
  // room before a boss is a breath.
  bool isPlayedHere() const {
    const Profile& profile = *Profile::singleton();
    const int world = profile.currentWorldIndexModEndless();
    const NodeDefinition* room = GameParams::getNodeForBiome(static_cast<int>(_land), world);
    return room && room->name() == profile.lastNodeId() &&
           profile.activeRunType() != E_RunType::DailyPuzzle &&
           profile.getCurrentDepth() >= _firstFloor &&
           !profile.mapState()->isBossNext(profile.currentWorldIndex());
  }

  void takeInHand() {
    const bool isRest = std::exchange(_wasBumped, false);
    if (!isPlayedHere() || (isRest && Profile::singleton()->getCurrentRoundIndex() > 0)) return;
    if (_mostUses > 0 && _uses >= _mostUses) return;
    const PegState* holder = nullptr;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!peg->isMonster() || !stands(*peg)) continue;
      if (!holder || suitsBetter(*peg, *holder)) holder = peg;
    }
    if (!holder || !isInReach(*holder)) return;
    BoardActor* actor = holder->boardActor();
    const auto act = static_cast<std::size_t>(Profile::singleton()->currentWorldIndexModEndless());
    const int stacks = _stacksPerAct[act] + _moreEachTime * std::min(_usesInARow, growsFor);
    BuffMan::applyBuff(_buff, _buff->name(), actor, actor, actor, holder->level(), stacks);
  }

  static bool suitsBetter(const PegState& one, const PegState& other) {
    const auto rank = [](const PegState& peg) {
      return std::tuple(isInReach(peg), hasFreeHand(peg), peg.health());
    };
    return rank(one) > rank(other);
  }

  // Else prop and neighbors lie over one another.
  static bool hasFreeHand(const PegState& monster) {
    return roomAt(monster, freestHand(monster)) >= enoughRoom;
  }

  // Over its head, if there is room.
  static engine::Vec3 freestHand(const PegState& monster) {
    engine::Vec3 best = hands[0];
    for (const engine::Vec3& hand : hands) {
      if (roomAt(monster, best) >= enoughRoom) break;
      if (roomAt(monster, hand) > roomAt(monster, best)) best = hand;
    }
    return best;
  }

  // Around what it would hold there, up to pegs, frame and ballista.
  static float roomAt(const PegState& monster, const engine::Vec3& hand) {
    constexpr float frame = 58, bow = 16;
    constexpr engine::Vec3 held{0, 4.6F, 0}, ballista{0, 97, 0};
    const engine::Vec3 place = monster.object().worldPosition() + hand + held;
    float room = std::min(frame - std::abs(place.x), glm::distance(place, ballista) - bow);
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (peg == &monster || peg->health() <= 0) continue;
      room = std::min(room, glm::distance(peg->object().worldPosition(), place) - peg->getRadius());
    }
    return room;
  }

  // Straight from the ballista, with nothing between. What can be bumped is no bad luck.
  static bool isInReach(const PegState& monster) {
    constexpr float hero = 3;
    const engine::Vec3 way = monster.object().worldPosition() - inFrontOfBallista;
    const float length = glm::length(way);
    return std::ranges::none_of(ObjectMan::getPegs(), [&](const PegState* peg) {
      const bool hasFallen = peg->isMonster() && peg->health() <= 0;  // spent pegs still stand
      if (peg == &monster || hasFallen) return false;
      const engine::Vec3 place = peg->object().worldPosition() - inFrontOfBallista;
      const float along = glm::dot(place, way) / length;
      const float aside = glm::distance(place, way * (along / length));
      return along > 0 && along < length && aside < hero + peg->getRadius();
    });
  }

  int stacksOf(const BoardActor& holder) const {
    return BuffMan::getStacksOnTarget(&holder, _buff, "");
  }

  void show() {
    const auto pegs = ObjectMan::getPegs();
    const auto found = std::ranges::find_if(pegs, [&](const PegState* peg) {
      return BuffMan::hasBuffApplied(peg->boardActor(), _buff, "");
    });
    BoardActor* holder = found == pegs.end() ? nullptr : (*found)->boardActor();
    if (holder == _holder.get()) return;
    if (_prop) _prop->destroy();
    _holder = holder;
    if (!holder) return;
    _prop = &engine::current().instantiate(*_held, &holder->object());
    if (engine::SceneObject* hand = _prop->findChild("Hand")) {
      hand->setPosition(freestHand(**found));
    }
    if (auto* text = _prop->getInChildren<engine::TextRenderer>()) {
      std::string figure = _figure;
      const std::size_t place = figure.find('^');
      if (place != std::string::npos) figure.replace(place, 1, std::to_string(stacksOf(*holder)));
      text->setText(figure);
    }
  }

  void onHit(const ActorPerformHitData& hit) {
    BoardActor* holder = _holder.get();
    if (!holder || hit.target != holder || hit.source != ObjectMan::getHeroActor()) return;
    const int stacks = stacksOf(*holder);
    _wasBumped = true;
    _usesInARow = 0;
    BuffMan::removeBuff({.definition = _buff,
                         .uniqueId = _buff->name(),
                         .shouldRemoveAllStacks = true,
                         .target = holder});
    play(_onBump, holder, stacks);
  }

  void onRoundEnding() {
    if (!_holder) return;
    ++_uses;
    ++_usesInARow;
    start(use(_holder, stacksOf(*_holder)));
  }

  engine::Routine use(engine::Ref<BoardActor> holder, int stacks) {
    // Its own goes with the buff.
    const engine::Ref<engine::SceneObject> prop = &engine::current().instantiate(
        *_held, holder->object().worldPosition(), engine::noRotation);
    const engine::Vec3 from = prop->worldPosition();
    const engine::Vec3 to = _splash ? inFrontOfBallista : from;
    for (float time = 0; time < flightTime && prop;) {
      const float way = time / flightTime, arc = 4 * way * (1 - way);
      prop->setWorldPosition(glm::mix(from, to, way) + engine::Vec3(0, height * arc, 0));
      prop->setScale(engine::Vec3(_splash ? 1 + way : 1 - way * way));
      time += engine::services().clock.frameTime();
      co_await engine::nextFrame();
    }
    if (prop) prop->destroy();
    if (_splash && ParticleMan::singleton()) ParticleMan::singleton()->spawnVfx(*_splash, to);
    if (!holder) co_return;
    play(_onUse, holder.get(), stacks);
  }

  static void play(const std::vector<const Action*>& actions, BoardActor* holder, int stacks) {
    BoardEventContext context;
    for (const auto& key : {ContextNamespace::KEY_TARGET, ContextNamespace::KEY_SOURCE,
                            ContextNamespace::KEY_INSTIGATOR}) {
      context.set(key, engine::Ref<BoardActor>(holder));
    }
    context.set(ContextNamespace::KEY_STACKCOUNT, stacks);
    context.set(ContextNamespace::KEY_LEVEL, 0);
    for (const Action* action : actions) action->trigger(context);
  }

  static constexpr engine::Vec3 hands[] = {{0, 4.5F, 0}, {10, -3.5F, 0}, {-10, -3.5F, 0}};
  static constexpr float enoughRoom = 5;
  static constexpr int growsFor = 2;  // uses
  static constexpr float flightTime = 0.38f, height = 12;
  static constexpr engine::Vec3 inFrontOfBallista{0, 90, 0};  // where the hero is by then

  // Authored
  E_BiomeType _land = E_BiomeType::ERT_INVALID;
  const BuffDefinition* _buff = nullptr;  // lies on the holder, with as many stacks as it is worth
  std::vector<int> _stacksPerAct;
  int _moreEachTime = 0;                      // stacks, until a bump
  int _firstFloor = 1;                        // of the run
  int _mostUses = 0;                          // on one board; 0 for any number
  const engine::Template* _held = nullptr;    // with a text for the figure
  std::string _figure;                        // "^" is the number of stacks
  const engine::Template* _splash = nullptr;  // of what flies at the hero
  std::vector<const Action*> _onUse;          // TARGET is the holder
  std::vector<const Action*> _onBump;         // instead

  // Running
  engine::Ref<BoardActor> _holder;
  engine::Ref<engine::SceneObject> _prop;
  bool _wasBumped = false;  // in the last shot
  int _uses = 0;
  int _usesInARow = 0;
  Subscriptions _events;
};
const engine::Registered<PropInHand> registered{"PropInHand"};

}  // namespace
}  // namespace N_game
