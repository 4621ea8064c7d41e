#pragma once

namespace N_game {

class ChallengeDefinition;

struct ReceiveChallengeRequestedData {
  const ChallengeDefinition* challenge = nullptr;
};

}  // namespace N_game
