#pragma once

#include "app/events/Subscriptions.h"
#include "board/pegs/PopulatePegs.h"
#include "engine/objects/Component.h"

namespace N_game {

class PathPlaceholder;
class PegPlaceholder;

// Fills a board: a fresh one with what its room can afford, a saved one with what stood there. What
// stands in the board's scene from the start, as the tiles of a wall do, joins the rest.
class PegWorkingSet final : public engine::Component {
 public:
  // A peg that was decided on.
  struct SpawnInfo {
    ENGINE_MEMBER_ENUM(E_Type, int, INVALID = -1, Normal, Path, Filler, COUNT)

    E_Type type = E_Type::INVALID;
    PegPlaceholder* placeholder = nullptr;
    const PegDefinition* definition = nullptr;
    int pegIndex = 0;
    PathPlaceholder* path = nullptr;  // to travel on
  };
  // What a simulation knows in place of a profile.
  struct SimulationParameters {
    bool shouldIncludeRandomPotions = false;
    std::vector<const PegDefinition*> randomPotionDefinitions;
    int depth = 0;
    int world = 0;
    bool shouldForceFTUEMonsterSpawn = false;
  };
  using PegRequests = std::vector<PegPlaceholder*>;
  using PathRequests = std::vector<PathPlaceholder*>;

  // Decides which kind stands where, and makes nothing. Takes the places that it uses from the
  // lists, and adds what groups with and without monsters have cost. The same places, room and
  // generator always give the same pegs: shared seeds lean on every single draw.
  static std::vector<SpawnInfo> computePegSet(PegRequests& pegRequests, PathRequests& pathRequests,
                                              const PopulatePegsRequestedData& data,
                                              int& objectivePointsOnMonsters,
                                              int& objectivePointsOnOther);
  static std::vector<SpawnInfo> runSpawnSimulation(
      const NodeDefinition& node, std::shared_ptr<N_application::StatefulRandom> simRandom,
      const SpawnAllotment& allotment, const SimulationParameters& simParams,
      PegRequests& pegRequests, PathRequests& pathRequests, int& monsterPoints, int& otherPoints);

 protected:
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  class Restorer;

  void onRegisterPegPlaceholder(const engine::Ref<PegPlaceholder>& placeholder);
  void onRegisterPathPlaceholder(const engine::Ref<PathPlaceholder>& path);
  void onPopulatePegsRequested(const PopulatePegsRequestedData& data);
  void nameApart() const;
  void populate(const PopulatePegsRequestedData& data);
  void restore(const N_saveData::BoardSaveData& board);
  void cleanUp();

  std::vector<engine::Ref<PegPlaceholder>> _pegRequests;
  std::vector<engine::Ref<PathPlaceholder>> _pathRequests;
  Subscriptions _events;
};

}  // namespace N_game
