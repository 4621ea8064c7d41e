#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/LittleBoard.h"
#include "board/events/StageEvents.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundGroup.h"
#include "engine/text/Letters.h"
#include "physics/world/SimulationTime.h"
#include "play/Player.h"
#include "presentation/sound/AudioMan.h"
#include "run/dialogs/DialogVoice.h"

using namespace N_game;

namespace {

// Each snapshot turns the whole mix down by so many decibels: that tells which one counts.
class Audio : public LittleBoard {
 protected:
  Audio() {
    const std::filesystem::path sounds = std::filesystem::path(CONTENT_FOLDER) / "sounds/board";
    std::filesystem::create_directories(folder.path() / "sounds");
    for (const char* name : {"bell", "wall", "gale"}) {
      std::filesystem::copy(sounds / (std::string(name) + ".wav"), folder.path() / "sounds");
    }
    std::string definitions =
        R"({ "All": { "SoundGroup": { "parameter": "MasterVolume" } }, "Plain": { "SoundSnapshot": {} })";
    for (const auto& [name, volume] : std::vector<std::pair<std::string, int>>{
             {"Slow", -10}, {"Nearly", -20}, {"Won", -30}, {"Out", -40}, {"Weak", -50}}) {
      definitions += ", \"" + name +
                     R"(": { "SoundSnapshot": { "changes": [{ "group": "All", "volume": )" +
                     std::to_string(volume) + " }] } }";
    }
    folder.add("definitions/sound.json", definitions + " }")
        .add("templates/audio.json", R"({ "components": [{ "AudioMan": {
          "musicMixer": "All", "musicVictoryMixer": "All", "sfxMixer": "All", "sfxNoSlowMoMixer": "All",
          "mixerSnapshotNormal": "Plain", "mixerSnapshotSlowMo": "Slow",
          "mixerSnapshotVictoryAnticipation": "Nearly", "mixerSnapshotVictory": "Won",
          "mixerSnapshotVictoryOut": "Out", "mixerSnapshotDeathPending": "Weak",
          "startingMusic": "gale", "victoryMusicInto": "wall", "victoryMusicLoop": "gale",
          "maxAudioSources": 3 } }, { "DialogVoice": { "clips": ["bell", "wall", "gale"] } }] })");
    open();
    bed->engine->instantiate(*bed->content.find<engine::Template>("audio"));
    audio = AudioMan::singleton();
    bed->frames();
  }
  ~Audio() override { SimulationTime::reset(); }

  const engine::SoundClip* clip(const char* name) {
    return bed->content.find<engine::SoundClip>(name);
  }

  int decibels() {
    bed->frames(30);  // every change but that to the map is done by then
    const auto* all = bed->content.find<engine::SoundGroup>("All");
    return static_cast<int>(std::lround(20 * std::log10(bed->sound.mixer().toneOf(all).gain)));
  }

  AudioMan* audio = nullptr;
};

}  // namespace

TEST_F(Audio, StartsTheSameClipTwiceAtMostAndThenCutsWhatIsNearlyOver) {
  engine::SoundSource* first = audio->playSFXClip(clip("bell"));
  engine::SoundSource* second = audio->playSFXClip(clip("bell"));
  EXPECT_NE(first, second);
  EXPECT_EQ(audio->playSFXClip(clip("bell")), second);
  EXPECT_EQ(audio->playSFXClip(clip("bell")), second);

  engine::SoundSource* shortest = audio->playSFXClip(clip("wall"));
  EXPECT_NE(shortest, first);
  EXPECT_NE(shortest, second);
  EXPECT_EQ(audio->playSFXClip(clip("gale")), shortest) << "all three are taken";
}

TEST_F(Audio, PutsTheLastOfManyInFront) {
  for (const char* name : {"bell", "wall", "gale"}) audio->playInFront(clip(name));
  bed->frames();
  std::map<const engine::SoundClip*, float> gains;
  for (const auto& [voice, playing] : bed->sound.playing) {
    if (!playing.tone.loops) gains[playing.clip] = playing.tone.gain;
  }
  EXPECT_EQ(gains, (std::map<const engine::SoundClip*, float>{
                       {clip("bell"), 0.25f}, {clip("wall"), 0.5f}, {clip("gale"), 1}}));
}

TEST_F(Audio, NobodyStammers) {
  auto& voice = *audio->object().get<DialogVoice>();
  const engine::SoundClip* last = nullptr;
  voice.begin(std::vector<engine::LineBreak>(4000));
  for (std::size_t letters = 100; letters < 4000; letters += 100) {
    voice.follow(letters);
    bed->frames();
    const engine::SoundClip* syllable = bed->sound.playing.rbegin()->second.clip;
    EXPECT_NE(syllable, last);
    last = syllable;
  }
}

TEST_F(Audio, SpeechKeepsToTheWords) {
  auto& voice = *audio->object().get<DialogVoice>();
  for (const char* spoken :
       {"|Tonight |the |props |fight |back.", "|We go |in: |extra|ordin|ary!"}) {
    std::string line = spoken, heard;
    std::erase(line, '|');
    voice.begin(engine::findLineBreaks(engine::readUtf8(line)));
    for (std::size_t i = 0; i < line.size(); ++i) {
      const auto before = bed->sound.playing.empty() ? 0 : bed->sound.playing.rbegin()->first;
      voice.follow(i + 1);
      bed->frames();
      if (bed->sound.playing.rbegin()->first != before) heard += '|';
      heard += line[i];
    }
    EXPECT_EQ(heard, spoken);
  }
}

TEST_F(Audio, MixesForTheTensionOnTheBoard) {
  EXPECT_EQ(decibels(), 0);
  SimulationTime::addTimeScaleModifier("test", 0.5f);
  EXPECT_EQ(decibels(), -10);
  SimulationTime::removeTimeScaleModifier("test");
  EXPECT_EQ(decibels(), 0);

  audio->startAnticipation(true);
  SimulationTime::addTimeScaleModifier("test", 0.5f);
  EXPECT_EQ(decibels(), -20) << "the last shot counts for more than slow motion";
  SimulationTime::removeTimeScaleModifier("test");
  audio->cancelVictoryAnticipation();
  EXPECT_EQ(decibels(), 0);

  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinaleStarted,
                                 FinaleStartedData{.isTreasureRoom = true});
  EXPECT_EQ(decibels(), 0);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_FinaleStarted, FinaleStartedData{});
  EXPECT_EQ(decibels(), -30);
  audio->playMusicClip(clip("bell"));
  EXPECT_EQ(decibels(), 0);

  audio->startAnticipation(false);
  audio->playMusicClip(clip("wall"));
  EXPECT_EQ(decibels(), 0) << "the board was left";
  audio->startAnticipation(true);
  EXPECT_EQ(decibels(), -20) << "the next one has a last shot as well";
}

TEST_F(Audio, IsMuteInTheBackgroundAndComesBackAsLoudAsItWas) {
  audio->setMasterVolume(0.5f);
  bed->engine->setFocus(false);
  EXPECT_EQ(decibels(), -60);
  audio->setMasterVolume(0.5f);
  EXPECT_EQ(decibels(), -60) << "the settings are read while the player is elsewhere";
  bed->engine->setFocus(true);
  EXPECT_EQ(decibels(), -6);
  audio->setMuteInBackground(false);
  bed->engine->setFocus(false);
  EXPECT_EQ(decibels(), -6);
}

TEST(AudioOnABoard, SoundsMuffledWhileTheHeroHasNoHealth) {
  Player player{Player::OnBoard{"Meadow"}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto treble = [&] {
    player.bed->frames(30);
    const auto* music = player.bed->content.find<engine::SoundGroup>("Score");
    return player.bed->sound.mixer().toneOf(music).treble;
  };
  EXPECT_FLOAT_EQ(treble(), 1);
  BoardActor& hero = *ObjectMan::getHeroActor();
  hero.modifyOwnHealth(E_HealthModificationReason::Impact, -9999);
  EXPECT_LT(treble(), 0.1f);
  hero.modifyOwnHealth(E_HealthModificationReason::Impact, 50);
  EXPECT_FLOAT_EQ(treble(), 1);
}

TEST(AudioAtTheTitle, PlaysTheSeasonsMusic) {
  using namespace std::chrono;
  struct Season {
    year_month_day day;
    std::string clip;
  };
  for (const Season& season : {Season{2026y / July / 1, "music/title"},
                               Season{2026y / October / 25, "music/title-lanterns"},
                               Season{2026y / December / 24, "music/title-snow"}}) {
    Player player;
    player.bed->clock.local = local_days(season.day) + 12h;
    EXPECT_TRUE(player.wait([&] {
      return std::ranges::any_of(player.bed->sound.playing, [&](const auto& playing) {
        return playing.second.clip->name() == season.clip;
      });
    })) << season.clip;
  }
}

TEST(AudioOnABoard, LetsTheNightBeHeardUntilTheBoardIsWon) {
  Player player{Player::OnBoard{.node = "Meadow", .world = 1}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto isHeard = [&] {
    return std::ranges::any_of(player.bed->sound.playing, [](const auto& playing) {
      return playing.second.clip->name() == "night/wind";
    });
  };
  EXPECT_TRUE(isHeard());
  player.defeatMonsters();
  EXPECT_TRUE(player.wait([&] { return !isHeard(); }));
}
