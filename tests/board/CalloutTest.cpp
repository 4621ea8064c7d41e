#include "app/events/E_GameEvent.h"
#include "app/texts/StringTable.h"
#include "board/LittleBoard.h"
#include "board/callouts/Callout.h"
#include "board/callouts/CalloutMan.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "run/definitions/GameParams.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;

namespace {

// Every callout is named after its field of the CalloutMan.
class Callouts : public LittleBoard {
 protected:
  Callouts() {
    folder
        .add("definitions/callouts.json",
             R"({ "float": { "AnimationClip": { "length": 0.5, "tracks": [] } },
                  "endless": { "AnimationClip": { "length": 1, "loops": true, "tracks": [] } } })")
        .add("templates/callout.json", R"({ "components": [
          { "TextRenderer": { "text": "<^msg|^msg>" } }, { "AnimationPlayer": { "clips": ["float"] } },
          { "Callout": { "text": ".", "animation": "." } }] })")
        .add("templates/panel.json",
             R"({ "components": [{ "UIHeroModel": { "calloutAnchor": ".", "statusIconAnchor": ".",
            "calloutAnchorHealthbar": "Health", "calloutAnchorManabar": "Mana", "calloutAnchorXPbar": "XP" } }],
          "children": [{ "name": "Health", "position": [1, 0] }, { "name": "Mana", "position": [2, 0] },
                       { "name": "XP", "position": [3, 0] }] })");
    folder
        .add("templates/bound.json", R"({ "name": "bound", "template": "callout",
          "changes": { ".": { "set": { "Callout": { "constrainingBounds": [0, 0, 10, 5] } } } } })")
        .add("templates/endless.json", R"({ "template": "callout",
          "changes": { ".": { "set": { "AnimationPlayer": { "clips": ["endless"] } } } } })");
    folder.add("templates/points.json", R"({ "name": "points", "template": "callout",
          "changes": { ".": { "set": { "Callout": { "mergeDistance": 5, "distanceBesideHit": 3 } } } } })");
    for (const std::string name : {"dodged", "levelUp", "caught"}) {
      folder.add("templates/" + name + ".json", R"({ "template": "callout", "name": ")" + name +
                                                    R"(", "changes": { ".": { "set": {
          "Callout": { "lineHeight": 4 } } } } })");
    }
    std::string fields;
    for (const std::string name :
         {"heroHealthUp", "heroHealthDown", "heroManaUp", "heroManaDown", "heroXPUp",
          "heroPoisonHealthDown", "heroEvaded", "enemyHealthUp", "enemyHealthDown",
          "enemyShockHealthDown", "pegScore", "immune"}) {
      folder.add("templates/" + name + ".json",
                 R"({ "template": "callout", "name": ")" + name + R"(" })");
      fields += (fields.empty() ? "\"" : ", \"") + name + "Callout\": \"" + name + "\"";
    }
    folder.add("templates/callouts.json",
               R"({ "components": [{ "CalloutMan": { )" + fields + " } }] }");
    open();
    make("callouts");
    make("panel");
  }
  ~Callouts() override {
    GameParams::init(nullptr, nullptr);
    N_application::StringTable::reset();
  }

  engine::SceneObject& make(const char* name) {
    return bed->engine->instantiate(*bed->content.find<engine::Template>(name));
  }

  // What is shown, with its place; then it is wiped away.
  std::vector<std::string> shown() {
    std::vector<std::string> all;
    for (Callout* callout : bed->engine->findAll<Callout>()) {
      engine::SceneObject& object = callout->object();
      const engine::Vec3 place = object.worldPosition();
      all.push_back(object.name() + " " + object.get<engine::TextRenderer>()->text() + " at " +
                    std::to_string(std::lround(place.x)) + "," +
                    std::to_string(std::lround(place.y)));
      object.destroyNow();
    }
    return all;
  }
  std::vector<std::string> after(BoardActor& target, E_HealthModificationReason reason, float delta,
                                 E_DamageType type) {
    target.modifyHealth({.reason = reason, .amount = delta, .type = type, .target = &target});
    return shown();
  }
};

}  // namespace

TEST_F(Callouts, TellHowHealthManaAndExperienceChange) {
  using Reason = E_HealthModificationReason;
  using Type = E_DamageType;
  folder.add("strings/EN/Scene.txt", "p_decimal\n.\n;\n");
  N_application::StringTable::load(N_application::E_StringTable::Scene);
  BoardActor& monster = makePeg("Monster", {20, 30, 0});
  EXPECT_THAT(after(*heroActor, Reason::Impact, -12, Type::Poison),
              ElementsAre("heroPoisonHealthDown <-12|-12> at 1,0"));
  EXPECT_THAT(after(*heroActor, Reason::Impact, 5, Type::Physical),
              ElementsAre("heroHealthUp <+5|+5> at 1,0"));
  EXPECT_THAT(after(*heroActor, Reason::Impact, -2.5f, Type::Physical),
              ElementsAre("heroHealthDown <-2.5|-2.5> at 1,0"));
  EXPECT_THAT(after(*heroActor, Reason::GameInit, -1, Type::Physical), IsEmpty());
  EXPECT_THAT(after(monster, Reason::Impact, -3, Type::Shock),
              ElementsAre("enemyShockHealthDown <-3|-3> at 20,30"));
  EXPECT_THAT(after(makePeg("Secretive"), Reason::Impact, -3, Type::Physical), IsEmpty());
  EXPECT_THAT(after(makePeg("Peg"), Reason::Impact, -3, Type::Physical), IsEmpty());

  heroActor->modifyMana({E_ManaModificationReason::Impact, -3, heroActor, heroActor, heroActor});
  EXPECT_THAT(shown(), ElementsAre("heroManaDown <-3|-3> at 2,0"));
  hero->state().modifyXp(40, E_Source::ES_Peg, 1);
  EXPECT_THAT(shown(), ElementsAre("heroXPUp <+40|+40> at 3,0"));
  hero->state().modifyXp(40, E_Source::ES_GameInit, -1);
  EXPECT_THAT(shown(), IsEmpty());
}

TEST_F(Callouts, AppearWhereTheHeroIsSeen) {
  const auto* evaded = bed->content.find<engine::Template>("heroEvaded");
  hero->object().setPosition({10, -2, 0});
  ASSERT_TRUE(CalloutMan::spawnCallout(evaded, heroActor, "!"));
  EXPECT_THAT(shown(), ElementsAre("heroEvaded <!|!> at 12,-1"));
  CalloutMan::spawnCallout(bed->content.find<engine::Template>("bound"), heroActor, "!");
  EXPECT_THAT(shown(), ElementsAre("bound <!|!> at 10,0"));

  HeroModel& model = *ObjectMan::getHeroModel();
  model.object().setWorldPosition({0, 90, 0});
  model.loadIntoBallista();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroEvaded);
  EXPECT_THAT(shown(), ElementsAre("heroEvaded <^msg|^msg> at 2,91"));
  CalloutMan::spawnCallout(bed->content.find<engine::Template>("bound"), heroActor, "!");
  EXPECT_THAT(shown(), ElementsAre("bound <!|!> at 2,5"));
}

TEST_F(Callouts, StandBesideWhatWasHitAndAddUpWhereTheyMeet) {
  const auto* points = bed->content.find<engine::Template>("points");
  BoardActor& peg = makePeg("Peg", {20, 30, 0});
  BoardActor& other = makePeg("Peg", {20, 50, 0});
  hero->object().setPosition({16, 36, 0});  // comes from the left
  CalloutMan::spawnCallout(points, &peg, "+5");
  CalloutMan::spawnCallout(points, &peg, "+10");
  CalloutMan::spawnCallout(points, &peg, "Ow!");
  CalloutMan::spawnCallout(points, &peg, "Ow!");  // says it again
  CalloutMan::spawnCallout(points, &other, "+5");
  EXPECT_THAT(shown(), ElementsAre("points <+15|+15> at 23,30", "points <Ow!|Ow!> at 23,30",
                                   "points <+5|+5> at 23,50"));

  for (const char* change : {"-6", "+2"}) CalloutMan::spawnCallout(points, &peg, change);
  EXPECT_THAT(shown(), ElementsAre("points <-4|-4> at 23,30"));
  for (const char* change : {"+8", "-6"}) CalloutMan::spawnCallout(points, &peg, change);
  EXPECT_THAT(shown(), ElementsAre("points <+2|+2> at 23,30"));

  CalloutMan::spawnCallout(points, &peg, "-25");
  hero->object().setPosition({24, 24, 0});  // and back from the right
  CalloutMan::spawnCallout(points, &peg, "-28");
  EXPECT_THAT(shown(), ElementsAre("points <-53|-53> at 17,30"));
}

TEST_F(Callouts, OfWordsAreReadOneUnderTheOther) {
  const auto say = [&](const char* word, float x) {
    hero->object().setPosition({x, 50, 0});
    CalloutMan::spawnCallout(bed->content.find<engine::Template>(word), heroActor, "!");
  };
  say("dodged", 10);
  say("levelUp", 13);
  say("caught", 11);
  say("caught", 60);
  EXPECT_THAT(shown(), ElementsAre("dodged <!|!> at 12,51", "levelUp <!|!> at 15,47",
                                   "caught <!|!> at 13,43", "caught <!|!> at 62,51"));
}

TEST_F(Callouts, EndWithTheirClip) {
  for (int i = 0; i < 3; ++i) CalloutMan::spawnPegScore({0, 0, 0}, 10, false);
  bed->frames(28);
  EXPECT_EQ(bed->engine->findAll<Callout>().size(), 3u);
  bed->frames(4);
  EXPECT_THAT(shown(), IsEmpty());
}

TEST_F(Callouts, ThatWouldNeverEndAreRefused) {
  EXPECT_THROW(make("endless"), engine::ContentError);
}

TEST_F(Callouts, SaySeveralThingsInTheirTime) {
  struct Case {
    std::string settings;
    std::vector<std::string> said;  // within 6.5 seconds, with the second; exits open at 3
  };
  for (const Case& c : std::vector<Case>{
           {R"("initialDelay": 2)", {"2 a", "3 b", "4 c"}},
           {R"("initialDelay": 2, "loopCallouts": true)", {"2 a", "3 b", "4 c", "5 a", "6 b"}},
           {R"("initialDelay": 2, "waitUntilExitsPresented": true)", {"5 a", "6 b"}},
           {R"("shouldSpawnOnePerRoundStart": true)", {"1 a"}}}) {
    ContentFolder own;
    own.add("speaker.json", R"({ "components": [{ "CalloutSpawningHelper": { "calloutGO": "callout",
      "messages": ["a", "b", "c"], "delayBetweenCallouts": 0.99, )" +
                                c.settings + " } }] }");
    const engine::Template speaker(own.path() / "speaker.json");
    engine::SceneObject& object = bed->engine->instantiate(speaker);
    std::vector<std::string> said;
    for (int frame = 0; frame < 6.5f * 60; ++frame) {
      if (frame == 60) GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundBeginning);
      if (frame == 180) GameEventDispatcher::fireEvent(E_GameEvent::EGE_ExitsRevealed);
      bed->frames();
      for (Callout* callout : bed->engine->findAll<Callout>()) {
        said.push_back(std::to_string(frame / 60) + " " +
                       callout->object().get<engine::TextRenderer>()->text());
        callout->object().destroyNow();
      }
    }
    EXPECT_EQ(said, c.said) << c.settings;
    object.destroyNow();
  }
}

TEST_F(Callouts, AreSwitchedOffForTests) {
  TestDefinition test;
  GameParams::init(nullptr, &test);
  test.disableUIHeroCallouts = true;
  BoardActor& monster = makePeg("Monster");
  EXPECT_THAT(after(*heroActor, E_HealthModificationReason::Impact, -1, E_DamageType::Physical),
              IsEmpty());
  EXPECT_TRUE(CalloutMan::spawnImmuneCallout(monster));
  test.disableCallouts = true;
  EXPECT_FALSE(CalloutMan::spawnImmuneCallout(monster));
  EXPECT_FALSE(CalloutMan::spawnGoldScore({0, 0, 0}, 5));
}
