#include "run/map/MapGenerationParameters.h"

#include "run/map/NodeDefinition.h"

namespace N_game {
namespace {

const engine::Registered<MapGenerationParameters> registered{"MapGenerationParameters"};

}  // namespace

void MapGenerationParameters::describe(engine::Describe<MapGenerationParameters>& type) {
  using Self = MapGenerationParameters;
  type.base<engine::Asset>()
      .field("maxMapWidth", &Self::maxMapWidth)
      .field("floorsPerWorld", &Self::floorsPerWorld)
      .field("runReviewFloor", &Self::runReviewFloor)
      .field("numberOfWorlds", &Self::numberOfWorlds)
      .field("startingWorld", &Self::startingWorld)
      .required("bossRooms", &Self::bossRooms)
      .field("specialRooms", &Self::specialRooms)
      .field("numberOfBiomes", &Self::numberOfBiomes);
}

}  // namespace N_game
