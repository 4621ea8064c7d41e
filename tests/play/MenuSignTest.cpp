#include "app/flow/board/StatePlaying.h"
#include "app/flow/start/StateLedgerIntro.h"
#include "app/flow/start/StateTitle.h"
#include "engine/animation/Animator.h"
#include "play/Player.h"

namespace {

using namespace N_game;

// The sign that says which key leads back.
engine::Animator& signIn(const Player& player) {
  for (const engine::SceneObject* root : player.bed->engine->roots()) {
    if (root->name() == "MenuSign") return *root->getAllInChildren<engine::Animator>().front();
  }
  throw std::runtime_error("there is no sign");
}
bool isSignShown(const Player& player) { return signIn(player).isIn("menu-button-sign-enter"); }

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

// The profiles were opened just after "Play", which takes them away.
TEST(MenuSign, GoesWithTheTitle) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  player.tap(engine::Key::Enter);
  player.tap(engine::Key::LeftControl);
  ASSERT_TRUE(player.reaches<StateLedgerIntro>());
  player.bed->frames(60);
  EXPECT_FALSE(isSignShown(player));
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

// It leads back by itself, and stays below a menu that closes first.
TEST(MenuSign, IsTheWayBackFromTheKindsOfRun) {
  for (const Way way : {Way::Mouse, Way::Touch}) {
    const auto player = Player::with(way);
    ASSERT_TRUE(player->reaches<StateTitle>());
    Profile::singleton()->DEBUG_skipAllTutorials();
    ASSERT_TRUE(player->choose("Play"));
    for (int frame = 0; frame < 180; ++frame) {
      player->readOn();  // what is new there
      player->bed->frames();
    }
    ASSERT_TRUE(player->pressOn("Records"));
    ASSERT_TRUE(player->choose("Close"));
    player->bed->frames(60);
    EXPECT_TRUE(isSignShown(*player)) << engine::enumName(way);
    ASSERT_TRUE(player->choose("Tag"));
    player->bed->frames(60);
    EXPECT_FALSE(isSignShown(*player)) << engine::enumName(way);
    EXPECT_TRUE(player->choose("Settings")) << engine::enumName(way);
  }
}

TEST(MenuSign, IsTheWayBackFromTheProfilesAndTheirQuestion) {
  for (const Way way : {Way::Mouse, Way::Touch}) {
    const auto player = Player::with(way);
    ASSERT_TRUE(player->reaches<StateTitle>());
    ASSERT_TRUE(player->wait([&] {
      player->pressOn("Cloth");
      player->bed->frames(60);
      return isSignShown(*player);
    }));
    ASSERT_TRUE(player->choose("Delete"));
    player->bed->frames(60);
    ASSERT_TRUE(player->choose("Tag"));
    player->bed->frames(60);
    EXPECT_TRUE(isSignShown(*player)) << engine::enumName(way);
    ASSERT_TRUE(player->choose("Tag"));
    player->bed->frames(60);
    EXPECT_FALSE(isSignShown(*player)) << engine::enumName(way);
  }
}

// The first press tells why it can't stay.
TEST(MenuSign, IsTheWayBackFromANameThatIsTooShort) {
  const auto player = Player::with(Way::Mouse);
  ASSERT_TRUE(player->reaches<StateTitle>());
  ASSERT_TRUE(player->wait([&] {
    player->pressOn("Cloth");
    player->bed->frames(60);
    return player->pressOn("Change");
  }));
  player->bed->frames(5);
  player->bed->hands.type("Io");
  for (const bool isShown : {true, false}) {
    ASSERT_TRUE(player->choose("Tag"));
    player->bed->frames(60);
    EXPECT_EQ(isSignShown(*player), isShown);
  }
}

TEST(MenuSign, NamesNoKeysToAFinger) {
  const auto player = Player::with(Way::Touch);
  ASSERT_TRUE(player->choose("Settings"));
  player->bed->frames(60);
  EXPECT_FALSE(signIn(*player).object().findChild("Key")->isActive());
}

}  // namespace
