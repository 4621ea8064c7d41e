#include "board/pegs/PegProvisioner.h"

#include "board/pegs/PopulatePegs.h"
#include "run/definitions/GameParams.h"

namespace N_game {

SpawnAllotment PegProvisioner::getSpawnAllotment(int roomIndex, E_RunType runType, bool isChaos) {
  const GameDefinition& game = GameParams::definition();
  return {GameParams::getMonsterPointsForRoom(roomIndex, runType, isChaos),
          game.healthPointsPerBoard, game.manaPointsPerBoard};
}

}  // namespace N_game
