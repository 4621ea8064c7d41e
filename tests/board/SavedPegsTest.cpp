#include "FirstOf.h"
#include "app/events/GameEventDispatcher.h"
#include "app/flow/start/StateTitle.h"
#include "app/random/MRandom.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "board/pegs/PopulatePegs.h"
#include "board/population/PegWorkingSet.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/Player.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/RunDetails.h"
#include "save/DuskbannerStorage.h"

using namespace N_game;

namespace {

class SavedPegs : public testing::Test {
 protected:
  SavedPegs() {
    EXPECT_TRUE(player.reaches<StateTitle>());
    player.bed->frames(30);  // the title sends the last run's hero away
    Profile::singleton()->startNewRun(RunDetails::createNormalRunDetails(
        E_Hero::EH_Rogue, 42, ApplicationStateMachine::singleton()->normalRunParameters(), false,
        false, 0));
    Profile::singleton()->generateNewActMap();
  }

  // With all that a room sets up before it is filled.
  void openBoard(const std::string& scene = "board_meadow") {
    ObjectMan::reset();
    player.bed->open(scene);
    engine::SceneObject::make("Pegs").add<PegWorkingSet>();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegRegistrationRequested);
  }
  void populate(std::uint64_t seed = 1) {
    GameEventDispatcher::fireEvent(
        E_GameEvent::EGE_PopulatePegsRequested,
        PopulatePegsRequestedData{
            .nodeDefinition = player.bed->content.find<NodeDefinition>("Meadow"),
            .spawnAllotment = {.objectivePoints = 12, .healthPoints = 2, .manaPoints = 2},
            .statefulRandom = std::make_shared<MRandom>(seed)});
  }
  // Every peg: its kind, its place and what is left of it.
  static std::string board() {
    std::ostringstream text;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (peg->boardActor()->physics()->isKinematic()) continue;  // it moves
      const engine::Vec3 place = peg->object().worldPosition();
      text << peg->index() << ' ' << peg->definitionId() << ' ' << std::lround(place.x) << ' '
           << std::lround(place.y) << ' ' << peg->health() << '\n';
    }
    return text.str();
  }
  static PegState& monster() {
    return *firstOf(ObjectMan::getPegs(), [](auto* peg) { return peg->isMonster(); });
  }
  static std::vector<int> plainPegs() {
    std::vector<int> indices;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!peg->isMonster()) indices.push_back(peg->index());
    }
    return indices;
  }

  Player player;
};

}  // namespace

TEST_F(SavedPegs, AreTheSameForTheSameSeed) {
  const auto boardOf = [&](std::uint64_t seed) {
    openBoard();
    populate(seed);
    return board();
  };
  const std::string first = boardOf(1);
  EXPECT_NE(boardOf(2), first);
  EXPECT_EQ(boardOf(1), first);
}

TEST_F(SavedPegs, OneTakesTheIndexAndPlaceOfAnother) {
  openBoard();
  populate();
  const int index = monster().index();
  const engine::Vec3 place = monster().object().worldPosition();
  const auto* drum = player.bed->content.find<PegDefinition>("Drum");
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegRemoved,
                                 PegRemovedData{.pegIndex = index,
                                                .replacementPegOnRemovalOverride = drum,
                                                .replacePassThroughData = {.health = 7}});
  player.bed->frames(2);
  const PegState* next = ObjectMan::getPeg(index);
  ASSERT_TRUE(next);
  EXPECT_EQ(next->definition(), drum);
  EXPECT_EQ(next->health(), 7);
  EXPECT_EQ(next->object().worldPosition(), place);
  DuskbannerStorage::saveGame(0);
  const std::string before = board();

  openBoard();
  ASSERT_TRUE(DuskbannerStorage::loadActiveBoard(0));
  EXPECT_EQ(board(), before);
}

TEST_F(SavedPegs, ComeBackAsTheyWereLeft) {
  openBoard();
  populate();
  const int count = ObjectMan::getPegCount();
  const std::vector<int> plain = plainPegs();
  ASSERT_GE(plain.size(), 2u);
  const int removed = plain[0], befriended = plain[1];
  monster().setHealth(2);
  ObjectMan::getPeg(befriended)
      ->boardActor()
      ->setBoardActorContextEntry("FRIEND", monster().boardActor());
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegRemoved, PegRemovedData{.pegIndex = removed});
  player.bed->frames(2);
  EXPECT_EQ(ObjectMan::getPegCount(), count - 1);
  const std::size_t seen = player.bed->engine->findAllByTag("peg").size();
  DuskbannerStorage::saveGame(0);

  openBoard();
  ASSERT_TRUE(DuskbannerStorage::loadActiveBoard(0));
  player.bed->frames(2);
  EXPECT_EQ(ObjectMan::getPegCount(), count - 1);
  EXPECT_EQ(ObjectMan::getPeg(removed), nullptr);
  EXPECT_EQ(player.bed->engine->findAllByTag("peg").size(), seen)
      << "what was removed isn't seen either";
  EXPECT_EQ(monster().health(), 2);
  const ContextEntry* itsFriend =
      ObjectMan::getPeg(befriended)->boardActor()->findContextEntry("FRIEND");
  ASSERT_TRUE(itsFriend);
  EXPECT_EQ(itsFriend->getBoardActorValue(), monster().boardActor());
}

// An older version may not have had them.
TEST_F(SavedPegs, MonstersHaveTodaysTriggersOfTheRules) {
  openBoard();
  populate();
  const TriggerBlock rule = monster().triggersByRules().at(0);
  const auto count = [&] {
    return std::ranges::count(monster().boardActor()->triggerBlocks(), rule.id, &TriggerBlock::id);
  };
  for (const bool isOlder : {false, true}) {
    if (isOlder) monster().boardActor()->removeTriggerBlock(rule.id, rule.level);
    DuskbannerStorage::saveGame(0);
    openBoard();
    ASSERT_TRUE(DuskbannerStorage::loadActiveBoard(0));
    EXPECT_EQ(count(), 1);
  }
}

TEST_F(SavedPegs, OfOldAreFoundByTheirOrder) {
  openBoard("board_practice");
  populate();
  const std::string before = board();
  ASSERT_FALSE(before.empty());
  for (PegState* peg : ObjectMan::getPegs()) peg->setPlaceholderId("");
  DuskbannerStorage::saveGame(0);

  openBoard("board_practice");
  ASSERT_TRUE(DuskbannerStorage::loadActiveBoard(0));
  EXPECT_EQ(board(), before);
}

TEST_F(SavedPegs, NoneLeftMeansNone) {
  openBoard();
  populate();
  for (PegState* peg : ObjectMan::getPegs()) {
    ObjectMan::unregisterPeg(peg->index());
    peg->object().destroy();
  }
  player.bed->frames(2);
  DuskbannerStorage::saveGame(0);

  openBoard();
  ASSERT_TRUE(DuskbannerStorage::loadActiveBoard(0));
  EXPECT_EQ(ObjectMan::getPegCount(), 0);
}
