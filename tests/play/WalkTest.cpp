#include "app/flow/StateCharacterSelect.h"
#include "app/flow/StateGameBoard.h"
#include "app/flow/StateLedgerIntro.h"
#include "app/flow/StateTitle.h"
#include "play/Player.h"

using namespace N_game;
using engine::Key;

namespace {

TEST(Walk, FirstRunByKeyboard) {
  Player player;
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.choose("Normal"));
  ASSERT_TRUE(player.reaches<StateLedgerIntro>());
  ASSERT_TRUE(player.wait([&] {
    player.tap(Key::Enter);
    return player.isIn<StateCharacterSelect>();
  }));
}

}  // namespace
