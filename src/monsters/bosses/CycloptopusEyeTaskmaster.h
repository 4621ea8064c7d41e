#pragma once

#include <optional>

#include "app/events/Subscriptions.h"
#include "app/random/WeightedRandomBag.h"
#include "engine/objects/Component.h"

namespace N_game {

class Action;
class BoardActor;
class PegDefinition;
struct ActorHealthModifiedData;
struct PegCreatedData;
struct PegDefeatedData;

// Guards a boss with eyes. When the last eye shuts, its body can be hurt for the rest of the round;
// after another round in the dark some eyes are told to open again. The eyes themselves open and
// shut by their triggers, and remember which they are.
class CycloptopusEyeTaskmaster final : public engine::Component {
 public:
  static void describe(engine::Describe<CycloptopusEyeTaskmaster>&);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void onPegCreated(const PegCreatedData& creation);
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onRoundIntroBeginning();
  void onFinishedLoadingBoard();
  void onLoadSaveGameComplete();
  void onPegDefeated(const PegDefeatedData& defeat);

  void wakeEyes();

  // Authored
  int _eyeCount = 8;
  int _openEyesPerRound = 3;
  const PegDefinition* _cycloptopusDefinition = nullptr;
  std::vector<const PegDefinition*> _eyeDefinitions;
  // The first one must only change the boss's looks: it plays again when a board is loaded.
  std::vector<const Action*> _enterVulnerableActions;

  // Running
  engine::Ref<BoardActor> _cycloptopusActor;
  std::vector<engine::Ref<BoardActor>> _eyeActors;
  std::vector<N_application::WeightedValue> _registeredIndices;
  std::optional<N_application::WeightedRandomBag> _pegIndices;
  bool _isVulnerableRound = false;
  bool _haveAllEyesClosed = false;
  Subscriptions _events;
};

}  // namespace N_game
