#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"

namespace N_saveData {
struct PegSaveData;
}

namespace N_game {

class BoardActor;
class PegDefinition;
struct PopulatePegsRequestedData;

// Turns an object of a board's scene into a peg of its kind, when the board is filled.
class PegInitializer final : public engine::Component {
 public:
  static void describe(engine::Describe<PegInitializer>&);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void onPopulatePegsRequested(const PopulatePegsRequestedData& request);
  void init(int pegIndex, const N_saveData::PegSaveData* saved);
  void equip(BoardActor& actor) const;
  float radius() const;

  const PegDefinition* _definition = nullptr;
  Subscriptions _events;
};

}  // namespace N_game
