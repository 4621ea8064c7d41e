#include "app/flow/StateCharacterSelect.h"
#include "app/flow/StateGameBoard.h"
#include "app/flow/StateLedgerIntro.h"
#include "app/flow/StateTitle.h"
#include "play/Player.h"

using namespace N_game;
using engine::Key;

namespace {

// From the first picture to the choice of a hero.
void goToHeroSelect(Player& player) {
  ASSERT_TRUE(player.choose("Play"));
  ASSERT_TRUE(player.choose("Normal"));
  ASSERT_TRUE(player.reaches<StateLedgerIntro>());
  ASSERT_TRUE(player.tapUntil(Key::Enter, [&] { return player.isIn<StateCharacterSelect>(); }));
}

TEST(Walk, AMissingSceneLeadsBackToTheTitle) {
  ContentFolder folder;
  std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
  std::filesystem::remove(folder.path() / "scenes/game.json");
  Player player(folder.path());

  goToHeroSelect(player);
  ASSERT_TRUE(player.tapUntil(Key::Enter, [&] { return player.isIn<StateGameBoard>(); }));
  EXPECT_TRUE(player.reaches<StateTitle>());
  EXPECT_TRUE(player.choose("Ok")) << "the notice";
  EXPECT_TRUE(player.choose("Play"));
}

}  // namespace
