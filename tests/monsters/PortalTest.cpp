/*
 * Lets summoners with a portal release demons and checks when they come, how many there are, and
 * what the demons do. The fixture writes the portal's animation and the templates as JSON, and
 * summon() hangs a portal under a monster peg. The tests then drive it through the summoner's
 * SUMMONCOUNT entry and by running frames. Demons are told apart by the instigator in their
 * context.
 */
#include "GameEventDiary.h"
#include "board/LittleBoard.h"
#include "board/events/ContextNamespace.h"
#include "board/events/StageEvents.h"
#include "engine/animation/Animator.h"
#include "monsters/helpers/SummonerPortalDemonController.h"

using namespace engine;
using namespace N_game;

namespace {

// Monsters with a portal that takes two steps to open, and then lets a demon out each second.
class Portals : public LittleBoard {
 protected:
  void SetUp() override {
    // Only the clip "open" is named as spawnOKClip, so a portal that is merely ajar lets nobody
    // out. Time and count intervals have equal ends, which leaves nothing to chance.
    folder
        .add("definitions/portal.json", R"({
          "portal": { "AnimatorDefinition": { "states": [{ "name": "shut" }, { "name": "ajar", "clip": "ajar" }, { "name": "open", "clip": "open" }],
            "any": [{ "to": "ajar", "on": "1" }, { "to": "open", "on": "2" }] } },
          "ajar": { "AnimationClip": { "length": 1, "loops": true, "tracks": [{ "property": "angle", "keys": [[0, 0]] }] } },
          "open": { "AnimationClip": { "length": 1, "loops": true, "tracks": [{ "property": "angle", "keys": [[0, 0]] }] } },
          "Release": { "SpawnBoardActorAction": { "boardActorPrefab": "demon" } } })")
        .add("templates/demon.json", R"({ "name": "Demon", "components": [{ "BoardActor": {} },
          { "SummonerPortalDemonController": { "speedInterval": [20, 20], "turnSpeedInterval": [4, 4] } }] })")
        .add("templates/portal.json",
             R"({ "components": [{ "Animator": { "definition": "portal" } },
          { "PlaySoundPoolHelper": {} }, { "SummonerPortalSpawner": { "playSoundHelper": ".", "spawnSoundPool": "none", "portalAnimator": ".", "spawnOKClip": "open", "spawnDemonAction": "Release",
            "spawnTimeInterval": [1, 1], "spawnCountInterval": [2, 2], "maxSpawnedCount": 3 } }] })");
    open();
    // A frame lasts a tenth of a second, so frames(50) covers five spawn intervals of one second.
    bed->clock.step = 0.1f;
    hero->object().setPosition({0, 50, 0});
  }

  BoardActor& summon(const Vec3& position) {
    BoardActor& summoner = makePeg("Monster", position);
    SceneObject& portal = bed->engine->instantiate(*bed->content.find<Template>("portal"));
    portal.setParent(&summoner.object());
    summoner.setIntContextEntry("REQUIREDSUMMONCOUNT", 2);
    return summoner;
  }
  // Expects each demon on the board to carry KEY_INSTIGATOR, as those released by a portal do.
  std::vector<SceneObject*> demonsOf(const BoardActor& summoner) {
    std::vector<SceneObject*> found;
    for (auto* demon : bed->engine->findAll<SummonerPortalDemonController>()) {
      const auto* owner =
          demon->object().get<BoardActor>()->findContextEntry(ContextNamespace::KEY_INSTIGATOR);
      if (owner->getBoardActorValue() == &summoner) found.push_back(&demon->object());
    }
    return found;
  }
};

}  // namespace

TEST_F(Portals, OpenWithTheCountAndKeepToTheirLimit) {
  BoardActor& summoner = summon({20, 50, 0});
  summoner.setIntContextEntry("SUMMONCOUNT", 1);
  bed->frames(40);
  EXPECT_EQ(demonsOf(summoner).size(), 0u);
  // The count now equals REQUIREDSUMMONCOUNT. The limit of 3 is compared before a pair is
  // released, so the total may pass it: 0 and 2 allow another pair, 4 does not.
  summoner.setIntContextEntry("SUMMONCOUNT", 2);
  bed->frames(50);
  EXPECT_EQ(demonsOf(summoner).size(), 4u) << "2, then 2 more, since 2 are fewer than 3";
}

TEST_F(Portals, CountOnlyTheirOwnDemons) {
  BoardActor& one = summon({20, 50, 0});
  BoardActor& other = summon({-20, 50, 0});
  one.setIntContextEntry("SUMMONCOUNT", 2);
  other.setIntContextEntry("SUMMONCOUNT", 2);
  bed->frames(50);
  // With a shared count, the other's 4 demons would already exceed 3 and nobody would replace
  // those destroyed here. The loop runs over a returned list, so destroying them does not disturb
  // it.
  for (SceneObject* demon : demonsOf(one)) demon->destroyNow();
  bed->frames(50);
  EXPECT_EQ(demonsOf(one).size(), 4u);
  EXPECT_EQ(demonsOf(other).size(), 4u);
}

TEST_F(Portals, DemonsFollowTheHeroUntilTheFinale) {
  SceneObject& demon =
      bed->engine->instantiate(*bed->content.find<Template>("demon"), {60, 90, 0}, noRotation);
  // The Ref turns false when the object is destroyed, so it can be asked after the finale, when
  // the plain reference may no longer be used.
  const Ref<SceneObject> there = &demon;
  bed->frames(60);
  ASSERT_TRUE(there);
  // It starts about 72 away, from 60 across and 40 up, so being within 12 means that it has
  // followed.
  EXPECT_LT(glm::distance(demon.worldPosition(), hero->object().worldPosition()), 12);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinaleStarted, FinaleStartedData{});
  bed->frames(80);
  EXPECT_FALSE(there);
}
