#include "board/Board.h"

#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "run/challenges/Challenge.h"

namespace N_game {
namespace {

const engine::Registered<Board> registered{"Board"};

}  // namespace

void Board::describe(engine::Describe<Board>& type) {
  type.base<engine::Asset>().field("challenges", &Board::_challenges);
}

const Board* Board::loadFromResources(const std::string& boardName) {
  return engine::current().content().find<Board>(boardName);
}

}  // namespace N_game
