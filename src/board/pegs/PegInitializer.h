#pragma once

#include "engine/objects/Component.h"

namespace N_saveData {
struct PegSaveData;
}

namespace N_game {

class BoardActor;
class PegDefinition;
class PegState;
struct ContextEntryDefinition;
struct PegReplacePassThroughData;

// Makes a peg of its object, and is gone after that. What stands in a board's scene from the start
// names its kind here; others are told it when they are made.
class PegInitializer final : public engine::Component {
 public:
  static void describe(engine::Describe<PegInitializer>&);

  const PegDefinition* definition() const { return _definition; }

  PegState& init(const PegDefinition& definition, int pegIndex, const std::string& placeholderId,
                 const ContextEntryDefinition& startingContextEntry,
                 const PegReplacePassThroughData& pegReplaceData);
  PegState& init(const N_saveData::PegSaveData& saved, const PegDefinition& definition);

 private:
  template <class CustomInit>
  PegState& initImpl(const PegDefinition& definition, int pegIndex, CustomInit customInit);

  const PegDefinition* _definition = nullptr;
};

}  // namespace N_game
