/*
 * Reads the settings for map generation and rejects those the generator cannot work with.
 * `describe` lists the data names and registers `check`, which tests the values against each other
 * through the small helper `want`. The bounds match what growth, biome spreading and the choice of
 * a boss index or loop over without testing again.
 */
#include "run/map/MapGenerationParameters.h"

#include "run/map/NodeDefinition.h"

namespace N_game {
namespace {

const engine::Registered<MapGenerationParameters> registered{"MapGenerationParameters"};

}  // namespace

void MapGenerationParameters::BiomeRow::describe(engine::Describe<BiomeRow>& type) {
  type.required("indices", &BiomeRow::indices);
}

void MapGenerationParameters::describe(engine::Describe<MapGenerationParameters>& type) {
  using Self = MapGenerationParameters;
  type.base<engine::Asset>()
      .field("test_EliteRoomsOnly", &Self::test_EliteRoomsOnly)
      .field("test_EliteRoom", &Self::test_EliteRoom)
      .required("maxMapWidth", &Self::maxMapWidth)
      .required("floorsPerWorld", &Self::floorsPerWorld)
      .required("runReviewFloor", &Self::runReviewFloor)
      .required("numberOfWorlds", &Self::numberOfWorlds)
      .field("startingWorld", &Self::startingWorld)
      .field("floorsForEliteBand", &Self::floorsForEliteBand)
      .required("bossRooms", &Self::bossRooms)
      .required("connectionCountWeights", &Self::connectionCountWeights)
      .field("specialRooms", &Self::specialRooms)
      .required("specialRoomPlacementMinMax", &Self::specialRoomPlacementMinMax)
      .required("eliteRoomPlacementMinMax", &Self::eliteRoomPlacementMinMax)
      .required("chaosRoomPlacementMinMax", &Self::chaosRoomPlacementMinMax)
      .required("chaosRoomDef", &Self::chaosRoomDef)
      .field("biomeTypesToInclude", &Self::biomeTypesToInclude)
      .required("numberOfBiomeBlooms", &Self::numberOfBiomeBlooms)
      .field("biomeStartRadius", &Self::biomeStartRadius)
      .field("biomeRoomCountWeights", &Self::biomeRoomCountWeights)
      .field("startingRooms", &Self::startingRooms)
      .field("biomeOverrides", &Self::biomeOverrides)
      .check<&Self::check>();
}

// The generator relies on all of this.
void MapGenerationParameters::check(const engine::Value& where) const {
  constexpr int longest = 100;  // a save keeps every room
  const auto isCounted = [](const WeightedValue& value) { return value.weight > 0; };
  // A value with no weight is exempt, so a count of 0 may be listed as long as its weight is 0
  // too.
  const auto leadsNowhere = [&](const WeightedValue& value) {
    return isCounted(value) && value.value < 1;
  };
  // Starting rooms must lie in the ordinary rows, so row `floorsPerWorld`, where the boss goes,
  // counts as outside.
  const auto isOutside = [this](const MapRoom& room) {
    return room.position.x < 0 || room.position.x >= static_cast<float>(floorsPerWorld) ||
           room.position.y < 0 || room.position.y >= static_cast<float>(maxMapWidth);
  };
  const auto want = [&](bool isSound, const char* mistake) {
    if (!isSound) where.fail(mistake);
  };
  const int worlds = static_cast<int>(C_NUM_WORLDS);
  want(maxMapWidth > 0 && floorsPerWorld > 0, "a map needs a width and floors");
  want(maxMapWidth <= longest && floorsPerWorld <= longest,
       "a map has at most 100 floors, and is at most as wide");
  want(numberOfWorlds >= 1 && numberOfWorlds <= worlds, "a run has 1 to 3 worlds");
  want(startingWorld >= 0 && startingWorld < worlds, "\"startingWorld\" is 0 to 2");
  // With one world that starts at index 2, max(1, 2 + 1) asks for three boss rooms, because they
  // are looked up by world index and not by how many worlds are played.
  want(static_cast<int>(bossRooms.size()) >= std::max(numberOfWorlds, startingWorld + 1),
       "every world needs its room in \"bossRooms\"");
  want(std::any_of(connectionCountWeights.begin(), connectionCountWeights.end(), isCounted),
       "\"connectionCountWeights\" needs a weight above 0");
  // `MapGrowth::choose` counts down from this value to 1, so a 0 would leave a room without any
  // way on.
  want(std::ranges::none_of(connectionCountWeights, leadsNowhere),
       "every room leads on: a value in \"connectionCountWeights\" is 1 or more");
  // Without a bloom no cell would get a biome, and the loop in `Biomes::spread` would not end.
  want(numberOfBiomeBlooms > 0, "\"numberOfBiomeBlooms\" must be above 0");
  // Blooms take their biome from the weights, or else from the list by a remainder of its size,
  // which must not be 0.
  want(!biomeTypesToInclude.empty() ||
           std::any_of(biomeRoomCountWeights.begin(), biomeRoomCountWeights.end(), isCounted),
       "\"biomeTypesToInclude\" or \"biomeRoomCountWeights\" must name a biome");
  for (const auto& spacing :
       {specialRoomPlacementMinMax, eliteRoomPlacementMinMax, chaosRoomPlacementMinMax}) {
    want(spacing.x >= 0 && spacing.x <= spacing.y, "a spacing is written [smallest, largest]");
  }
  // The extra row is the boss's: with 15 floors, 16 rows of overrides fit.
  want(static_cast<int>(biomeOverrides.size()) <= floorsPerWorld + 1,
       "\"biomeOverrides\" has more rows than the map");
  // `MapGrowth::place` uses a room's position as an array index before the map tests it.
  want(std::none_of(startingRooms.begin(), startingRooms.end(), isOutside),
       "a starting room lies outside of the map");
}

}  // namespace N_game
