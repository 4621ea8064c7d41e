#pragma once

#include "app/flow/start/StateCharacterSelect.h"
#include "app/flow/start/StateTitle.h"
#include "play/Player.h"

// Somebody who knows the game and looks at the heroes, before a plain run.
inline std::unique_ptr<Player> choosingAHero(Way way = Way::Keys) {
  std::unique_ptr<Player> player = Player::with(way);
  EXPECT_TRUE(player->reaches<N_game::StateTitle>());
  N_game::Profile::singleton()->DEBUG_skipAllTutorials();
  EXPECT_TRUE(player->choose("Play"));
  EXPECT_TRUE(player->choose("Normal"));
  EXPECT_TRUE(player->reaches<N_game::StateCharacterSelect>());
  player->bed->frames(180);
  return player;
}
