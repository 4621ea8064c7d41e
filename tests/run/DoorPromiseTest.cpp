#include "TestBed.h"
#include "app/flow/board/StatePlaying.h"
#include "app/random/MRandom.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegInitializer.h"
#include "board/population/PathPlaceholder.h"
#include "board/population/PegPlaceholder.h"
#include "board/population/PegWorkingSet.h"
#include "engine/text/TextRenderer.h"
#include "play/Player.h"
#include "run/definitions/GameDefinition.h"
#include "run/map/NodeDefinition.h"
#include "run/rules/RuleDefinition.h"

using namespace N_game;

namespace {

class Doors : public testing::Test {
 protected:
  // On the board that is open, with up to three bottles on it.
  int jarsBehind(const NodeDefinition& room, const std::string& jar, int world, int seed) {
    const int depth = 1 + world * 11 + seed % 11;
    const RuleDefinition& rules = *room.roomRules;
    const std::vector<int>& monsterPoints = game.monsterPointsPerRoom;  // the last one lasts
    const SpawnAllotment points{
        monsterPoints[std::min<std::size_t>(depth, monsterPoints.size()) - 1],
        static_cast<int>(game.healthPointsPerBoard * rules.globalHealingPotPointsMultiplier),
        static_cast<int>(game.manaPointsPerBoard * rules.globalManaPotPointsMultiplier)};
    PegWorkingSet::PegRequests places = bed.engine->findAll<PegPlaceholder>();
    PegWorkingSet::PathRequests paths = bed.engine->findAll<PathPlaceholder>();
    int onMonsters = 0, onOther = 0;
    const auto decided = PegWorkingSet::runSpawnSimulation(
        room, std::make_shared<N_application::MRandom>(seed), points,
        {.shouldIncludeRandomPotions = true,
         .randomPotionDefinitions = game.randomPotionDefinitions,
         .depth = depth,
         .world = world},
        places, paths, onMonsters, onOther);
    const auto fixtures = bed.engine->findAll<PegInitializer>();
    const auto isJar = [&](const auto* one) { return one && one->name() == jar; };
    return static_cast<int>(
        std::ranges::count_if(decided, isJar, &PegWorkingSet::SpawnInfo::definition) +
        std::ranges::count_if(fixtures, isJar, &PegInitializer::definition));
  }

  TestBed bed{CONTENT_FOLDER};
  const GameDefinition& game = *bed.content.find<GameDefinition>("Game");
};

}  // namespace

// "Skill + mana", says a sign: then there is a blue jar, whoever else has come.
TEST_F(Doors, LeadToTheJarsThatTheyPromise) {
  const struct {
    const char* jar;
    std::vector<std::string> rooms;  // of the three acts
  } lands[] = {{"HeartJar", {"Meadow", "MeadowByLamplight", "MeadowByMoonlight"}},
               {"ManaJar", {"Cellar", "CellarByLamplight", "CellarByMoonlight"}},
               {"GoldJar", {"Ruins", "DraughtyRuins", "DraughtyRuinsByMoonlight"}}};
  for (const auto& [jar, rooms] : lands) {
    for (int world = 0; world < 3; ++world) {
      const auto& room = *bed.content.find<NodeDefinition>(rooms[world]);
      for (const std::string& board : room.boardSceneIds) {
        bed.open(board);
        for (int seed = 1; seed <= 40; ++seed) {
          ASSERT_GT(jarsBehind(room, jar, world, seed), 0)
              << jar << " on " << board << " in act " << world + 1 << ", seed " << seed;
        }
      }
    }
  }
}

TEST(DoorSigns, PromiseNoHeartsToWhoIsTeetotal) {
  Player player{Player::OnBoard{.node = "Meadow", .relics = {E_Relic::LessHealthMoreMana}}};
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto& exit = *player.bed->content.find<engine::Template>("exits/meadow");
  const auto* sign = player.bed->engine->instantiate(exit).findPath("Door/Gives");
  EXPECT_EQ(sign->get<engine::TextRenderer>()->text(), "Armor");
}
