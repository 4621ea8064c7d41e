#include "app/events/E_GameEvent.h"
#include "board/LittleBoard.h"
#include "monsters/bosses/Court.h"

using namespace engine;
using namespace N_game;

namespace {

class CourtOfABoss : public LittleBoard {
 protected:
  void SetUp() override {
    folder.add("definitions/court.json", R"({
      "Queen": { "PegDefinition": { "isMonster": true, "isDefeatRequiredToExit": true, "isBoss": true, "maxHealth": { "baseValue": 10 } } },
      "Mouse": { "PegDefinition": { "isMonster": true, "isDefeatRequiredToExit": true, "maxHealth": { "baseValue": 10 }, "mostLostPerShot": 20 } } })");
    folder.add("templates/court.json",
               R"({ "components": [{ "CourtFlees": { "delay": 0.5, "interval": 0.2 } }] })");
    open();
    bed->engine->instantiate(*bed->content.find<Template>("court"), {}, noRotation);
    queen = makePeg("Queen").peg();
    mice = {makePeg("Mouse").peg(), makePeg("Mouse").peg()};
  }
  long miceLeft() const { return std::ranges::count_if(mice, &PegState::isAlive); }
  void fell(PegState& peg) {
    peg.takeDamage({.reason = E_HealthModificationReason::Impact,
                    .amount = -peg.health(),
                    .target = peg.boardActor()});
    bed->frames(2);
  }
  PegState* queen = nullptr;
  std::vector<PegState*> mice;
};

}  // namespace

TEST_F(CourtOfABoss, FleesOneAfterTheOther) {
  EXPECT_TRUE(Court::decidesBoard(*queen));
  EXPECT_FALSE(Court::decidesBoard(*mice[0]));
  fell(*queen);
  EXPECT_EQ(miceLeft(), 2);
  bed->clock.step = 0.45f;
  bed->frames(2);
  EXPECT_EQ(miceLeft(), 1);
  bed->clock.step = 0;
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
  bed->frames(1);
  EXPECT_EQ(miceLeft(), 0) << "when the shot is over";
}

TEST_F(CourtOfABoss, StaysWithTheOther) {
  PegState* twin = makePeg("Queen").peg();
  EXPECT_FALSE(Court::decidesBoard(*queen));
  fell(*queen);
  EXPECT_TRUE(Court::decidesBoard(*twin));
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RoundEnding);
  bed->frames(1);
  EXPECT_EQ(miceLeft(), 2);
}
