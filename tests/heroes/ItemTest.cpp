#include "heroes/ActionBoard.h"
#include "heroes/HeroState.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/LootTableDefinition.h"
#include "play/Player.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/SavedAsText.h"

using namespace N_game;

namespace {

using Kind = ItemDefinition::E_Type;

// All that a hero is by what it has on.
std::string lookAt(const BoardActor& hero) {
  std::ostringstream text;
  for (const auto& [name, type] : engine::enumMembers<Stat::E_Type>()) {
    const Stat* stat = hero.hero()->getStat(static_cast<Stat::E_Type>(type));
    if (stat) text << stat->ToString(0);
  }
  for (const TriggerBlock& block : hero.triggerBlocks())
    text << block.id << " " << block.level << "\n";
  for (const ContextEntry& entry : hero.contextEntries()) text << entry.ToString() << "\n";
  for (const auto& [name, type] : engine::enumMembers<BuffDefinition::E_Type>()) {
    text << hero.hasImmunity(static_cast<BuffDefinition::E_Type>(type));
  }
  return text.str();
}

HeroState::Item make(const ItemDefinition* item, Owned::BonusProperties extras = {},
                     int level = 0) {
  return std::make_shared<ItemInstance>(item, std::move(extras), level);
}

}  // namespace

// Whatever the hero tries on, it is the same hero again afterwards.
TEST(ItemsOfTheGame, ComeOffAsCleanlyAsTheyWentOn) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.wait([] { return ObjectMan::getHeroActor() != nullptr; }));
  player.bed->frames(60);
  BoardActor& actor = *ObjectMan::getHeroActor();
  HeroState& hero = *actor.hero();
  const HeroState::Item armor = hero.getItem(Kind::Armor), weapon = hero.getItem(Kind::Weapon);
  const Owned::BonusProperties extras = GameParams::definition().bonusProperties;
  hero.setItem(armor, false, -1);
  hero.setItem(weapon, false, -1);
  const std::string before = lookAt(actor);
  for (const ItemDefinition* item : GameParams::definition().itemDefinitions) {
    SCOPED_TRACE(item->name());
    if (item->isWoeTrinket) continue;  // nobody gets rid of these
    const HeroState::Item tried = make(item, extras, 3);
    hero.setItem(tried, false, -1);
    EXPECT_NE(lookAt(actor), before);
    EXPECT_EQ(tried->getDescription().find_first_of("[^"), std::string::npos)
        << tried->getDescription();
    EXPECT_EQ(tried->getBonusPropertyDescriptions().find_first_of("[^"), std::string::npos)
        << tried->getBonusPropertyDescriptions();
    if (item->type == Kind::Trinket) {
      hero.removeTrinket(item);
    } else {
      hero.setItem(armor, false, -1);
      hero.setItem(weapon, false, -1);
    }
    EXPECT_EQ(lookAt(actor), before);
  }
}
