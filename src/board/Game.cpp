#include "board/Game.h"

#include "app/Settings.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/board/StateFinale.h"
#include "app/random/ERandom.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/callouts/CalloutMan.h"
#include "board/finale/FinalePlatform.h"
#include "board/floor/CushionController.h"
#include "board/floor/SpikeTrap.h"
#include "board/floor/SpikeTrapScheduler.h"
#include "board/pegs/PegModel.h"
#include "board/pegs/PegState.h"
#include "board/pegs/PegTally.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "heroes/buffs/BuffDefinition.h"
#include "physics/launch/BallLauncher.h"
#include "physics/preview/SimVisualizer.h"
#include "physics/world/SimulationTime.h"
#include "presentation/camera/CameraController.h"
#include "run/definitions/GameParams.h"
#include "run/definitions/SimParams.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

const engine::Registered<Game> registered{"Game"};

constexpr const char* zoomDuringShot = "ZoomDuringShotSetting";
constexpr float belowBoard = -30;  // where nobody sees the hero
constexpr float brink = 14;        // just above the spikes and the cushion

// A hero that leaves the board without health gets a little for the next one.
void healAtExit() {
  if (ObjectMan::getHeroState()->health() != 0) return;
  ObjectMan::getHeroActor()->modifyOwnHealth(E_HealthModificationReason::Cushion,
                                             GameParams::definition().exitHeal);
}

void announceFloor(const HeroBase& hero, bool hitCushion) {
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_HeroReachedFloor,
      HeroReachedFloorData{.heroPosition = hero.object().worldPosition(),
                           .heroHealth = ObjectMan::getHeroState()->health(),
                           .hitCushion = hitCushion});
}

}  // namespace

void Game::describe(engine::Describe<Game>& type) {
  using Self = Game;
  type.base<engine::Component>()
      .frameOrder(engine::FrameOrder::Board)
      .field("DEBUG_buffDefinitions", &Self::DEBUG_buffDefinitions)
      .field("scarabPrefab", &Self::_scarabPrefab)
      .required("launcher", &Self::_launcher)
      .field("spikes", &Self::_spikes)
      .required("finalePlatforms", &Self::_finalePlatforms)
      .field("defaultPhysicsObjects", &Self::_defaultPhysicsObjects)
      .field("ceiling", &Self::_ceiling)
      .field("cushionYOffset", &Self::_cushionYOffset)
      .field("simVis", &Self::_simVis)
      .field("shouldDebugPauseSim", &Self::_shouldDebugPauseSim)
      .field("heroExitAttractionCalloutPrefab", &Self::_heroExitAttractionCalloutPrefab);
}

const Game::PhysicsObjects& Game::getDefaultPhysicsObjects() {
  static const PhysicsObjects none;
  return _singleton ? _singleton->_defaultPhysicsObjects : none;
}

// Once the finale has closed the floor, nothing would bring a hero back from outside the walls.
void Game::keepInside(engine::SceneObject& ball) {
  constexpr float gap = 0.3f;  // units between ball and wall
  const auto* sphere = ball.get<engine::SphereCollider>();
  const float margin = (sphere ? sphere->radius() : 0) + gap;
  const float wall = std::abs(SimParams::wallDistance()) - margin;
  engine::Vec3 place = ball.worldPosition();
  place.x = std::clamp(place.x, -wall, wall);
  place.y = std::clamp(place.y, SimParams::floorY() + margin, topOfBoard() - margin);
  ball.setWorldPosition(place);
}

float Game::topOfBoard() {
  constexpr std::size_t topWall = 2;  // its place among the walls
  float top = SimParams::ceilingY();
  const PhysicsObjects& walls = getDefaultPhysicsObjects();
  if (walls.size() > topWall) top = walls[topWall]->object().worldPosition().y;
  const engine::SceneObject* ceiling = _singleton ? _singleton->_ceiling.get() : nullptr;
  if (ceiling && ceiling->isActiveInScene()) {
    top = ceiling->worldPosition().y - ceiling->get<engine::BoxCollider>()->size().y / 2;
  }
  return top;
}

bool Game::areInBallistaAbilitiesAllowed() {
  return _singleton && _singleton->_allowInBallistaAbilities;
}

void Game::onEnabled() {
  using Event = E_GameEvent;
  _events.join<&Game::onRoundBeginning>(Event::EGE_RoundBeginning, this);
  _events.join<&Game::onRoundIntroBeginning>(Event::EGE_RoundIntroBeginning, this);
  _events.join<&Game::onBuffApplicationCompleted>(Event::EGE_RoundEnding_BuffApplicationCompleted,
                                                  this);
  _events.join<&Game::onRoundEnding>(Event::EGE_RoundEnding, this);
  _events.join<&Game::checkReadyForFinale>(Event::EGE_PegDefeated, this);
  _events.join<&Game::onPegTallyPublished>(Event::EGE_PegTallyPublished, this);
  _events.join<&Game::onFinaleStarted>(Event::EGE_FinaleStarted, this);
  _events.join<&Game::onExitsRevealed>(Event::EGE_ExitsRevealed, this);
  _events.join<&Game::onHeroLaunchStarted>(Event::EGE_HeroLaunchStarted, this);
  _events.join<&Game::onHeroReachedExit>(Event::EGE_HeroReachedExit, this);
  _events.join<&Game::onHeroReachedFinalePlatform>(Event::EGE_HeroReachedFinalePlatform, this);
  _events.join<&Game::onStartExitAttraction>(Event::EGE_StartExitAttraction, this);
  _events.join<&Game::onCushionOpened>(Event::EGE_CushionOpened, this);
  _events.join<&Game::onCushionClosed>(Event::EGE_CushionClosed, this);
  _events.join<&Game::onVictoryStartOutroAnims>(Event::EGE_VictoryStartOutroAnims, this);
}

// --- The board

void Game::initialize(E_Hero, const LootTableDefinition* lootTable, bool shouldUseSavedLoot) {
  _launcher->setLaunchingEnabled(false);
  SimulationTime::reset();
  showTrajectory(false);
  HeroBase& hero = *ObjectMan::getHeroBase();
  hero.state().abilityCaster()->resetAbilities();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroCreated,
                                 HeroCreatedData{.heroGameObject = &hero.object(),
                                                 .heroInstance = &hero,
                                                 .radius = SimParams::ballRadius()});
  if (!Profile::singleton()->isPractising()) addLootChests(lootTable, shouldUseSavedLoot);
  makeScarabs();
  makePotionImps();
  _isInitialized = true;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_GameInitialized);
  for (int i = 0; GameParams::renderTestCurves() && i < GameParams::renderTestCurveCount(); ++i) {
    engine::current().instantiate(*GameParams::testCurve());
  }
}

void Game::addLootChests(const LootTableDefinition* lootTable, bool shouldUseSavedLoot) const {
  const Profile& profile = *Profile::singleton();
  if (profile.currentBoardState() == Profile::E_BoardState::PresentingExits) return;  // all is won
  for (const auto& platform : _finalePlatforms) {
    if (shouldUseSavedLoot && profile.hasSavedLoot(platform->index())) {
      platform->setSavedLoot(profile.savedLoot()[platform->index()]);
    }
    platform->addLootChest(lootTable);
  }
}

// The hero outlives the board, so his flight is ended, and he waits for the next one.
void Game::onDestroyed() {
  HeroBase* hero = ObjectMan::getHeroBase();
  if (!hero) return;
  heroReachedFloor();
  hero->waitOffstage();
}

void Game::onFrame(float time) {
  if (!_isInitialized) return;
  HeroBase* hero = ObjectMan::getHeroBase();
  const bool isRunning = hero && !_shouldDebugPauseSim;
  if (isRunning) {
    hero->state().abilityCaster()->process(time, SimulationTime::getDeltaSimulationTime(time));
  }
  const float deltaSimTime = SimulationTime::getDeltaSimulationTime(time);  // skills may slow it
  if (isRunning) {
    if (HeroModel* model = ObjectMan::getHeroModel()) model->process(deltaSimTime);
    processPegs(*hero, time, deltaSimTime);
    testFloor(*hero);
    if (!GameParams::disableDebugCheats()) processDebugControls();
  }
  processScarabsAndImps(deltaSimTime);
  processTraps(deltaSimTime);
}

void Game::processPegs(const HeroBase& hero, float time, float deltaSimTime) {
  const engine::Vec3 heroPosition = hero.object().worldPosition();
  const ObjectMan::Lock lock;
  for (PegState* peg : ObjectMan::getPegs()) {
    if (AbilityCaster* caster = peg->abilityCaster()) caster->process(time, deltaSimTime);
    if (PegModel* model = peg->model()) {
      model->process(deltaSimTime, heroPosition, peg->object().worldPosition());
    }
  }
}

void Game::processTraps(float deltaSimTime) {
  for (const auto& spikes : _spikes) {
    if (spikes) spikes->process(deltaSimTime);
  }
  const engine::SceneObject* cushion = ObjectMan::getCushion();
  SpikeTrap* trap = cushion ? cushion->get<SpikeTrap>() : nullptr;
  if (trap) trap->process(deltaSimTime);
}

// --- Rounds

void Game::onRoundIntroBeginning() {
  _launcher->loadHero(ObjectMan::getHeroBase()->object());
  randomizeHeroAbilities();
}

void Game::onRoundBeginning() {
  _allowInBallistaAbilities = true;
  showTrajectory(true);
  checkReadyForFinale();
}

void Game::onBuffApplicationCompleted() {
  checkReadyForFinale();
  _launcher->allowEarlyAim();
}

void Game::onPegTallyPublished(const PegTallyPublishedData& tally) {
  _pegsToBeRemoved = tally.pegsDefeated;
}

void Game::showTrajectory(bool isShown) {
  if (!_simVis) return;
  _simVis->object().setActive(isShown);
  if (isShown) _simVis->forceRefresh();
}

// The dots of the flight go for good: a round may still begin, but nobody aims any more.
void Game::onVictoryStartOutroAnims() {
  showTrajectory(false);
  _simVis = nullptr;
}

void Game::randomizeHeroAbilities() {
  HeroState& hero = *ObjectMan::getHeroState();
  const auto type = static_cast<std::size_t>(hero.getType());
  RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
    if (type >= rule.randomizeHeroAbilityDatas.size()) return;
    const RandomaizeHeroAbilityData& data = rule.randomizeHeroAbilityDatas[type];
    const auto& choice = data.heroAbilitiesToRandomize;
    if (!data.randomizeHeroAbilitiesPerShot || choice.empty()) return;
    for (int slot = 0; slot < HeroState::ABILITY_COUNT; ++slot) {
      const int drawn = ERandom::Default.Range(0, static_cast<int>(choice.size()));
      const auto ability = std::make_shared<HeroAbilityInstance>(
          choice[drawn], HeroAbilityInstance::BonusProperties(), hero.level(), slot);
      hero.setAbility(slot, ability);
      GameEventDispatcher::fireEvent(
          E_GameEvent::EGE_AbilitySlotted,
          AbilitySlottedData{.ability = ability.get(), .slotIndex = slot});
    }
  });
}

void Game::fireBall(const engine::Vec3& launchPosition, const engine::Vec3& velocity) {
  EnginePhysicsObject& physics = *ObjectMan::getHeroBase()->physics();
  physics.object().setWorldPosition(launchPosition);  // the body is made where the object is
  physics.setEnabled(true);
  physics.resetVelocity();
  physics.applyCentralImpulse(velocity);
  showTrajectory(false);
  _launcher->setLaunchingEnabled(false);
  const float zoom =
      std::min(Settings::singleton()->getFloatValue(Settings::E_Setting::ZoomDuringShot),
               CameraController::zoomOfWholeWidth());
  CameraController::addZoomModifier(zoomDuringShot, ZoomInfo::CreateHeroZoom(zoom));
}

void Game::removeBall() { ObjectMan::getHeroBase()->physics()->setEnabled(false); }

void Game::onRoundEnding() { ObjectMan::getHeroState()->abilityCaster()->onRoundReset(); }

void Game::heroReachedFloor() {
  ObjectMan::getHeroState()->abilityCaster()->interruptAll();
  CameraController::removeZoomModifier(zoomDuringShot);
  removeBall();
}

// --- The floor

void Game::testFloor(HeroBase& hero) {
  if (!hero.isActive()) return;
  const engine::Vec3 place = hero.object().worldPosition();
  const bool canLand = !_waitingForPlayerExitSelection && !isFloorClosed();
  // The hero is drawn behind the spikes and the cushion as soon as he sinks in: the last fall of a
  // run is slow enough to see it.
  if (HeroModel* model = ObjectMan::getHeroModel()) model->setSinking(canLand && place.y < brink);
  if (_waitingForPlayerExitSelection && place.y < belowBoard) return tryDoorsAgain(hero);
  if (!canLand) return;
  constexpr float depth = 2;  // that the hero sinks in
  const float bottom = place.y - hero.radius() + depth;
  if (bottom >= SimParams::floorY() + _cushionYOffset) return;
  if (isOverOpenCushion(place)) {
    dropThroughCushion(hero);
  } else if (bottom < SimParams::floorY()) {
    dropOntoFloor(hero);
  }
}

// The application enters the finale a frame before the event that starts it.
bool Game::isFloorClosed() const {
  const auto* application = ApplicationStateMachine::singleton();
  return _hasFinaleStarted ||
         (application && application->states().isStateTypeActive<StateFinale>());
}

bool Game::isOverOpenCushion(const engine::Vec3& place) const {
  const engine::SceneObject* cushion = ObjectMan::getCushion();
  return _cushionOpen && cushion && cushion->get<CushionController>()->isCushionActive() &&
         std::abs(place.x - cushion->worldPosition().x) < SimParams::exitRightOffset().x;
}

void Game::dropThroughCushion(HeroBase& hero) {
  healAtExit();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroExited);
  heroReachedFloor();
  ObjectMan::getCushion()->get<SpikeTrap>()->trigger();
  announceFloor(hero, true);
}

void Game::dropOntoFloor(HeroBase& hero) {
  heroReachedFloor();
  announceFloor(hero, false);
}

// A hero who has fallen past the doors is loaded again, for another shot at them.
void Game::tryDoorsAgain(HeroBase& hero) {
  heroReachedFloor();
  _launcher->loadHero(hero.object());
  _launcher->setLaunchingEnabled(true);
  _allowInBallistaAbilities = true;
  showTrajectory(true);
}

// --- The end

void Game::checkReadyForFinale() {
  if (Profile::singleton()->suppressFinale() || !ObjectMan::hasDefeatedRequiredEnemies()) return;
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_LastPegDefeated);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinalMonsterDefeated);
}

void Game::onHeroReachedFinalePlatform() {
  healAtExit();
  Profile::singleton()->clearSavedLoot();
  heroReachedFloor();
}

void Game::onStartExitAttraction() {
  CalloutMan::spawnCallout(_heroExitAttractionCalloutPrefab, ObjectMan::getHeroActor(), "");
}

void Game::onHeroReachedExit() {
  _waitingForPlayerExitSelection = false;
  healAtExit();
  heroReachedFloor();
  HeroBase& hero = *ObjectMan::getHeroBase();
  hero.object().setParent(&Profile::singleton()->object());
  // Below the door that the hero took: in the shows after the board, the camera looks where he is.
  hero.object().setWorldPosition({hero.object().worldPosition().x, belowBoard, 0});
}

}  // namespace N_game
