#pragma once

#include "TestBed.h"
#include "app/PerfMan.h"
#include "app/events/GameEventDispatcher.h"
#include "board/MakePeg.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegInitializer.h"
#include "heroes/HeroBase.h"
#include "physics/launch/BallLauncher.h"
#include "physics/preview/SimVisualizer.h"
#include "physics/world/EnginePhysicsWorld.h"

// The ballista and its preview on a board with nothing else, without the rest of the game.
class PreviewBed {
 public:
  PreviewBed() : bed(copyContent(folder)) {
    using engine::SceneObject;
    SceneObject& board = SceneObject::make("Board");
    board.add<N_game::GameEventDispatcher>();
    board.add<N_game::ObjectMan>();
    board.add<N_game::EnginePhysicsWorld>();
    board.keepAcrossScenes();
    make("PerfMan", {0, 0}).keepAcrossScenes();
    SceneObject& hero = make("hero", {0, 0});
    hero.keepAcrossScenes();
    N_game::ObjectMan::registerHero(hero.get<N_game::HeroBase>());
    bed.open("range");
    preview = bed.engine->findAll<N_game::SimVisualizer>().at(0);
    launcher = bed.engine->findAll<N_game::BallLauncher>().at(0);
    fire(N_game::E_GameEvent::EGE_GameInitialized);
    fire(N_game::E_GameEvent::EGE_RoundBeginning);
  }

  static void fire(N_game::E_GameEvent event, const N_game::EventArgs& args = {}) {
    N_game::GameEventDispatcher::fireEvent(event, args);
  }

  engine::SceneObject& make(const char* name, engine::Vec2 place) {
    const auto* from = bed.content.find<engine::Template>(name);
    return bed.engine->instantiate(*from, engine::Vec3(place, 0), engine::noRotation);
  }

  engine::SceneObject& addPeg(const char* name, engine::Vec2 place) {
    engine::SceneObject& object = make(name, place);
    if (const auto* initializer = object.get<N_game::PegInitializer>()) {
      N_game::PegState& peg = makePeg(object, _pegs, *initializer->definition());
      fire(N_game::E_GameEvent::EGE_PegCreated,
           N_game::PegCreatedData{.pegState = &peg, .pegIndex = _pegs++});
    }
    return object;
  }

  // The preview sees it in the next frame.
  static void aim(float angle) {
    fire(N_game::E_GameEvent::EGE_RequestPerformPreCalcTrajectories, angle);
  }

  void choosePerformance(N_game::E_PerfProfileTypes type) {
    N_game::PerfMan::singleton()->updatePerfProfile(static_cast<int>(type));
    fire(N_game::E_GameEvent::EGE_PerfSettingUpdated);
  }

  ContentFolder folder;
  TestBed bed;
  N_game::SimVisualizer* preview = nullptr;
  N_game::BallLauncher* launcher = nullptr;

 private:
  int _pegs = 0;

  static const std::filesystem::path& copyContent(ContentFolder& folder) {
    std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
    folder.add("scenes/range.json", R"({ "objects": [
      { "template": "ballista", "position": [0, 97] },
      { "template": "trajectory", "changes": { ".": { "set": {
        "SimVisualizer": { "launcher": "/Ballista" } } } } } ] })");
    folder.add("templates/moving.json",
               R"({ "name": "Moving", "template": "pegs/small", "changes": {
      ".": { "set": { "EnginePhysicsObject": { "isKinematic": true } } } } })");
    folder.add("templates/brushing.json", R"({ "name": "Brushing", "components": [
      { "SphereCollider": { "radius": 3 } },
      { "EnginePhysicsObject": {
        "isKinematic": true, "collisionGroup": "World", "collisionMask": ["World", "Hero"] } } ] })");
    return folder.path();
  }
};
