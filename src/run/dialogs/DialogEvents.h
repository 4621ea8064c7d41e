#pragma once

#include <string>

namespace N_game {

struct DialogSequenceData;

struct DialogSequenceStartRequestedData {
  const DialogSequenceData* dialogSequence = nullptr;
  bool speaker2StayOut = false;
};

struct DialogStartedData {
  const DialogSequenceData* dialogSequence = nullptr;
};

struct DialogEntryEventData {
  std::string eventID;
};

}  // namespace N_game
