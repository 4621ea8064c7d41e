#pragma once

#include "app/events/GameEventDispatcher.h"
#include "app/flow/start/StateTitle.h"
#include "app/random/MRandom.h"
#include "board/pegs/PopulatePegs.h"
#include "board/population/PegWorkingSet.h"
#include "play/Player.h"
#include "run/profile/RunDetails.h"
#include "save/DuskbannerStorage.h"

// A boss's board as the game has it, filled, without the evening around it: a test says what
// happens there.
class BossBoard : public testing::Test {
 protected:
  using Event = N_game::E_GameEvent;

  explicit BossBoard(std::string scene, std::string node) : _scene(std::move(scene)) {
    EXPECT_TRUE(player.reaches<N_game::StateTitle>());
    player.bed->frames(30);  // the title sends the last run's hero away
    N_game::Profile& profile = *N_game::Profile::singleton();
    profile.startNewRun(N_game::RunDetails::createNormalRunDetails(
        N_game::E_Hero::EH_Rogue, 42,
        N_game::ApplicationStateMachine::singleton()->normalRunParameters(), false, false, 0));
    profile.generateNewActMap();
    open();
    N_game::GameEventDispatcher::fireEvent(
        Event::EGE_PopulatePegsRequested,
        N_game::PopulatePegsRequestedData{
            .nodeDefinition = player.bed->content.find<N_game::NodeDefinition>(node),
            .spawnAllotment = {.objectivePoints = 12},
            .statefulRandom = std::make_shared<N_application::MRandom>(1)});
    fire(Event::EGE_RoundIntroBeginning);
    fire(Event::EGE_RoundBeginning);
  }

  void fire(Event event) {
    N_game::GameEventDispatcher::fireEvent(event);
    player.bed->frames(2);
  }
  void beginNextRound() {
    fire(Event::EGE_RoundEnding);
    fire(Event::EGE_RoundEnding_MonsterBuffEffectApplication);
    fire(Event::EGE_RoundEnding_BuffApplicationCompleted);
    fire(Event::EGE_RoundIntroBeginning);
    fire(Event::EGE_RoundBeginning);
  }

  // Ends the game where a round is about to begin, and comes back to it.
  void saveAndLoad() {
    N_game::DuskbannerStorage::saveGame(0);
    open();
    ASSERT_TRUE(N_game::DuskbannerStorage::loadActiveBoard(0));
    fire(Event::EGE_RoundIntroBeginning);
    fire(Event::EGE_LoadSaveGameIntoBoardComplete);
    fire(Event::EGE_SkippingRoundIntroPresentation);
    fire(Event::EGE_RoundBeginning);
  }

  static std::vector<N_game::BoardActor*> all(std::string_view kind) {
    std::vector<N_game::BoardActor*> found;
    for (const N_game::PegState* peg : N_game::ObjectMan::getPegs()) {
      if (peg->definitionId() == kind) found.push_back(peg->boardActor());
    }
    return found;
  }
  static N_game::BoardActor& the(std::string_view kind) { return *all(kind).at(0); }

  // Touched by the hero, once. What it cost.
  float touch(N_game::BoardActor& actor) {
    const float before = actor.health();
    N_game::ObjectMan::getHeroActor()->performHit(actor);
    player.bed->frames(2);
    return before - actor.health();
  }

  Player player;

 private:
  void open() {
    N_game::ObjectMan::reset();
    player.bed->open(_scene);
    engine::SceneObject::make("Pegs").add<N_game::PegWorkingSet>();
    N_game::GameEventDispatcher::fireEvent(Event::EGE_PegRegistrationRequested);
  }

  std::string _scene;
};
