/*
 * Checks how loot is picked, given its extras and offered, from single scripted draws up to whole
 * games. The Chests tests hand a Dice with fixed answers to a small table of their own, so a given
 * number has to lead to a given item, ability or extra. The Offers and Rooms tests start a Player
 * on a board and use the tables that belong to its rooms. Nothing scripts the draws there, so the
 * tests that sample a table draw forty times to bring a stray result to light.
 */
#include "app/flow/board/StateFinale.h"
#include "app/flow/board/StatePlaying.h"
#include "app/flow/board/StatePresentExits.h"
#include "board/Game.h"
#include "heroes/ActionBoard.h"
#include "heroes/abilities/AbilityInstance.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/items/BonusPropertyLibrary.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootTableDefinition.h"
#include "play/Player.h"
#include "run/map/NodeDefinition.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "values_generated.h"

using namespace N_game;
using Kind = ItemDefinition::E_Type;

namespace {

// Draws what a test says, and notes among how many.
class Dice final : public StatefulRandom {
 public:
  explicit Dice(std::vector<int> draws) : _draws(std::move(draws)) {}
  void SetSeed(std::uint64_t) override {}
  std::uint64_t Next() override { return 0; }
  // Notes the upper bound before answering, so the count of noted ranges doubles as the place in
  // the script: the first call gets draw 0, the second draw 1. Once the script has run out the
  // answer is 0. The lower bound is ignored.
  int Range(int, int max) override {
    ranges.push_back(max);
    return ranges.size() <= _draws.size() ? _draws[ranges.size() - 1] : 0;
  }
  float Range(float min, float) override { return min; }
  flatbuffers::Offset<N_saveData::StatefulRandomData> serialize(
      flatbuffers::FlatBufferBuilder&) const override {
    return 0;
  }
  void deserialize(const N_saveData::StatefulRandomData*) override {}

  std::vector<int> ranges;

 private:
  std::vector<int> _draws;
};

class Chests : public ActionBoard {
 protected:
  Chests() {
    game.dropWeightItem = 2;
    game.dropWeightAbility = 5;
    // Plain names no type and may go on a weapon just as Odd does, while Odd names no weight and
    // relies on the default. Grand is the only legendary one, so a legendary draw can end nowhere
    // else.
    open(R"(
      "Helmet": { "ItemDefinition": { "type": "Armor", "assetIndex": 1 } },
      "Club": { "ItemDefinition": { "type": "Weapon", "assetIndex": 2 } },
      "Spell": { "Ability": {} },
      "Plain": { "BonusProperty": { "weight": 3 } },
      "Odd": { "BonusProperty": { "type": "EBPT_Weapon" } },
      "Grand": { "BonusProperty": { "legendary": true } },
      "Table": { "LootTableDefinition": { "percentChanceForRare": 20, "percentChanceForLegendary": 5,
        "itemDefinitions": ["Helmet", "Club"], "abilityDefinitions": ["Spell"] } })");
    // Has to exist before a test asks for RuleMan::singleton().
    engine::SceneObject::make("Rules").add<RuleMan>();
    library = &engine::SceneObject::make("Extras").add<BonusPropertyLibrary>();
    library->initialize({extra("Plain"), extra("Odd"), extra("Grand")});
    profile->resetRunData();
  }
  const BonusProperty* extra(const char* name) { return bed->content.find<BonusProperty>(name); }
  const LootTableDefinition& table() { return *bed->content.find<LootTableDefinition>("Table"); }

  BonusPropertyLibrary* library = nullptr;
};

}  // namespace

TEST_F(Chests, WeighTheKindsAgainstOneAnother) {
  const ItemDefinition* items[] = {bed->content.find<ItemDefinition>("Helmet"),
                                   bed->content.find<ItemDefinition>("Club")};
  const Ability* spell = bed->content.find<Ability>("Spell");
  // Each entry brings its own weight: two items at 2 and one ability at 5 make 9. Helmet takes 0
  // and 1, Club 2 and 3, Spell 4 to 8, and the draws sit on both edges of every share.
  for (const auto& [drawn, expected] : std::map<int, std::string>{
           {0, "Helmet"}, {1, "Helmet"}, {2, "Club"}, {3, "Club"}, {4, "Spell"}, {8, "Spell"}}) {
    Dice dice({drawn, 0, 99});
    const LootObject loot = table().tryGetLootDrop({items[0], items[1]}, {spell}, dice);
    EXPECT_EQ(dice.ranges.front(), 9);
    // An ability leaves itemInstance null, so the name comes from whichever of the two is set.
    EXPECT_EQ(loot.itemInstance ? loot.itemInstance->definition()->name()
                                : loot.abilityInstance->definition()->name(),
              expected);
  }
}

TEST_F(Chests, DrawExtrasByRarityAndWeight) {
  struct Case {
    int rarity, drawn;
    const char* expected;  // none
    Kind kind = Kind::Weapon;
  };
  // The first draw settles the rarity: below 5 is legendary, the next 20 up to 24 are rare, and
  // from 25 on there is no extra. The second draw picks by weight: Plain covers 0 to 2, so 3 is
  // the first to reach Odd. A trinket gets nothing even on a legendary draw.
  for (const Case& c : {Case{0, 0, "Grand"},
                        {4, 0, "Grand"},
                        {5, 2, "Plain"},
                        {24, 3, "Odd"},
                        {25, 0, nullptr},
                        {0, 0, nullptr, Kind::Trinket}}) {
    Dice dice({c.rarity, c.drawn});
    const auto extras =
        table().generateBonusProperties(E_BonusPropertyType::EBPT_Weapon, nullptr, c.kind, dice);
    EXPECT_THAT(extras,
                testing::ElementsAreArray(c.expected ? BonusProperty::List{extra(c.expected)}
                                                     : BonusProperty::List{}))
        << c.rarity;
  }
  RuleDefinition forced;
  forced.shouldForceLegendaryGear = true;
  RuleMan::singleton()->addActiveRule(&forced);
  // A draw of 99 gives no extra by itself, so Grand can only come from the rule.
  Dice dice({99, 0});
  EXPECT_EQ(
      table()
          .generateBonusProperties(E_BonusPropertyType::EBPT_Armor, nullptr, Kind::Armor, dice)
          .front(),
      extra("Grand"));
  // The rule is a local that was handed over by address, so it is dropped before it goes out of
  // scope.
  RuleMan::singleton()->resetActiveRules();
}

// --- The offer

namespace {

// Platforms lie 20 apart from x = -50, which puts platform 2 at x = -10.
engine::Vec3 standOver(int platform) { return {-50.0f + 20 * static_cast<float>(platform), 25, 0}; }

}  // namespace

// What lies in the chests stays there when the game is left and taken up again; who lands beside
// one is offered that, and is paid once for leaving it.
TEST(Offers, AreTheSameAfterALoadAndPayOnce) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const Profile& profile = *Profile::singleton();
  ASSERT_EQ(profile.savedLoot().size(), 6);
  // Index 2 goes with standOver(2) below: the saved order is the order of the platforms.
  const LootData& third = profile.savedLoot()[2];
  const LootObject again = LootObject::from(third);
  // Worked out from the loot rebuilt out of the save, before the flight, so the payment is
  // measured against what was stored and not against what the chest shows.
  const int value = again.itemInstance ? again.itemInstance->dropGoldValue()
                                       : again.abilityInstance->dropGoldValue();
  player.defeatMonsters();
  player.bed->frames(120);
  Game::singleton()->fireBall(standOver(2), {});
  ASSERT_TRUE(player.reaches<StatePresentLootChest>());
  const int gold = profile.loot();
  ASSERT_TRUE(player.wait([&] { return player.selected() != nullptr; }));
  // Pressed twice on purpose: the purse may still grow by one payment only.
  player.tap(engine::Key::Backspace);
  player.tap(engine::Key::Backspace);
  EXPECT_TRUE(player.reaches<StatePresentExits>());
  EXPECT_EQ(profile.loot(), gold + HeroState::multiplyGold(value));
}

TEST(Offers, AreNotWhatCameLast) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const auto* armor = player.bed->content.find<NodeDefinition>("Meadow")->lootTableDefinition;
  const ItemDefinition* last = nullptr;
  for (int i = 0; i < 40; ++i) {
    const LootObject loot = armor->getLootFromTable(E_Hero::EH_Warrior);
    ASSERT_TRUE(loot.itemInstance);
    EXPECT_NE(loot.itemInstance->definition(), last);
    last = loot.itemInstance->definition();
    // The table learns of the last drop through the profile, so each drop has to be noted here
    // before the next draw.
    Profile::singleton()->setLastItemDrop(*loot.itemInstance);
  }
}

// The doors and the map say what lies behind them; nobody flies for a weapon to find a bathtub.
TEST(Rooms, HoldWhatTheirDoorsPromise) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const struct {
    const char* room;
    // INVALID means the room gives an ability, which has no item type.
    Kind kind;
    bool isRare = false;
  } rooms[] = {{"Cloakroom", Kind::Armor, true},   {"PropCupboard", Kind::Weapon, true},
               {"Rehearsal", Kind::INVALID, true}, {"Meadow", Kind::Armor},
               {"DraughtyRuins", Kind::Weapon},    {"Cellar", Kind::INVALID}};
  for (const auto& [room, kind, isRare] : rooms) {
    const auto* table = player.bed->content.find<NodeDefinition>(room)->lootTableDefinition;
    for (const E_Hero hero :
         {E_Hero::EH_Warrior, E_Hero::EH_Rogue, E_Hero::EH_Wizard, E_Hero::EH_Dryad}) {
      for (int draw = 0; draw < 40; ++draw) {
        const LootObject loot = table->getLootFromTable(hero);
        // Stops at an empty loot, because the lines below reach through one of its two pointers.
        ASSERT_FALSE(loot.isEmpty());
        EXPECT_EQ(loot.itemInstance ? loot.itemInstance->definition()->type : Kind::INVALID, kind)
            << room;
        const auto& extras = loot.itemInstance ? loot.itemInstance->bonusProperties()
                                               : loot.abilityInstance->bonusProperties();
        // Only the rare rooms promise an extra; in the others a draw may come with or without one.
        EXPECT_TRUE(!isRare || !extras.empty()) << room;
      }
    }
  }
}
