#pragma once

#include "app/events/Subscriptions.h"
#include "board/events/ContextEntry.h"
#include "board/pegs/E_PegSize.h"
#include "engine/objects/Component.h"

namespace N_saveData {
struct PegSaveData;
}

namespace N_game {

class PegDefinition;
class PegState;
struct PegReplacePassThroughData;

// A place on a board where a peg may come to stand. It is gone once the board is filled. A save
// finds the place again by its object's name.
class PegPlaceholder final : public engine::Component {
 public:
  static void describe(engine::Describe<PegPlaceholder>&);

  bool containsSize(E_PegSize query) const;
  const PegDefinition* pegOverride() const { return _pegOverride; }
  bool isPathBound() const { return _isPathBound; }
  void setPathBound(bool isPathBound) { _isPathBound = isPathBound; }
  const ContextEntryDefinition& startingContextEntry() const { return _startingContextEntry; }

  // Makes the peg that was decided on and goes.
  PegState& createPeg(const PegDefinition& definition, int pegIndex,
                      const ContextEntryDefinition& startingContext);
  void cleanUpUnusedPlaceholder() { object().destroyNow(); }

  // A peg of that kind, at a place in the world, below `anchor`.
  static PegState& createPegHelper(const PegDefinition& definition, int pegIndex,
                                   engine::SceneObject* anchor, const engine::Vec3& position,
                                   const std::string& placeholderId,
                                   const ContextEntryDefinition& startingContext,
                                   const PegReplacePassThroughData& pegReplaceData,
                                   float angle = 0);
  static PegState& createPegHelper(const N_saveData::PegSaveData& saved,
                                   const PegDefinition& definition, engine::SceneObject* anchor,
                                   const engine::Vec3& position, float angle = 0);
  static engine::SceneObject& createPegSceneObject(const PegDefinition& definition,
                                                   engine::SceneObject* anchor,
                                                   const engine::Vec3& position, float angle = 0);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  void check(const engine::Value& where) const;
  void onPegRegistrationRequested();

  std::vector<E_PegSize> _sizes;
  const PegDefinition* _pegOverride = nullptr;  // always this kind
  bool _isPathBound = false;                    // a path says so
  ContextEntryDefinition _startingContextEntry;

  Subscriptions _events;
};

}  // namespace N_game
