#pragma once

#include <vector>

#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegTally.h"
#include "engine/objects/SceneObject.h"
#include "heroes/E_Hero.h"

namespace N_game {

class BallLauncher;
class BuffDefinition;
class EnginePhysicsObject;
class FinalePlatform;
class HeroBase;
class LootTableDefinition;
class PotionImpController;
class ScarabController;
class SimVisualizer;
class SpikeTrapScheduler;

ENGINE_ENUM(E_DebugBuff, int, Bleed, Poison, Vulnerable, Weak, Blind, Enrage, Shield, Regen, Webbed,
            Petrified, ManaBurn, Invulnerable, Shock, COUNT)

// Runs the board: the component of the object "Game" in the board's scene.
class Game final : public engine::Component {
 public:
  using PhysicsObjects = std::vector<engine::Ref<EnginePhysicsObject>>;

  static void describe(engine::Describe<Game>&);
  static bool hasSingleton() { return bool(_singleton); }
  static Game* singleton() { return _singleton.get(); }
  // The walls, the left one first, then the right one, then the top. Empty without a board.
  static const PhysicsObjects& getDefaultPhysicsObjects();
  static void keepInside(engine::SceneObject& ball);  // moves it back between walls and floor
  static bool areInBallistaAbilitiesAllowed();
  // A peg to sit on, drawn as the run's seed says; -1: none is free.
  static int getRandomScarabPerch(int previousPerchIndex);
  static int getRandomPerchFromPegList(int previousPerchIndex, const ObjectMan::Definitions& pegs);
  static int getCurrentScarabPeg();  // -1: none

  // Takes the hero onto the board. The type is not needed: the hero is there by now.
  void initialize(E_Hero heroType, const LootTableDefinition* lootTable, bool shouldUseSavedLoot);
  void fireBall(const engine::Vec3& launchPosition, const engine::Vec3& velocity);
  void removeBall();
  void heroReachedFloor();
  void checkReadyForFinale();
  void cycleDebugSlowMo(int direction);
  void cycleDebugZoom();
  void DEBUG_applyBuffToHero(E_DebugBuff buffType);  // or to the monsters, if it is made for them

 protected:
  void onCreated() override { _singleton = this; }
  void onEnabled() override;
  void onFrame(float time) override;
  void onDisabled() override { _events.leave(); }
  void onDestroyed() override;

 private:
  struct DebugAction;
  struct DebugKey;

  void onRoundIntroBeginning();
  void onRoundBeginning();
  void onRoundEnding();
  void onBuffApplicationCompleted();
  void onHeroLaunchStarted() { _allowInBallistaAbilities = false; }
  void onCushionOpened() { _cushionOpen = true; }
  void onCushionClosed() { _cushionOpen = false; }
  void onVictoryStartOutroAnims();
  void onPegTallyPublished(const PegTallyPublishedData& tally);
  void onFinaleStarted() { _hasFinaleStarted = true; }
  void onHeroReachedFinalePlatform();
  void addLootChests(const LootTableDefinition* lootTable, bool shouldUseSavedLoot) const;
  void onExitsRevealed() { _waitingForPlayerExitSelection = true; }
  void onStartExitAttraction();
  void onHeroReachedExit();

  static float topOfBoard();
  void randomizeHeroAbilities();
  void showTrajectory(bool isShown);
  void testFloor(HeroBase& hero);
  bool isFloorClosed() const;
  bool isOverOpenCushion(const engine::Vec3& place) const;
  void dropThroughCushion(HeroBase& hero);
  void dropOntoFloor(HeroBase& hero);
  void tryDoorsAgain(HeroBase& hero);
  static void processPegs(const HeroBase& hero, float time, float deltaSimTime);
  void processTraps(float deltaSimTime);

  void makeScarabs();
  void makePotionImps();
  void processScarabsAndImps(float deltaSimTime);
  static int getRandomPerch(int previousPerchIndex, const ObjectMan::PegFilter& filter);
  void processDebugControls();
  void applyNextDebugBuff();

  // Authored
  std::vector<const BuffDefinition*> DEBUG_buffDefinitions;  // by E_DebugBuff
  const engine::Template* _scarabPrefab = nullptr;
  engine::Ref<BallLauncher> _launcher;
  std::vector<engine::Ref<SpikeTrapScheduler>> _spikes;
  std::vector<engine::Ref<FinalePlatform>> _finalePlatforms;
  PhysicsObjects _defaultPhysicsObjects;
  engine::Ref<engine::SceneObject> _ceiling;  // where a rule lowers it
  float _cushionYOffset = 0;
  engine::Ref<SimVisualizer> _simVis;
  bool _shouldDebugPauseSim = false;
  const engine::Template* _heroExitAttractionCalloutPrefab = nullptr;

  // Running
  engine::Ref<ScarabController> _scarab;
  std::vector<engine::Ref<ScarabController>> _additionalScarabs;
  std::vector<engine::Ref<PotionImpController>> _potionImps;
  std::vector<PegDefeatInfo> _pegsToBeRemoved;  // as the last tally says
  bool _isInitialized = false;
  bool _hasFinaleStarted = false;
  bool _waitingForPlayerExitSelection = false;
  bool _cushionOpen = false;
  bool _allowInBallistaAbilities = false;
  int _debugSlowMoState = 0;
  int _debugZoomState = 0;
  int _debugBuffIndex = 0;
  Subscriptions _events;
  static inline engine::Ref<Game> _singleton;
};

}  // namespace N_game
