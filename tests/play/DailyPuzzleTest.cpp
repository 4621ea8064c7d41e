#include "app/flow/board/StatePlaying.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/text/TextRenderer.h"
#include "hud/frame/UIHoverTextController.h"
#include "play/Player.h"
#include "run/map/MapGenerationParameters.h"
#include "run/map/NodeDefinition.h"
#include "run/map/NodeObjectives.h"
#include "run/profile/RunParameters.h"

using namespace N_game;

namespace {

// By the name of the puzzle's run.
std::map<std::string, std::string> firstRooms() {
  std::map<std::string, std::string> rooms;
  const TestBed bed(CONTENT_FOLDER);
  for (const RunParameters* run : bed.content.all<RunParameters>()) {
    if (!run->name().starts_with("Run_Daily_") || run->mapGenParams->startingRooms.empty())
      continue;
    const auto& first = run->mapGenParams->startingRooms.front().specialRoomDef;
    rooms[run->name()] = first->nodeDef->name();
  }
  return rooms;
}

}  // namespace

// One that finds no place, as a horse without a rail, would leave the puzzle without its first
// half.
TEST(DailyPuzzles, HaveAllTheirMonstersOnTheFirstBoard) {
  const auto rooms = firstRooms();
  EXPECT_GE(rooms.size(), 14u);
  for (const auto& [run, room] : rooms) {
    Player player(Player::OnBoard{.node = room, .runType = E_RunType::DailyPuzzle});
    ASSERT_TRUE(player.reaches<StatePlaying>()) << run;
    std::set<std::string> there;
    for (const PegState* peg : ObjectMan::getPegs()) there.insert(peg->definition()->name());
    for (const ObjectiveGroup& group :
         player.bed->content.find<NodeDefinition>(room)->objectiveGroups) {
      EXPECT_TRUE(there.contains(group.objectives.front().definition->name()))
          << run << ": " << group.objectives.front().definition->name();
    }
  }
}

// Whoever hasn't seen it has to guess: neither the light that other monsters stand in may tell, nor
// a caption.
TEST(DailyPuzzles, ShowNobodyWhoSneezed) {
  Player player(Player::OnBoard{
      .node = "Puzzle_Sneezed_1", .runType = E_RunType::DailyPuzzle, .way = Way::Mouse});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(180);  // the sneeze is over
  const auto& caption = player.bed->engine->findAll<UIHoverTextController>().front()->object();
  std::map<std::string, std::set<std::string>> seen;
  for (const PegState* peg : ObjectMan::getPegs()) {
    const engine::SceneObject& body = peg->boardActor()->object();
    auto& ofItsKind = seen[peg->definition()->name()];
    for (const auto* sprite : body.getAllInChildren<engine::SpriteRenderer>()) {
      if (sprite->color().a > 0) ofItsKind.insert(sprite->picture()->name());
    }
    player.bed->hands.moveMouse(engine::Camera::main()->toPixels(body.worldPosition()));
    player.bed->frames(70);  // it rests there
    for (const auto* text : caption.getAllInChildren<engine::TextRenderer>()) {
      ofItsKind.insert(text->text());
    }
  }
  EXPECT_THAT(seen["Sheet"], testing::Contains("season/dust-sheet"));
  EXPECT_EQ(seen["Sneezer"], seen["Sheet"]);
}

TEST(DailyPuzzles, HaveNoMoreRulesThanTheMapHasPlacesFor) {
  TestBed bed(CONTENT_FOLDER);
  auto& sign = bed.engine->instantiate(*bed.content.find<engine::Template>("map/puzzle-title"));
  const std::size_t places = sign.findPath("Sign")->children().size() - 1;  // but for the title
  for (const RunParameters* run : bed.content.all<RunParameters>()) {
    if (run->name().starts_with("Run_Encore_")) continue;
    EXPECT_LE(run->ruleStringDatas.size(), places) << run->name();
  }
}
