#pragma once

#include <optional>

#include "app/events/Subscriptions.h"
#include "engine/objects/Routine.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

// Whoever fells the last monster in flight may say which chest it is: for a moment the play stands
// still, and then the hero leaps there. Who says nothing falls as before.
class FinalLeap final : public engine::Component {
 public:
  static void describe(engine::Describe<FinalLeap>&);
  static std::optional<engine::Vec3> placeInMind();  // while the player chooses

 protected:
  void onEnabled() override;
  void onFrame(float time) override;
  void onDisabled() override;

 private:
  void onFinaleStarted();
  void onLanded();
  engine::Routine offer();
  bool isStageUp() const;
  void open();
  void close();
  void look(float time);
  bool isChosen() const;
  void leap();
  void steer() const;

  // Authored
  engine::Ref<engine::SceneObject> _marker;  // stands over the chest in mind
  engine::Ref<engine::SceneObject> _lesson;
  float _delay = 0;     // seconds, in which the chests come up
  float _patience = 0;  // seconds
  float _height = 0;    // that a leap reaches at least

  // Running
  std::optional<engine::Vec3> _inMind;
  std::optional<engine::Vec3> _goal;
  std::optional<engine::Vec2> _pointer;
  float _eye = 0;  // across the stage
  Subscriptions _events;
};

}  // namespace N_game
