// Keys for whoever works on the game. The game that ships has them off.

#include "app/input/Control.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/Standing.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/world/SimulationTime.h"
#include "presentation/camera/CameraController.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

using engine::Key;

constexpr float everything = 999;  // more health or mana than anybody has

// The sign decides: a negative delta takes health away, a positive one gives it back.
void changeHealth(float delta) {
  ObjectMan::getHeroActor()->modifyOwnHealth(E_HealthModificationReason::Debug, delta);
}

// The hero is instigator, source and target alike, so the change counts as the hero's own doing.
void changeMana(float delta) {
  BoardActor* hero = ObjectMan::getHeroActor();
  hero->modifyMana({.reason = E_ManaModificationReason::Debug,
                    .amount = delta,
                    .instigator = hero,
                    .source = hero,
                    .target = hero});
}

// Takes a positive amount and turns the sign, because damage travels as a negative change: 15 goes
// out as -15. The hero stands as the one who dealt it.
void hurt(PegState& peg, float amount) {
  BoardActor* hero = ObjectMan::getHeroActor();
  peg.takeDamage({.reason = E_HealthModificationReason::Debug,
                  .amount = -amount,
                  .type = E_DamageType::Physical,
                  .instigator = hero,
                  .source = hero,
                  .target = peg.boardActor()});
}

template <class Test>
void hurtAll(Test test) {
  // Damage can make pegs come and go. While the pegs are locked such changes wait in ObjectMan's
  // pending lists; without the lock they would alter the vector this loop is walking.
  const ObjectMan::Lock lock;
  for (PegState* peg : ObjectMan::getPegs()) {
    if (test(*peg)) hurt(*peg, everything);
  }
}

bool isAny(const PegState&) { return true; }
bool isMonster(const PegState& peg) { return peg.isMonster(); }

// Such a boss takes its second form by itself, once the monsters beside it have fallen.
bool changesByItself(const PegDefinition& definition) {
  return definition.isBoss && definition.pegToSpawnOnRemoval;
}
// Bosses that change by themselves are left out, so Y, B and T pass them over and their change
// still comes from the fall of the monsters beside them.
bool isRequired(const PegState& peg) { return stands(peg) && !changesByItself(*peg.definition()); }
bool isStandingBoss(const PegState& peg) { return peg.isBoss() && isRequired(peg); }

// Hits one peg only, the first in the order of the peg map, which need not be the order of the
// indexes. The search is over before the damage starts, so no lock is needed here.
void hurtFirstRequired() {
  const ObjectMan::Pegs pegs = ObjectMan::getPegs();
  const auto first =
      std::find_if(pegs.begin(), pegs.end(), [](const PegState* peg) { return isRequired(*peg); });
  if (first != pegs.end()) hurt(**first, 15);
}

// The loot goes into the profile first, so it is already there when the hero's death is handled.
void killHero() {
  Profile::singleton()->modifyLoot(50000);
  changeHealth(-everything);
}

}  // namespace

struct Game::DebugAction {  // while AimBrakeL is held
  const char* action;
  // A plain function pointer, so an entry can be a function or a lambda without captures. Whatever
  // needs the game has to go into DebugKey, whose functions are handed it.
  void (*act)();
};

struct Game::DebugKey {  // with Control
  Key key;
  void (*act)(Game&);
};

// Walks two separate tables: actions that count while AimBrakeL is held, and keys that count with
// Control. Several entries can fire in one frame, and they then run in table order.
void Game::processDebugControls() {
  static constexpr DebugAction actions[] = {{"DEBUG_KillHero", killHero},
                                            {"Ability2", [] { hurtAll(isMonster); }},
                                            {"Ability1", [] { changeHealth(everything); }},
                                            {"ViewEnemyDetails", [] { changeMana(everything); }}};
  static constexpr DebugKey keys[] = {
      {Key::D, [](Game&) { changeHealth(-25); }},
      {Key::J, [](Game&) { changeMana(everything); }},
      {Key::H, [](Game&) { changeHealth(everything); }},
      {Key::Backslash, [](Game&) { hurtAll(isAny); }},
      {Key::Y, [](Game&) { hurtAll(isRequired); }},
      {Key::B, [](Game&) { hurtAll(isStandingBoss); }},
      {Key::T, [](Game&) { hurtFirstRequired(); }},
      {Key::Q, [](Game&) { GameParams::DEBUG_toggleSidePanelShakeOnHit(); }},
      {Key::A, [](Game&) { GameParams::DEBUG_toggleTestBigUIMode(); }},
      {Key::V, [](Game&) { GameParams::DEBUG_toggleHealthbars(); }},
      {Key::C, [](Game&) { GameParams::DEBUG_toggleCallouts(); }},
      {Key::Right, [](Game& game) { game.cycleDebugSlowMo(-1); }},
      {Key::Left, [](Game& game) { game.cycleDebugSlowMo(1); }},
      {Key::Z, [](Game& game) { game.cycleDebugZoom(); }},
      {Key::W, [](Game& game) { game.applyNextDebugBuff(); }},
      {Key::L, [](Game&) { ObjectMan::getHeroState()->modifyXp(50, E_Source::ES_Debug, -1); }},
      {Key::G, [](Game&) { Profile::singleton()->modifyLoot(10000); }}};

  if (Control::getAction("AimBrakeL")) {
    for (const DebugAction& entry : actions) {
      if (Control::getActionStarted(entry.action)) entry.act();
    }
  }
  const engine::InputSource& input = engine::services().input;
  const bool hasControl = input.isHeld(Key::LeftControl) || input.isHeld(Key::RightControl);
  // Either Control key will do, but a held Shift switches this table off. The actions above have
  // been handled by then and do not depend on these keys.
  if (!hasControl || input.isHeld(Key::LeftShift) || input.isHeld(Key::RightShift)) return;
  for (const DebugKey& entry : keys) {
    if (input.wasPressed(entry.key)) entry.act(*this);
  }
}

// Steps through the table in a ring; adding count keeps the sum from going below zero. From normal
// speed, Right (-1) gives (0 - 1 + 4) % 4 = 3, a scale of 0.2, while Left (+1) gives 1, a scale of
// 0.
void Game::cycleDebugSlowMo(int direction) {
  static constexpr std::pair<const char*, float> steps[] = {{nullptr, 1},
                                                            {"DEBUG_HELPER_SLOW_1", 0},
                                                            {"DEBUG_HELPER_SLOW_2", 0.02f},
                                                            {"DEBUG_HELPER_SLOW_3", 0.2f}};
  constexpr int count = std::size(steps);
  // The old modifier has to go before the state changes, since its id is looked up by the old
  // state. Otherwise the scales of several steps would be in force together. State 0 has no id and
  // so nothing to remove.
  if (_debugSlowMoState) SimulationTime::removeTimeScaleModifier(steps[_debugSlowMoState].first);
  _debugSlowMoState = (_debugSlowMoState + direction + count) % count;
  const auto& [id, scale] = steps[_debugSlowMoState];
  if (id) SimulationTime::addTimeScaleModifier(id, scale);
}

// Goes one way only: 1, 1.3, 1.7, 2.2 and back to 1. As with the slow motion, the old step's
// modifier is removed before the next one is added.
void Game::cycleDebugZoom() {
  static constexpr std::pair<const char*, float> steps[] = {{nullptr, 1},
                                                            {"DEBUG_HELPER_ZOOM_1", 1.3f},
                                                            {"DEBUG_HELPER_ZOOM_2", 1.7f},
                                                            {"DEBUG_HELPER_ZOOM_3", 2.2f}};
  if (_debugZoomState) CameraController::removeZoomModifier(steps[_debugZoomState].first);
  _debugZoomState = (_debugZoomState + 1) % static_cast<int>(std::size(steps));
  const auto& [id, zoom] = steps[_debugZoomState];
  if (id) CameraController::addZoomModifier(id, ZoomInfo::CreateHeroZoom(zoom));
}

// From Poison on; Bleed comes last.
void Game::applyNextDebugBuff() {
  // The index moves before it is used, so the first press gives 1. At the end of the list (12 + 1)
  // % 13 leads back to 0.
  _debugBuffIndex = (_debugBuffIndex + 1) % static_cast<int>(E_DebugBuff::COUNT);
  DEBUG_applyBuffToHero(static_cast<E_DebugBuff>(_debugBuffIndex));
}

void Game::DEBUG_applyBuffToHero(E_DebugBuff buffType) {
  const auto index = static_cast<std::size_t>(buffType);
  // The authored list may be shorter than the enum; a buff without an entry does nothing.
  if (index >= DEBUG_buffDefinitions.size()) return;
  BoardActor* hero = ObjectMan::getHeroActor();
  const auto apply = [&](BoardActor* target) {
    BuffMan::applyBuff(DEBUG_buffDefinitions[index], "DEBUG", hero, hero, target, 0, 1);
  };
  // Relies on the order of E_DebugBuff: Webbed, Petrified and ManaBurn must stay next to each
  // other. A value put between them would go to the hero too.
  const bool isForHero = buffType >= E_DebugBuff::Webbed && buffType <= E_DebugBuff::ManaBurn;
  if (isForHero) return apply(hero);
  // A buff may set off changes to the pegs, so they are held back until the loop is done.
  const ObjectMan::Lock lock;
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->isMonster() && peg->health() > 0) apply(peg->boardActor());
  }
}

}  // namespace N_game
