#include "app/flow/board/StatePlaying.h"
#include "engine/animation/Animator.h"
#include "play/Player.h"

namespace {

using namespace N_game;

// Whether the sign hangs there that says which key leads back.
bool isSignShown(const Player& player) {
  for (const engine::SceneObject* root : player.bed->engine->roots()) {
    if (root->name() != "MenuSign") continue;
    return root->getAllInChildren<engine::Animator>().front()->isIn("menu-button-sign-enter");
  }
  ADD_FAILURE() << "there is no sign";
  return false;
}

void expectSignUntilEscape(Player& player, const std::string& screen) {
  player.bed->frames(60);
  EXPECT_TRUE(isSignShown(player)) << screen;
  player.tap(engine::Key::Escape);
  player.bed->frames(60);
  EXPECT_FALSE(isSignShown(player)) << screen;
}

TEST(MenuSign, HangsThereAsLongAsAScreenOfTheTitleIsOpen) {
  Player player;
  for (const char* screen : {"Settings", "Records", "Community"}) {
    ASSERT_TRUE(player.choose(screen));
    expectSignUntilEscape(player, screen);
  }
  player.tap(engine::Key::LeftControl);
  expectSignUntilEscape(player, "profiles");
}

TEST(MenuSign, HangsThereAsLongAsAScreenOfTheBoardIsOpen) {
  Player player(Player::OnBoard{.node = "Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  player.bed->frames(60);
  for (const engine::Key key : {engine::Key::M, engine::Key::I, engine::Key::R}) {
    player.tap(key);
    expectSignUntilEscape(player, std::string(engine::enumName(key)));
  }
}

TEST(MenuSign, NamesNoKeysToAFinger) {
  const auto player = Player::with(Way::Touch);
  ASSERT_TRUE(player->choose("Settings"));
  player->bed->frames(60);
  EXPECT_FALSE(isSignShown(*player));
}

}  // namespace
