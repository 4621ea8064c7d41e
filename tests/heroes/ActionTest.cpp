/*
 * Triggers single actions from JSON on a small board and looks at what they cause: sounds,
 * callouts, animations and achievements. A test passes its actions to open(), which writes the
 * content and then builds the board with an AudioMan and a CalloutMan. After that act() finds an
 * action by name, triggers it with a TARGET and lets the bed run, and the test reads the outcome
 * from the scene, the sound device or a scripted service.
 */
#include "board/LittleBoard.h"
#include "board/callouts/Callout.h"
#include "board/callouts/CalloutMan.h"
#include "board/events/BoardEventContext.h"
#include "engine/animation/Animator.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroState.h"
#include "heroes/actions/Action.h"
#include "presentation/sound/AudioMan.h"
#include "services/ScriptedGamesService.h"
#include "services/achievements/AchievementTracker.h"

using namespace N_game;
using testing::ElementsAre;
using testing::IsEmpty;
using testing::UnorderedElementsAre;

namespace {

// Real recordings of the game, so that they sound for a while.
class Actions : public LittleBoard {
 protected:
  // The sounds and definitions have to be in the folder before LittleBoard::open() reads it. The
  // two managers come after it, since the audio template is looked up in the loaded content.
  void open(const std::string& actions) {
    for (const char* sound : {"bell", "bumper", "metal-1", "metal-2"}) {
      const std::string file = "sounds/" + std::string(sound) + ".wav";
      std::filesystem::create_directories(folder.path() / "sounds");
      std::filesystem::copy(
          std::filesystem::path(CONTENT_FOLDER) / "sounds/board" / (std::string(sound) + ".wav"),
          folder.path() / file);
    }
    folder
        .add(
            "definitions/sound.json",
            R"({ "Music": { "SoundGroup": {} }, "Slowed": { "SoundGroup": {} }, "Steady": { "SoundGroup": {} } })")
        .add("templates/audio.json", R"({ "components": [{ "AudioMan": {
          "musicMixer": "Music", "sfxMixer": "Slowed", "sfxNoSlowMoMixer": "Steady" } }] })")
        .add("templates/callout.json", R"({ "components": [
          { "TextRenderer": { "text": "^msg" } }, { "Callout": { "text": "." } }] })")
        .add("definitions/actions.json", "{ " + actions + " }");
    LittleBoard::open();
    bed->engine->instantiate(*bed->content.find<engine::Template>("audio"));
    engine::SceneObject::make("Callouts").add<CalloutMan>();
  }

  // A null target is still stored under TARGET, as an empty reference, so tests can also see what
  // an action does when it is aimed at nobody.
  void act(const char* action, BoardActor* target) {
    BoardEventContext context;
    context.set("TARGET", engine::Ref<BoardActor>(target));
    bed->content.find<Action>(action)->trigger(context);
    bed->frames();
  }
  std::vector<std::string> heard() const {
    std::vector<std::string> clips;
    for (const auto& [voice, playing] : bed->sound.playing) clips.push_back(playing.clip->name());
    return clips;
  }
};

}  // namespace

TEST_F(Actions, PlaySounds) {
  open(R"("Ring": { "PlaySoundAction": { "clip": "bell", "clipRogueVoice": "metal-1" } },
          "Shout": { "PlaySoundAction": { "clipRogueVoice": "metal-2", "volume": { "baseValue": 0.5 } } },
          "Chime": { "PlaySoundAction": { "clip": "bumper", "notInterruptible": true } },
          "Any": { "PlaySoundAction": { "clip": "bell", "randomClipPool": ["metal-1", "metal-2"], "pitchVariation": [1.5, 1.6] } })");
  BoardActor &peg = makePeg("Peg"), &other = makePeg("Peg");
  act("Ring", heroActor);
  EXPECT_THAT(heard(), ElementsAre("metal-1")) << "the wizard has the rogue's voice";
  act("Shout", heroActor);
  EXPECT_THAT(heard(), ElementsAre("metal-2")) << "a hero says one thing at a time";
  EXPECT_FLOAT_EQ(bed->sound.playing.begin()->second.tone.gain, 0.5f);
  // The warrior gets "bell" because he doesn't use the rogue's clip. The wizard's "metal-2" goes
  // on, as a new sound cuts off only one of the same target.
  act("Ring", enter("Warrior"));
  EXPECT_THAT(heard(), UnorderedElementsAre("metal-2", "bell")) << "without a voice, the sound";

  // Time for the earlier sounds to run out, so that the next check hears nothing but the chimes.
  bed->frames(180);
  act("Chime", &peg);
  act("Chime", &other);
  // The peg's first chime still sounds, and being uninterruptible it leaves no room for a second.
  // Three calls thus give two sounds.
  act("Chime", &peg);
  EXPECT_THAT(heard(), ElementsAre("bumper", "bumper")) << "one for each of the two";

  bed->frames(180);
  std::set<std::string> clips;
  // Twelve draws make it very likely that both clips of the pool turn up: at even chances one
  // would be missing once in 2048 runs. The "bell" of the action must not be heard, as the pool
  // takes its place.
  for (int i = 0; i < 12; ++i) {
    act("Any", nullptr);
    // The sounds of earlier rounds may still be playing, so the one just started is taken from the
    // end.
    const auto& newest = bed->sound.playing.rbegin()->second;
    clips.insert(newest.clip->name());
    EXPECT_THAT(newest.tone.pitch, testing::AllOf(testing::Ge(1.5f), testing::Le(1.6f)));
  }
  EXPECT_THAT(clips, ElementsAre("metal-1", "metal-2"));
}

// The pool's sources are shared: what plays there now may be somebody else's.
TEST_F(Actions, CutOffOnlyTheTargetsOwnLastSound) {
  open(R"("Ring": { "PlaySoundAction": { "clip": "bell" } },
          "Chime": { "PlaySoundAction": { "clip": "bumper", "notInterruptible": true } })");
  BoardActor& peg = makePeg("Peg");
  act("Chime", &peg);
  // Gives the first bumper time to end, so that the bell can get the source it used. The peg's
  // next chime must neither stop that bell nor take it for its own sound and stay silent.
  bed->frames(60);
  act("Ring", nullptr);
  act("Chime", &peg);
  EXPECT_THAT(heard(), UnorderedElementsAre("bell", "bumper"));
}

TEST_F(Actions, SpawnCallouts) {
  open(R"("Say": { "SpawnCalloutAction": { "callout": "callout", "message": "+10" } },
          "Count": { "SpawnCalloutAction": { "callout": "callout", "message": "+10", "insertStatValue": true,
                                             "valueToInsert": { "baseValue": 12.7 } } })");
  BoardActor& peg = makePeg("Peg");
  act("Say", &peg);
  // The number takes the place of the message and loses its fraction: 12.7 is shown as "12",
  // without the "+10".
  act("Count", &peg);
  // Without a target there is no callout, which is why only two are found below.
  act("Say", nullptr);
  std::vector<std::string> said;
  for (Callout* callout : bed->engine->findAll<Callout>()) {
    said.push_back(callout->object().get<engine::TextRenderer>()->text());
  }
  EXPECT_THAT(said, ElementsAre("+10", "12"));
}

TEST_F(Actions, AnimateWhateverTheyAreAimedAt) {
  open(R"("Wave": { "SetAnimationTriggerAction": {
              "triggerName": "Wave", "boolName": "Proud", "boolValue": true } },
          "Hit": { "SetAnimationTriggerAction": { "pegAnimationType": "Hit" } })");
  // The animator sits on a child of the object, so the action has to look below its target. The
  // return type is spelled out because the lambda would otherwise return a copy instead of the
  // animator itself.
  const auto addLooks = [&](engine::SceneObject& object) -> engine::Animator& {
    engine::SceneObject& looks =
        bed->engine->instantiate(*bed->content.find<engine::Template>("looks"), &object);
    return *looks.get<engine::Animator>();
  };
  BoardActor& peg = makePeg("Peg");
  engine::Animator& pegLooks = addLooks(peg.object());
  act("Wave", &peg);
  EXPECT_EQ(pegLooks.state(), "waves");

  // An animation type for pegs leaves a hero as he was. Only the named trigger moves him, and it
  // sets the bool in the same go.
  act("Hit", heroActor);
  const auto& heroLooks = *heroActor->object().getInChildren<engine::Animator>();
  EXPECT_EQ(heroLooks.state(), "rests");
  act("Wave", heroActor);
  EXPECT_EQ(heroLooks.state(), "waves");
  EXPECT_TRUE(heroLooks.getBool("Proud"));

  // The banner is a plain scene object without a BoardActor, so act() can't aim at it and the
  // context is filled by hand.
  engine::SceneObject& banner = engine::SceneObject::make("Banner");
  engine::Animator& bannerLooks = addLooks(banner);
  BoardEventContext context;
  context.set("TARGET", engine::Ref<engine::SceneObject>(&banner));
  bed->content.find<Action>("Wave")->trigger(context);
  bed->frames();
  EXPECT_EQ(bannerLooks.state(), "waves");
}

TEST_F(Actions, TellOfRareDeeds) {
  open(R"("Steal": { "PostAchievementAction": { "actionAchievement": "InterceptOrcShamanMagic" } },
          "Pop": { "PostAchievementAction": { "actionAchievement": "Bubbles" } })");
  // The service and the tracker have to stand before the deeds are done. The names in the actions
  // differ from those of the achievements, so the check goes through the same table of ids as the
  // game.
  ScriptedGamesService service;
  engine::SceneObject::make("Achievements").add<AchievementTracker>();
  act("Steal", heroActor);
  act("Pop", heroActor);
  EXPECT_THAT(service.achievements,
              UnorderedElementsAre(GPGAchievementProvider::getGPGId("ach_ShamanHealSteal"),
                                   GPGAchievementProvider::getGPGId("ach_BubbleFrog")));
}
