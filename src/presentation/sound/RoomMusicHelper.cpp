#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

// Whoever has this brings music along, in place of the room's.
class RoomMusicHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<RoomMusicHelper>& type) {
    type.base<engine::Component>().required("musicClip", &RoomMusicHelper::_musicClip);
  }

 protected:
  void onStart() override {
    if (AudioMan* audio = AudioMan::singleton()) audio->playMusicClip(_musicClip);
  }

 private:
  const engine::SoundClip* _musicClip = nullptr;
};
const engine::Registered<RoomMusicHelper> registered{"RoomMusicHelper"};

}  // namespace
}  // namespace N_game
