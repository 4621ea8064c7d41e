#pragma once

#include "app/events/Subscriptions.h"
#include "app/texts/TextId.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class SoundClip;
}

namespace N_game {

// Says a few things one after the other, from where it stands.
class CalloutSpawningHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<CalloutSpawningHelper>&);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override;

 private:
  void onRoundBeginning();
  void onExitsRevealed() { _waitUntilExitsPresented = false; }
  void spawnNextCallout();

  // Authored
  const engine::Template* _calloutGO = nullptr;
  std::vector<TextId> _messages;  // ids of the table Scene
  float _delayBetweenCallouts = 0;
  float _initialDelay = 0;
  bool _shouldSpawnOnePerRoundStart = false;  // instead of one after each delay
  bool _loopCallouts = false;
  bool _waitUntilExitsPresented = false;
  const engine::SoundClip* _audioClip = nullptr;

  // Running
  std::size_t _index = 0;
  float _delayTimer = 0;
  Subscriptions _events;
};

}  // namespace N_game
