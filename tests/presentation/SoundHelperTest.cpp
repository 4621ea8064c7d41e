#include "board/LittleBoard.h"
#include "engine/sound/SoundClip.h"
#include "presentation/sound/PlaySoundPoolHelper.h"

using namespace N_game;

namespace {

class SoundPools : public LittleBoard {
 protected:
  SoundPools() {
    const std::filesystem::path sounds = std::filesystem::path(CONTENT_FOLDER) / "sounds/board";
    std::filesystem::create_directories(folder.path() / "sounds");
    std::filesystem::copy(sounds / "wall.wav", folder.path() / "sounds/legs.wav");
    folder.add("definitions/sound.json", R"({ "All": { "SoundGroup": {} } })")
        .add("templates/audio.json", R"({ "components": [{ "AudioMan": {
          "musicMixer": "All", "sfxMixer": "All", "sfxNoSlowMoMixer": "All" } }] })")
        .add("templates/spider.json",
             R"({ "components": [{ "PlaySoundPoolHelper": { "audioClipPools": [
          { "name": "walks", "clips": ["legs"], "delayStartingCount": 3, "delayRepeatCount": 3 },
          { "name": "rests", "clips": ["legs"], "cooldownTime": 1 }] } }] })");
    open();
    make("audio");
    spider = make("spider").get<PlaySoundPoolHelper>();
  }

  engine::SceneObject& make(const char* name) {
    return bed->engine->instantiate(*bed->content.find<engine::Template>(name));
  }

  // Those of so many requests, a second apart, that are heard: "x..x".
  std::string heard(const char* pool, int requests, int framesBetween) {
    std::string all;
    for (int i = 0; i < requests; ++i) {
      bed->sound.playing.clear();
      spider->PlaySoundRandomized(pool);
      bed->frames(1);
      all += bed->sound.playing.empty() ? '.' : 'x';
      bed->clock.seconds += framesBetween / 60.0;
    }
    return all;
  }

  PlaySoundPoolHelper* spider = nullptr;
};

}  // namespace

TEST_F(SoundPools, SoundNowAndThen) {
  EXPECT_EQ(heard("walks", 9, 60), "..x..x..x");
  EXPECT_EQ(heard("rests", 5, 31), "x.x.x");
  EXPECT_EQ(heard("sings", 2, 60), "..");
}
