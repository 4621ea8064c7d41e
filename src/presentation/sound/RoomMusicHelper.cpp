#include "engine/sound/SoundClip.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

// A board with this has music of its own, in place of the room's. Its clips can change it again;
// once it has turned, the second one plays.
class RoomMusicHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<RoomMusicHelper>& type) {
    type.base<engine::Component>()
        .field("musicClip", &RoomMusicHelper::_musicClip)
        .field("secondClip", &RoomMusicHelper::_secondClip)
        .method("turn", &RoomMusicHelper::turn)
        .method("play", &RoomMusicHelper::play)
        .method("stop", &RoomMusicHelper::stop);
  }

  void play(const engine::SoundClip* clip) {
    AudioMan* audio = AudioMan::singleton();
    if (audio && clip) audio->playMusicClip(clip);
  }
  void turn() { play(_secondClip); }
  void stop() {
    if (AudioMan* audio = AudioMan::singleton()) audio->stopMusic();
  }

 protected:
  void onStart() override { play(_musicClip); }

 private:
  const engine::SoundClip* _musicClip = nullptr;
  const engine::SoundClip* _secondClip = nullptr;
};
const engine::Registered<RoomMusicHelper> registered{"RoomMusicHelper"};

}  // namespace
}  // namespace N_game
