#pragma once

#include "engine/animation/ClipState.h"

namespace engine {

// Plays clips by name, one at a time unless the game enables more of them itself.
class AnimationPlayer final : public Component {
 public:
  static void describe(Describe<AnimationPlayer>&);

  // Puts out the other clips. One that is playing goes on; any other starts from its beginning.
  // False when there is no such clip.
  bool play(const std::string& clip);
  void play(const AnimationClip& clip);  // one that the player lacks becomes one of its own
  void playDefault();                    // the first of its clips
  void stop();
  bool isPlaying() const;
  bool isPlaying(std::string_view clip) const;

  void sample();  // shows all enabled clips as they stand, at once

  const std::vector<const AnimationClip*>& clips() const { return _clips; }  // the authored ones

  // Of each clip, in order. They stay as long as the player. None for a clip that it lacks.
  const std::vector<std::unique_ptr<ClipState>>& states();
  ClipState* state(std::string_view clip);

  // How fast its time goes by beside the game's: the hook for a clock of the game's own.
  float speed() const { return _speed; }
  void setSpeed(float speed) { _speed = speed; }

 protected:
  void onEnabled() override;
  void onFrame(float time) override;

 private:
  void play(ClipState& state);
  void check(const Value& where) const;

  // Authored
  std::vector<const AnimationClip*> _clips;
  bool _playsOnStart = false;  // the first clip, whenever it is enabled with none playing
  float _speed = 1;

  // Running
  std::vector<std::unique_ptr<ClipState>> _states;
  Pose _pose;
};

}  // namespace engine
