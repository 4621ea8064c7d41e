#include "engine/text/TextRenderer.h"
#include "heroes/items/ItemInstance.h"
#include "play/Player.h"
#include "run/dialogs/DialogSequencer.h"

using namespace N_game;

namespace {

void chord(Player& player, engine::Key key) {
  player.bed->hands.press(engine::Key::LeftControl);
  player.bed->hands.press(engine::Key::LeftShift);
  player.tap(key);
  player.bed->hands.release(engine::Key::LeftControl);
  player.bed->hands.release(engine::Key::LeftShift);
  player.bed->frames();
}

std::string shown(const Player& player, const std::string& menu, const std::string& name) {
  for (const auto* text : player.bed->engine->findAll<engine::TextRenderer>()) {
    const engine::SceneObject* place = text->object().parent();
    if (!text->isRunning() || text->object().name() != name || !place->parent()) continue;
    if (place->parent()->name() == menu) return text->text();
  }
  return "";
}

std::unique_ptr<Player> onBoard(E_Hero hero) {
  auto player = std::make_unique<Player>(Player::OnBoard{.node = "Meadow", .hero = hero});
  EXPECT_TRUE(player->wait([] { return ObjectMan::getHeroModel() != nullptr; }));
  player->bed->frames(60);
  return player;
}

}  // namespace

TEST(DebugPanels, DressTheHeroInAllThatIsThere) {
  const auto player = onBoard(E_Hero::EH_Rogue);
  const HeroState& hero = *ObjectMan::getHeroState();
  const ItemDefinition* first = hero.getCurrentArmor()->definition();
  player->tap(engine::Key::Q);  // the menu is shut
  EXPECT_EQ(hero.getCurrentArmor()->definition(), first);

  chord(*player, engine::Key::A);
  std::set<const ItemDefinition*> worn;
  for (int i = 0; i < 12; ++i) {  // round and round
    player->tap(engine::Key::Q);
    const ItemDefinition* armor = hero.getCurrentArmor()->definition();
    EXPECT_EQ(armor->heroType, E_Hero::EH_Rogue);
    worn.insert(armor);
  }
  EXPECT_EQ(worn.size(), 6u);
  player->tap(engine::Key::W);
  EXPECT_EQ(hero.getCurrentArmor()->bonusProperties().size(), 1u);
  player->tap(engine::Key::G);  // an extra needs a skill to carry it
  EXPECT_EQ(hero.getAbility(1)->bonusProperties().size(), 1u);
  player->tap(engine::Key::Z);
  player->tap(engine::Key::Space);
  EXPECT_EQ(hero.getTrinkets().size(), 1u);
}

TEST(DebugPanels, PlayAnyDialogAndStayAwayFromPlayers) {
  const auto player = onBoard(E_Hero::EH_Warrior);
  chord(*player, engine::Key::Q);
  const std::string first = shown(*player, "Dialogs", "Id");
  EXPECT_NE(first, "");
  player->tap(engine::Key::A);
  EXPECT_NE(shown(*player, "Dialogs", "Id"), first);
  player->tap(engine::Key::D);
  EXPECT_EQ(shown(*player, "Dialogs", "Id"), first);
  player->tap(engine::Key::Space);
  EXPECT_TRUE(player->wait([] { return DialogSequencer::singleton()->isPlaying(); }));

  static TestDefinition shipping;
  shipping.disableDebugCheats = true;
  GameParams::init(&GameParams::definition(), &shipping);
  chord(*player, engine::Key::A);
  EXPECT_EQ(shown(*player, "Equipment", "Overview"), "");
}
