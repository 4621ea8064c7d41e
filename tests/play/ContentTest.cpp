#include "TestBed.h"
#include "engine/objects/SceneReader.h"

using namespace engine;

// Whatever is wrong anywhere in the game's content is named with its file and line.
TEST(Content, OfTheGameHasNoMistakes) {
  const TestBed bed(CONTENT_FOLDER);
  try {
    checkScenes(bed.content);
  } catch (const ContentError& mistakes) {
    FAIL() << mistakes.what();
  }
}

// All at once, those of a template only once
TEST(Content, TellsAllMistakesOfScenesAndTemplates) {
  ContentFolder folder;
  folder.add("templates/moth.json", R"({ "wings": 2 })")
      .add("scenes/dusk.json", R"({ "objects": [{ "template": "moth" }] })")
      .add("scenes/night.json", "{}");
  const TestBed bed(folder.path());
  try {
    checkScenes(bed.content);
    ADD_FAILURE() << "finds nothing";
  } catch (const ContentError& mistakes) {
    EXPECT_STREQ(mistakes.what(),
                 "scenes/night.json:1: a scene needs \"objects\"\n"
                 "templates/moth.json:1: an object has no \"wings\"");
  }
}

TEST(Content, NamesTheFileOfAMistake) {
  struct Case {
    std::string file, text, mistake;
  };
  const std::string play = R"({ "objects": [{ "template": "outer" }] })";
  for (
      const Case& c : std::vector<Case>{
          {"strings/EN/Scene.txt", "s_play\nPlay\ns_quit\nQuit\n;",
           "strings/EN/Scene.txt: \"s_play\" lacks its line \";\""},
          {"strings/EN/Scene.txt", "play\nPlay\nquit\nQuit\n",
           "strings/EN/Scene.txt: no text ends with a line \";\""},
          {"definitions/hero.json",
           "{ \"Imp\": { \"DefaultChallenge\": {\n\"playerFacingDescription\": \"s_imp\" } } }",
           "definitions/hero.json:2: there is no text \"s_imp\" in strings/EN"},
          {"definitions/imp.json",
           "{ \"Imp\": { \"PegDefinition\": {\n\"displayName\": \"s_imp\" } } }",
           "definitions/imp.json:2: there is no text \"s_imp\" in strings/EN"},
          {"definitions/imp.json",
           "{ \"Prank\": { \"Ability\": {\n\"playerFacingName\": \"s_prank\" } } }",
           "definitions/imp.json:2: there is no text \"s_prank\" in strings/EN"},
          {"templates/inner.json",
           "{ \"children\": [{ \"template\": \"plain\" },\n{ \"template\": \"outer\" }] }",
           "templates/inner.json:2: the template \"outer\" holds itself"},
          {"templates/plain.json",
           R"({ "components": [{ "StringTableUITextHelper": { "table": "Scene", "stringId": "s_imp" } }] })",
           "templates/plain.json:1: there is no text \"s_imp\" in strings/EN/Scene.txt"},
          {"scenes/play.json", R"({ "objects": [{ "template": "Plan" }] })",
           "scenes/play.json:1: there is no Template \"Plan\", but \"plain\""},
          {"scenes/play.json", R"({ "objects": [{ "template": "castle" }] })",
           "scenes/play.json:1: there is no Template \"castle\""},
          // What would stop a player much later
          {"definitions/game.json",
           R"({ "Game": { "GameDefinition": { "heroDefinitions": [], "tutorialNodeDef": null,
             "biomeNodeLists": [], "eliteRoomsAll": [], "eliteRoomsFallback": [], "monsterPointsPerRoom": [] } } })",
           "definitions/game.json:1: there are four heroes"},
          {"definitions/pegs.json",
           R"({ "Moth": { "PegDefinition": { "maxHealth": { "baseValue": -4 } } } })",
           "definitions/pegs.json:1: nobody's health is below 0"},
          {"definitions/pegs.json",
           "{ \"Moth\": { \"PegDefinition\": { \"maxHealth\": { \"baseValue\": 4 } } },\n"
           "\"Flea\": { \"like\": \"Moth\", \"PegDefinition\": { \"maxHealth\": { \"baseValue\": "
           "-4 } } } }",
           "definitions/pegs.json:2: nobody's health is below 0"},
          {"definitions/pegs.json",
           R"({ "Moth": { "PegDefinition": { "maxHealth": { "baseValue": 4 }, "startingTriggers": { "id": "moth", "triggers": [{
             "boardEvent": "ActorHealthModified",
             "condition": { "ConditionActorEquals": { "leftKey": "SELF", "rightKey": "TARGET" } },
             "actions": [{ "DamageAction": { "targetActorKey": "SELF", "damageDerivationMethod": "ActionStat",
               "healthModificationReason": "Buff" } }] }] } } } })",
           "definitions/pegs.json:1: whoever is hurt for being hurt is hurt without end"},
          {"definitions/hero.json",
           R"({ "Imp": { "HeroDefinition": { "type": "EH_Rogue", "nameId": "s_play", "model": "plain",
             "stats": [{ "type": "MaxHealth", "baseValue": -1 }] } } })",
           "definitions/hero.json:2: nobody's health is below 0"},
          {"definitions/rooms.json",
           R"({ "Attic": { "NodeDefinition": { "backgroundSceneDefintion": [],
             "boardSceneIds": ["play", "attic"] } } })",
           "definitions/rooms.json:2: there is no scene \"attic\""},
          {"definitions/rooms.json",
           R"({ "Attic": { "NodeDefinition": { "backgroundSceneDefintion": [], "boardSceneIds": [] } } })",
           "definitions/rooms.json:1: there must be a scene"},
          {"definitions/rewards.json",
           R"({ "ForGold": { "UnlockableRewardListDefinition": { "unlockableRewards": [
             { "scoreThreshold": 900, "relicToUnlock": "EasyMode" }, { "scoreThreshold": 500, "relicToUnlock": "QuickShot" }] } } })",
           "definitions/rewards.json:1: the thresholds must rise, from above 0"},
          {"templates/plain.json",
           R"({ "components": [{ "RunReviewPanel": { "panelTiers": [".", ".", "."] } }, { "RunReviewWheel": { "wiggler": ".", "panels": [".", "."],
             "wigglerStartRotationTriggerAngle": 0, "wigglerEndRotationTriggerAngle": 180,
             "wigglerRotationLerpCurve": [[0, -1], [1, -1]] } }] })",
           "templates/plain.json:1: would never settle: the \"wigglerRotationLerpCurve\" lets the "
           "wiggler never hang"}}) {
    ContentFolder folder;
    folder.add("strings/EN/Scene.txt", "s_play\nPlay\n;")
        .add("templates/plain.json", "{}")
        .add("templates/inner.json", R"({ "template": "plain" })")
        .add("templates/outer.json", R"({ "children": [{ "template": "inner" }] })")
        .add("scenes/play.json", play)
        .add(c.file, c.text);
    try {
      const TestBed bed(folder.path());
      SceneReader(bed.content).readScene(*bed.content.readScene("play"));
      ADD_FAILURE() << c.mistake;
    } catch (const ContentError& error) {
      EXPECT_EQ(error.what(), c.mistake);
    }
  }
}
