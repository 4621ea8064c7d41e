#include "board/events/SpecialContextValue.h"

#include "app/random/ERandom.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board/pegs/PegState.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/dryad/SproutManager.h"
#include "heroes/items/ItemInstance.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

using Context = BoardEventContext;
using Keys = ContextNamespace;
using engine::Vec2;

constexpr auto nothing = std::monostate();

ContextValue actorOrNothing(BoardActor* actor) {
  return actor ? ContextValue(engine::Ref(actor)) : nothing;
}

const engine::SceneObject* objectUnder(const ContextKey& key, const Context& context) {
  const auto* component = context.getObject<engine::Component>(key);
  return component ? &component->object() : context.getObject<engine::SceneObject>(key);
}

// --- Actors

ContextValue hero(const Context&) { return actorOrNothing(ObjectMan::getHeroActor()); }

ContextValue boss(const Context&) {
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->isBoss()) return actorOrNothing(peg->boardActor());
  }
  return nothing;
}

// Searches for a monster that find none answer with false, which is a value.
ContextValue monsterOrFalse(BoardActor* actor) {
  return actor ? ContextValue(engine::Ref(actor)) : false;
}

ContextValue randomMonsterBut(const BoardActor* one) {
  return monsterOrFalse(ObjectMan::getRandomAlivePeg(nullptr, [one](int, const PegState& peg) {
    return peg.getIsActive() && peg.isMonster() && peg.boardActor() != one;
  }));
}
ContextValue randomMonster(const Context&) { return randomMonsterBut(nullptr); }
ContextValue randomOtherMonster(const Context& context) {
  return randomMonsterBut(context.getActor(Keys::KEY_TARGET));
}

template <const ContextKey& From>
ContextValue nearestMonster(const Context& context) {
  const engine::SceneObject* from = objectUnder(From, context);
  const PegState* nearest = from ? ObjectMan::getNearestMonsterPeg(from->worldPosition()) : nullptr;
  return monsterOrFalse(nearest ? nearest->boardActor() : nullptr);
}

const SproutManager* garden() {
  const HeroBase* hero = ObjectMan::getHeroBase();
  return hero ? hero->sproutManager() : nullptr;
}
ContextValue sproutWalkTarget(const Context&) {
  return garden() ? actorOrNothing(garden()->getSproutWalkTarget()) : nothing;
}
ContextValue nearestMonsterToSproutWalkTarget(const Context&) {
  if (!garden()) return false;
  const PegState* nearest =
      ObjectMan::getNearestMonsterPeg(garden()->getSproutWalkDestinationPos());
  return monsterOrFalse(nearest ? nearest->boardActor() : nullptr);
}

// Of a monster: the nearest one but itself, or the one after that.
template <int Rank>
ContextValue nearestFriend(const Context& context) {
  const BoardActor* self = context.getActor(Keys::KEY_SELF);
  if (!self) return false;
  BoardActor* found = nullptr;
  ObjectMan::Actors known = {self};
  for (int i = 0; i < Rank; ++i) {
    const PegState* next = ObjectMan::getNearestMonsterPeg(self->object().worldPosition(), known);
    if (!next) return false;
    found = next->boardActor();
    known.push_back(found);
  }
  return monsterOrFalse(found);
}

// --- Directions

template <int X, int Y>
ContextValue direction(const Context&) {
  return Vec2(X, Y);
}

template <const ContextKey& From>
ContextValue nearestMonsterDirection(const Context& context) {
  const engine::SceneObject* from = objectUnder(From, context);
  if (!from) return nothing;
  return ObjectMan::getDirectionToNearestMonster(from->worldPosition());
}

ContextValue directionInstigatorToOther(const Context& context) {
  const BoardActor* instigator = context.getActor(Keys::KEY_INSTIGATOR);
  const engine::SceneObject* other = objectUnder(Keys::KEY_OTHER, context);
  if (!instigator || !other) return nothing;
  return engine::directionOf(Vec2(other->worldPosition() - instigator->object().worldPosition()));
}

ContextValue randomDirection(const Context&) {
  const float turn = ERandom::Default.Range(0.0f, 2 * std::numbers::pi_v<float>);
  return Vec2(std::cos(turn), std::sin(turn));
}

// --- Numbers

ContextValue randomValue(const Context&) { return ERandom::Default.Range(0.0f, 1.0f); }

ContextValue currentRound(const Context&) {
  const Profile* profile = Profile::singleton();
  return profile ? ContextValue(profile->getCurrentRoundIndex()) : nothing;
}

ContextValue heroCurrentHealthPercent(const Context&) {
  const BoardActor* hero = ObjectMan::getHeroActor();
  return hero ? ContextValue(hero->health() / hero->maxHealth() * 100) : nothing;
}

ContextValue heroMaxMana(const Context&) {
  const BoardActor* hero = ObjectMan::getHeroActor();
  return hero ? ContextValue(static_cast<int>(hero->maxMana())) : nothing;
}

ContextValue armorLevel(const Context&) {
  const HeroState* hero = ObjectMan::getHeroState();
  const ItemInstance* armor = hero ? hero->getCurrentArmor() : nullptr;
  return armor ? ContextValue(armor->level()) : nothing;
}

int heroStacks(std::string_view buff) {
  return BuffMan::getStacksOnTarget(ObjectMan::getHeroActor(), GameParams::getBuffDefinition(buff),
                                    "");
}
ContextValue heroDodgeStacks(const Context&) { return heroStacks("General_Dodge"); }
ContextValue heroPoisonStacks(const Context&) { return heroStacks("General_Poisoned"); }

constexpr SpecialContextValue all[] = {
    {"HERO", hero},
    {"BOSS", boss},
    {"RANDOMMONSTER", randomMonster},
    {"RANDOMOTHERMONSTER", randomOtherMonster},  // anybody but the target
    {"NEARESTMONSTERTOSELF", nearestMonster<Keys::KEY_SELF>},
    {"NEARESTMONSTERTOTARGET", nearestMonster<Keys::KEY_TARGET>},
    {"NEARESTMONSTERTOSPROUTWALKTARGET", nearestMonsterToSproutWalkTarget},
    {"SPROUTWALKTARGET", sproutWalkTarget},
    {"NEARESTFRIEND", nearestFriend<1>},
    {"SECONDNEARESTFRIEND", nearestFriend<2>},
    {"NEARESTMONSTERDIRECTION", nearestMonsterDirection<Keys::KEY_HERO>},
    {"NEARESTMONSTERTOSELFDIRECTION", nearestMonsterDirection<Keys::KEY_SELF>},
    {"DIRECTION_INSTIGATORTOOTHER", directionInstigatorToOther},
    {"RANDOMDIRECTION", randomDirection},
    {"UP", direction<0, 1>},
    {"DOWN", direction<0, -1>},
    {"LEFT", direction<-1, 0>},
    {"RIGHT", direction<1, 0>},
    {"LEFTUP", direction<-1, 1>},
    {"LEFTDOWN", direction<-1, -1>},
    {"RIGHTUP", direction<1, 1>},
    {"RIGHTDOWN", direction<1, -1>},
    {"RANDOMVALUE", randomValue},
    {"CURRENTROUND", currentRound},
    {"HEROCURRENTHEALTHPERCENT", heroCurrentHealthPercent},
    {"HEROMAXMANA", heroMaxMana},
    {"ARMORLEVEL", armorLevel},
    {"HERODODGESTACKS", heroDodgeStacks},
    {"HEROPOISONSTACKS", heroPoisonStacks}};

}  // namespace

const SpecialContextValue* SpecialContextValue::find(std::string_view key) {
  const auto* found =
      std::find_if(std::begin(all), std::end(all),
                   [&](const SpecialContextValue& value) { return value.key == key; });
  return found == std::end(all) ? nullptr : found;
}

}  // namespace N_game
