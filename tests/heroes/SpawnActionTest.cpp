#include "app/events/Subscriptions.h"
#include "board/LittleBoard.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "heroes/actions/Action.h"

using namespace engine;
using namespace N_game;

namespace {

class Spawns : public LittleBoard {
 protected:
  void open(const std::string& actions) {
    folder
        .add("templates/feather.json",
             R"({ "name": "Feather", "components": [{ "BoardActor": {} }] })")
        .add("templates/egg.json", R"({ "name": "Egg", "components": [{ "BoardActor": {} }] })")
        .add("definitions/actions.json", "{ " + actions + R"(,
          "Yes": { "ConditionTrue": {} }, "No": { "ConditionNot": { "condition": "Yes" } } })");
    LittleBoard::open();
    cock = &makePeg("Monster", {20, 40, 0});
    cock->object().setAngle(30);
    cock->object().setScale({2, 2, 1});
  }
  void act(const char* action) {
    context.set("SOURCE", Ref<BoardActor>(cock));
    context.set("INSTIGATOR", Ref<BoardActor>(cock));
    context.set("LEVEL", 2);
    context.set("DIRECTION", Vec2(0, 1));
    bed->content.find<Action>(action)->trigger(context);
  }
  SceneObject* find(const char* name) { return bed->engine->findRoot(name); }

  BoardActor* cock = nullptr;
  BoardEventContext context;
};

struct RemovalWitness : Living {
  RemovalWitness() {
    events.join<&RemovalWitness::hear>(E_GameEvent::EGE_DestroyActorRequested, this);
  }
  void hear(const DestroyActorRequestedData& request) { heard = request; }

  DestroyActorRequestedData heard;
  Subscriptions events;
};

}  // namespace

TEST_F(Spawns, StandWhereTheyAreToldTo) {
  open(R"("Throw": { "SpawnBoardActorAction": { "boardActorPrefab": "feather",
            "initialOffset": [1, 0, 0], "offsetAlongDirection": 2, "rotateObjectToMatchDirection": true } },
          "Lay": { "SpawnBoardActorAction": { "boardActorPrefab": "egg", "spawnAtSource": true,
            "initialOffset": [9, 9, 0] } })");
  act("Throw");
  ASSERT_TRUE(find("Feather"));
  EXPECT_EQ(find("Feather")->worldPosition(), Vec3(21, 42, 0));
  EXPECT_NEAR(find("Feather")->angle(), 90, 0.01f);
  act("Lay");
  EXPECT_EQ(find("Egg")->worldPosition(), Vec3(20, 40, 0));
  EXPECT_NEAR(find("Egg")->angle(), 30, 0.01f);
  EXPECT_EQ(find("Egg")->scale(), Vec3(2, 2, 1));
}

TEST_F(Spawns, AreChosenByWhatHolds) {
  open(R"("Maybe": { "SpawnBoardActorAction": { "boardActorPrefab": "feather", "condition": "No",
            "additionalSpawnActorConditionPairs": [{ "condition": "Yes", "boardActorPrefab": "egg" }] } },
          "Never": { "SpawnBoardActorAction": { "boardActorPrefab": "feather", "condition": "No" } })");
  act("Never");
  EXPECT_FALSE(find("Feather"));
  act("Maybe");
  EXPECT_FALSE(find("Feather"));
  EXPECT_TRUE(find("Egg"));
}

TEST_F(Spawns, AreRememberedByNumberUntilTheyAreRemoved) {
  open(
      R"("Lay": { "SpawnBoardActorAction": { "boardActorPrefab": "egg", "contextReferenceKey": "EGG$" } },
          "Take": { "RemoveBoardActorAction": { "partnerSpawnAction": "Lay", "childActorKey": "OLDEST",
            "ownerChildContextEntryKey": "EGG$" } })");
  const auto eggs = [&] {
    std::vector<std::pair<std::string, BoardActor*>> found;
    for (const ContextEntry& entry : cock->contextEntries()) {
      if (entry.id().text().starts_with("EGG"))
        found.emplace_back(entry.id().text(), entry.getBoardActorValue());
    }
    return found;
  };
  act("Lay");
  act("Lay");
  const auto laid = eggs();
  ASSERT_EQ(laid.size(), 2u);
  EXPECT_NE(laid[0].second, laid[1].second);
  EXPECT_EQ(laid[0].second->findContextEntry("LEVEL")->getIntValue(), 2);

  RemovalWitness witness;
  context.set("OLDEST", Ref<BoardActor>(laid[0].second));
  act("Take");
  EXPECT_EQ(witness.heard.actor, laid[0].second);
  EXPECT_EQ(witness.heard.owner, cock);
  EXPECT_EQ(witness.heard.actorContextKey, laid[0].first);
}

// Its place is taken after it has been defeated, which the tally leaves out.
TEST_F(Spawns, TakeThePlaceOfAPeg) {
  open(R"("Turn": { "ReplacePegAction": { "pegToSpawn": "Peg", "targetPegKey": "SOURCE",
            "treatReplaceAsPegDefeated": true, "passHealthAndBuffsThroughToReplacement": true } })");
  RemovalWitness removal;
  act("Turn");
  EXPECT_EQ(removal.heard.actor, cock);
  EXPECT_EQ(removal.heard.replacementPegOnRemovalOverride, bed->content.find<PegDefinition>("Peg"));
  EXPECT_TRUE(removal.heard.alreadySentDefeatMessage);
  EXPECT_EQ(removal.heard.replacePassThroughData.health, 0);
  EXPECT_EQ(cock->health(), 0);
}
