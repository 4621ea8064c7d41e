#include "autoplay/players/PlayerWits.h"

#include "board/pegs/PegDefinition.h"
#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "heroes/abilities/Ability.h"
#include "heroes/buffs/BuffDefinition.h"
#include "run/challenges/Challenge.h"

namespace N_game {
namespace {

const engine::Registered<PlayerWits> registered{"PlayerWits"};

}  // namespace

void PlayerWits::describe(engine::Describe<PlayerWits>& type) {
  type.base<engine::Asset>()
      .field("healing", &PlayerWits::healing)
      .field("refreshing", &PlayerWits::refreshing)
      .field("guardsOfBosses", &PlayerWits::guardsOfBosses)
      .field("skillsThatSaveAShot", &PlayerWits::skillsThatSaveAShot)
      .field("daresWithoutSkills", &PlayerWits::daresWithoutSkills);
}

const PlayerWits& PlayerWits::ofThisGame() {
  static const PlayerWits none;
  const auto* wits = engine::current().content().find<PlayerWits>("SimulatedPlayers");
  return wits ? *wits : none;
}

}  // namespace N_game
