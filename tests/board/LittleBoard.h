#pragma once

#include "TestBed.h"
#include "app/events/GameEventDispatcher.h"
#include "board/MakePeg.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroDefinition.h"
#include "heroes/HeroModel.h"
#include "run/definitions/GameParams.h"
#include "run/profile/RunParameters.h"

// The hero and as many pegs as a test asks for, on a board without physics. Content for the test's
// own things goes into `folder` before `open`.
class LittleBoard : public testing::Test {
 protected:
  void open() {
    folder
        .add("templates/hero.json", R"({ "name": "hero", "components": [
          { "HeroBase": { "physics": null, "calloutAnchor": "Anchor" } }
        ], "children": [{ "name": "Anchor", "position": [2, 1] }] })")
        .add("templates/model.json", R"({ "components": [
          { "Animator": { "definition": "looks" } }, { "HeroModel": {} }] })")
        .add("templates/looks.json",
             R"({ "components": [{ "Animator": { "definition": "looks" } }] })")
        .add("definitions/board.json", R"({
          "looks": { "AnimatorDefinition": { "states": [{ "name": "rests" }, { "name": "waves" }, { "name": "hit" }],
            "any": [{ "to": "waves", "on": "Wave" }, { "to": "hit", "on": "Hit" }] } },
          "Wizard": { "HeroDefinition": { "type": "EH_Wizard", "nameId": "", "model": "model", "stats": [
            { "type": "MaxHealth", "baseValue": 100 }, { "type": "MaxMana", "baseValue": 50 }] } },
          "Warrior": { "HeroDefinition": { "type": "EH_Warrior", "nameId": "", "model": "model", "stats": [] } },
          "Peg": { "PegDefinition": { "maxHealth": { "baseValue": 10 } } },
          "Monster": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "isMonster": true } },
          "Secretive": { "PegDefinition": { "maxHealth": { "baseValue": 10 }, "isMonster": true,
                                            "needsCalloutOnHealthModified": false } } })");
    bed.emplace(folder.path());
    N_game::GameParams::init(&game, nullptr);
    engine::SceneObject& board = engine::SceneObject::make("Board");
    board.add<N_game::GameEventDispatcher>();
    board.add<N_game::ObjectMan>();
    enter("Wizard");
  }

  N_game::BoardActor* enter(const char* heroKind) {
    hero = &N_game::HeroBase::createHero(*bed->content.find<N_game::HeroDefinition>(heroKind), {});
    return heroActor = N_game::ObjectMan::getHeroActor();
  }

  N_game::BoardActor& makePeg(const char* kind, const engine::Vec3& position = {}) {
    engine::SceneObject& object = engine::SceneObject::make(kind);
    object.setPosition(position);
    const auto& definition = *bed->content.find<N_game::PegDefinition>(kind);
    return *::makePeg(object, ++_pegs, definition).boardActor();
  }

  ~LittleBoard() override { N_game::GameParams::init(nullptr, nullptr); }

  ContentFolder folder;
  N_game::GameDefinition game;
  std::optional<TestBed> bed;
  N_game::HeroBase* hero = nullptr;
  N_game::BoardActor* heroActor = nullptr;

 private:
  int _pegs = 0;
};
