#pragma once

#include <string>

#include "engine/data/Enum.h"

namespace N_game {

class BuffDefinition;
class Tutorial;

ENGINE_ENUM(E_TutorialType, int, LevelStart, AfterLootReceived, RoundStart, BuffActive,
            AfterExitsPresented)

struct TutorialRequestedData {
  E_TutorialType type = E_TutorialType::LevelStart;
  const BuffDefinition* buffDef = nullptr;
  bool buffOnHero = false;
  bool ignoreHasWitnessedCheck = false;
  const Tutorial* previous = nullptr;  // has just ended, and asks for the next one
};

struct TutorialCompletedData {
  std::string dialogID;
};

}  // namespace N_game
