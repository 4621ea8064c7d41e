#include "app/flow/board/StatePlaying.h"
#include "app/flow/run/StateMap.h"
#include "engine/ui/Widget.h"
#include "menus/town/UITownMenu.h"
#include "play/Player.h"

using namespace N_game;

namespace {

// Only a developer's keys lead there.
std::unique_ptr<Player> visiting() {
  auto player = std::make_unique<Player>(Player::OnBoard{.node = "Meadow"});
  EXPECT_TRUE(player->reaches<StatePlaying>());
  const engine::Key keys[] = {engine::Key::T, engine::Key::W, engine::Key::N};
  for (const engine::Key key : keys) player->bed->hands.press(key);
  player->bed->frames();
  for (const engine::Key key : keys) player->bed->hands.release(key);
  EXPECT_TRUE(player->wait([&] { return !player->bed->engine->findAll<UITownMenu>().empty(); }));
  player->bed->frames(90);
  return player;
}

void walkTo(Player& player, const std::string& prompt) {
  player.bed->hands.press(engine::Key::D);
  EXPECT_TRUE(player.wait([&] {
    for (const auto* widget : player.bed->engine->findAll<engine::Widget>()) {
      if (widget->object().name() == prompt && widget->isRunning()) return true;
    }
    return false;
  }));
  player.bed->hands.release(engine::Key::D);
  player.bed->frames();
}

int gold() { return Profile::singleton()->loot(); }

void give(int amount) { Profile::singleton()->modifyLoot(amount - gold()); }

}  // namespace

TEST(Town, AShopSellsUnlocksItsShelfAndRestocks) {
  const auto player = visiting();
  give(10'000);
  walkTo(*player, "Enter");
  const auto& shop = *player->bed->engine->findAll<UITownShopMenu>().front();
  const auto slots = player->bed->engine->findAll<UITownShopItem>();
  player->tap(engine::Key::Enter);
  player->tap(engine::Key::Enter);  // too early to mean anything in the shop
  EXPECT_EQ(gold(), 10'000);
  player->bed->frames(30);

  player->tap(engine::Key::Down);  // the next place is locked
  player->tap(engine::Key::Enter);
  const int price = slots[0]->shopCost();
  EXPECT_GT(price, 0);
  EXPECT_EQ(gold(), 10'000 - price);
  EXPECT_EQ(ObjectMan::getHeroState()->getCurrentArmor(), slots[0]->getItemInstance().get());
  player->tap(engine::Key::Enter);  // it has been sold
  EXPECT_EQ(gold(), 10'000 - price);

  give(slots[1]->costToUnlockSlot() - 1);
  player->tap(engine::Key::F);
  EXPECT_FALSE(slots[1]->unlocked());
  give(10'000);
  player->tap(engine::Key::F);
  player->tap(engine::Key::F);
  EXPECT_TRUE(slots[1]->unlocked() && slots[2]->unlocked());
  EXPECT_EQ(gold(), 10'000 - slots[1]->costToUnlockSlot() - slots[2]->costToUnlockSlot());
  EXPECT_TRUE(slots[0]->purchased());
  player->tap(engine::Key::F);  // all are open: new things come
  EXPECT_FALSE(slots[0]->purchased());
  EXPECT_TRUE(shop.unlocked());
}

TEST(Town, TheGateTakesAllGoldAndLeadsOn) {
  const auto player = visiting();
  give(5000);
  walkTo(*player, "Enter");
  player->tap(engine::Key::Enter);
  player->bed->frames(30);
  player->tap(engine::Key::Escape);  // back on the street
  walkTo(*player, "Go");
  player->tap(engine::Key::Enter);
  EXPECT_EQ(gold(), 0);
  EXPECT_TRUE(player->reaches<StateMap>());
}
