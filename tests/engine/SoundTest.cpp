#include <cstdlib>
#include <fstream>
#include <thread>

#include "TestBed.h"
#include "engine/sound/OpenAlSound.h"
#include "engine/sound/SoundClip.h"
#include "engine/sound/SoundGroup.h"
#include "engine/sound/SoundRecorder.h"
#include "engine/sound/SoundSource.h"
#include "engine/sound/SoundStream.h"

using namespace engine;
using testing::UnorderedElementsAre;

namespace {

enum class Kind { Whole = 1, Float = 3 };

// A WAV file with 1000 samples a second.
std::string wave(Kind kind, std::uint32_t bits, const std::string& samples) {
  std::string file = "RIFF....WAVEfmt ";
  const auto put = [&](std::uint32_t value, int size) {
    for (int i = 0; i < size; ++i) file += static_cast<char>(value >> 8 * i);
  };
  put(16, 4), put(static_cast<std::uint32_t>(kind), 2), put(1, 2), put(1000, 4);
  put(1000 * bits / 8, 4), put(bits / 8, 2), put(bits, 2);
  file += "data";
  put(static_cast<std::uint32_t>(samples.size()), 4);
  return file + samples;
}

std::string recording(float seconds) {
  return wave(Kind::Whole, 16, std::string(static_cast<std::size_t>(seconds * 1000) * 2, '\0'));
}

class SoundTest : public testing::Test {
 protected:
  SoundTest() {
    folder.add("sounds/short.wav", recording(0.1f)).add("sounds/long.wav", recording(10));
    folder.add("sounds/often.wav", recording(1)).add("sounds/often~2.wav", recording(1));
    folder.add("definitions/sound.json", R"({
      "Master": { "SoundGroup": { "parameter": "MasterVolume" } },
      "Music": { "SoundGroup": { "parent": "Master", "volume": -6, "parameter": "MusicVolume" } },
      "Speech": { "SoundGroup": { "hushes": "Music" } },
      "Quiet": { "SoundGroup": { "parent": "Music", "volume": -14 } } })");
    bed.emplace(folder.path());
  }

  SoundSource& source(const char* clip, int priority = 128) {
    SoundSource& source = SceneObject::make(clip).add<SoundSource>();
    source.setPriority(priority);
    source.playClip(bed->content.find<SoundClip>(clip));
    return source;
  }
  std::vector<float> gains() const {
    std::vector<float> gains;
    for (const auto& [voice, playing] : bed->sound.playing) gains.push_back(playing.tone.gain);
    return gains;
  }

  ContentFolder folder;
  std::optional<TestBed> bed;
};

}  // namespace

TEST_F(SoundTest, GroupsAddUpTheirDecibels) {
  const SoundMixer& mixer = bed->sound.mixer();
  const SoundGroup* quiet = bed->content.find<SoundGroup>("Quiet");
  EXPECT_NEAR(mixer.toneOf(quiet).gain, 0.1f, 1e-5f);
  EXPECT_EQ(mixer.toneOf(nullptr).gain, 1);

  SoundSource& music = source("long");
  music.setGroup(quiet);
  music.setVolume(0.5f);
  bed->sound.mixer().set("MusicVolume", 0);
  bed->sound.mixer().set("MasterVolume", -6);
  bed->frames();
  EXPECT_THAT(gains(), testing::ElementsAre(testing::FloatNear(0.05f, 1e-5f)));
}

TEST_F(SoundTest, TheLeastImportantYieldsAndComesBackWhereItWouldBe) {
  bed->sound.voices = 2;
  SoundSource& music = source("long", 0);
  SoundSource& wind = source("long", 200);
  bed->frames(6);
  SoundSource& hit = source("short", 50);
  bed->frames(3);
  EXPECT_TRUE(music.isPlaying() && wind.isPlaying() && hit.isPlaying());
  EXPECT_EQ(bed->sound.playing.size(), 2);
  bed->frames(9);
  EXPECT_FALSE(hit.isPlaying());
  EXPECT_EQ(bed->sound.playing.size(), 2);
  EXPECT_NEAR(wind.seconds(), music.seconds(), 0.02f);
}

TEST_F(SoundTest, ACrowdWithOneVoiceIsHardlyLouderThanTwo) {
  for (int i = 0; i < 5; ++i) source("long");
  bed->frames();
  EXPECT_EQ(bed->sound.playing.size(), 2);
  bed->frames(6);
  source("long");
  bed->frames();
  EXPECT_EQ(bed->sound.playing.size(), 3) << "somebody else, later";
}

TEST_F(SoundTest, TakesOfTheSameSoundTakeTurns) {
  std::vector<std::string> heard;
  for (int i = 0; i < 3; ++i) {
    SoundSource& often = source("often");
    bed->frames();
    for (const auto& [voice, playing] : bed->sound.playing) heard.push_back(playing.clip->name());
    often.stop();
  }
  EXPECT_EQ(heard, (std::vector<std::string>{"often", "often~2", "often"}));
}

TEST_F(SoundTest, WhatStudiosSaveIsHeardAsLoud) {
  using namespace std::string_literals;
  folder.add("sounds/24-bits.wav", wave(Kind::Whole, 24, "\0\0\x20\0\0\xe0"s));
  folder.add("sounds/floats.wav", wave(Kind::Float, 32, "\0\0\x80\x3e\0\0\x80\xbe"s));
  for (const char* file : {"24-bits", "floats"}) {
    const SoundClip clip{folder.path() / "sounds" / (file + ".wav"s)};
    const std::vector<std::int16_t> values = clip.samples().values;
    ASSERT_EQ(values.size(), 2) << file;
    EXPECT_NEAR(values[0], 8192, 1) << file;
    EXPECT_NEAR(values[1], -8192, 1) << file;
  }
}

TEST_F(SoundTest, MusicMakesRoomForSpeech) {
  const SoundGroup* music = bed->content.find<SoundGroup>("Music");
  const auto gain = [&] { return bed->sound.mixer().toneOf(music).gain; };
  SoundSource& voice = source("long");
  voice.setGroup(bed->content.find<SoundGroup>("Speech"));
  bed->frames(6);
  EXPECT_NEAR(gain(), 0.25f, 0.01f) << "6 dB less within a tenth of a second";
  voice.stop();
  bed->frames(6);
  EXPECT_LT(gain(), 0.3f) << "between two syllables nothing swells";
  bed->frames(54);
  EXPECT_NEAR(gain(), 0.5f, 0.01f);
}

TEST_F(SoundTest, ASourceFallsSilentWithItsObject) {
  SoundSource& first = source("long");
  SoundSource& second = source("long");
  bed->frames();
  first.object().destroyNow();
  second.object().setActive(false);
  EXPECT_TRUE(bed->sound.playing.empty());
  second.play();
  bed->frames();
  EXPECT_TRUE(bed->sound.playing.empty());
  second.object().setActive(true);  // plays on start
  bed->frames();
  EXPECT_EQ(bed->sound.playing.size(), 1);
}

TEST(SoundStream, GoesOnInALoopAndEndsWithoutOne) {
  const SoundClip clip{CONTENT_FOLDER "/sounds/music/nearly-won.ogg"};
  const auto stream = clip.stream();
  ASSERT_TRUE(stream);
  std::vector<std::int16_t> begin(1000), end(4096), both(4096);
  ASSERT_EQ(stream->read(begin, false), begin.size());

  const float almostDone = clip.length() - 0.02f;
  stream->seek(almostDone);
  const std::size_t size = stream->read(end, false);
  EXPECT_LT(size, end.size() - begin.size());
  EXPECT_EQ(stream->read(end, false), 0);

  stream->seek(almostDone);
  EXPECT_EQ(stream->read(both, true), both.size());
  EXPECT_TRUE(std::equal(begin.begin(), begin.end(), both.begin() + static_cast<long>(size)));
}

// Nobody calls frame here: as while a board loads.
TEST(OpenAlSound, MusicPlaysOnWhileTheGameIsBusy) {
  setenv("ALSOFT_DRIVERS", "null", true);  // a machine without loudspeakers plays as well
  const auto sound = OpenAlSound::open();
  const SoundClip music{CONTENT_FOLDER "/sounds/music/title.ogg"};
  const auto voice = sound->play(music, {.pitch = 16, .loops = true}, 0);
  const auto patience = std::chrono::steady_clock::now() + std::chrono::minutes(1);
  float heard = 0;  // asked once: whoever runs dry for a moment is told a little less then
  while (heard < 10 && std::chrono::steady_clock::now() < patience) {
    std::this_thread::sleep_for(std::chrono::milliseconds(10));
    heard = sound->secondsOf(voice);
  }
  EXPECT_GE(heard, 10);
  EXPECT_TRUE(sound->isPlaying(voice));
  sound->stop(voice);
  EXPECT_FALSE(sound->isPlaying(voice));
}

TEST(SoundRecorder, MusicThatIsStoppedFades) {
  const ContentFolder folder;
  const std::filesystem::path file = folder.path() / "heard.wav";
  const SoundClip music{CONTENT_FOLDER "/sounds/music/title.ogg"};
  {
    SoundRecorder sound(file);
    const auto voice = sound.play(music, {}, 10);
    for (int i = 0; i < 60; ++i) {
      if (i == 30) sound.stop(voice);
      sound.frame(1 / 60.0f);
    }
    EXPECT_FALSE(sound.isPlaying(voice));
  }
  std::ifstream recording(file, std::ios::binary);
  recording.seekg(44);  // behind its head
  std::vector<float> samples(2 * 44100);
  recording.read(reinterpret_cast<char*>(samples.data()),
                 static_cast<std::streamsize>(samples.size() * sizeof(float)));
  const auto loudest = [&](double from, double to) {
    const auto at = [&](double second) { return samples.begin() + std::lround(second * 88200); };
    return std::abs(*std::max_element(at(from), at(to),
                                      [](float a, float b) { return std::abs(a) < std::abs(b); }));
  };
  EXPECT_GT(loudest(0.5, 0.55), 0.02f);
  EXPECT_GT(loudest(0.6, 0.65), 0.005f) << "it broke off";
  EXPECT_LT(loudest(0.65, 0.7), loudest(0.5, 0.55));
  EXPECT_EQ(loudest(0.75, 1), 0);
}

TEST_F(SoundTest, AnUnreadableStreamIsSilentAndToldOnce) {
  folder.add("sounds/torn.ogg", "not music");
  TestBed fresh(folder.path());
  SoundSource& music = SceneObject::make("music").add<SoundSource>();
  for (int i = 0; i < 2; ++i) music.playClip(fresh.content.find<SoundClip>("torn"));
  EXPECT_FALSE(music.isPlaying());
  EXPECT_EQ(fresh.messages.size(), 1);
}
