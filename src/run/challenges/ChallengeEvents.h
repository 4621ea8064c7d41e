#pragma once

namespace N_game {

class Challenge;

struct ReceiveChallengeRequestedData {
  const Challenge* challenge = nullptr;
};

struct ChallengeTrackedData {
  const Challenge* challenge = nullptr;
};

struct ChallengeCompletedData {
  const Challenge* challenge = nullptr;
  bool succeeded = false;
};

}  // namespace N_game
