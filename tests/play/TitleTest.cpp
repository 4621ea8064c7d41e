#include "engine/sound/SoundClip.h"
#include "play/Player.h"

namespace {

bool isHeard(const Player& player, const std::string& clip) {
  const auto& all = player.bed->sound.playing;
  return std::any_of(all.begin(), all.end(),
                     [&](const auto& voice) { return voice.second.clip->name() == clip; });
}

TEST(Title, IsHeardAndClosesItsCurtainBeforeTheGameEnds) {
  Player player;
  ASSERT_TRUE(player.wait([&] { return player.selected(); }));
  EXPECT_TRUE(isHeard(player, "music/title"));
  ASSERT_TRUE(player.choose("Quit"));
  EXPECT_TRUE(isHeard(player, "ui/press"));
  EXPECT_FALSE(player.bed->engine->wantsToQuit());
  EXPECT_TRUE(player.wait([&] { return player.bed->engine->wantsToQuit(); }));
}

// Whoever started it learns so by the exit code.
TEST(Title, EndsTheGameWhenAScreenThatAllElseNeedsIsMissing) {
  for (const char* scene : {"app", "title", "mapUI"}) {
    ContentFolder folder;
    std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
    std::filesystem::remove(folder.path() / "scenes" / (std::string(scene) + ".json"));
    Player player(folder.path());
    EXPECT_TRUE(player.wait([&] { return player.bed->engine->wantsToQuit(); })) << scene;
    EXPECT_TRUE(player.bed->engine->hasGivenUp()) << scene;
  }
}

}  // namespace
