#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "board/Game.h"
#include "board/events/ActorEvents.h"
#include "board/events/BoardEventContext.h"
#include "board/events/StageEvents.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroEvents.h"
#include "heroes/actions/Action.h"
#include "heroes/dryad/SproutManager.h"
#include "physics/world/EnginePhysicsObject.h"
#include "play/Player.h"
#include "save/DuskbannerStorage.h"

using namespace N_game;

namespace {

class Garden : public testing::Test {
 protected:
  Garden() : player(Player::OnBoard{.node = "PracticeGarden", .hero = E_Hero::EH_Dryad}) {
    EXPECT_TRUE(player.reaches<StatePlaying>());
  }
  SproutManager& garden() { return *ObjectMan::getHeroBase()->sproutManager(); }
  BoardActor& heroActor() { return *ObjectMan::getHeroActor(); }
  HeroState& hero() { return *ObjectMan::getHeroState(); }
  Game& game() { return *player.bed->engine->findAll<Game>().front(); }

  BoardActor& plant(const engine::Vec3& place) {
    BoardEventContext context;
    context.set("SOURCE", engine::Ref<BoardActor>(&heroActor()));
    context.set("SPROUT_LOAD_POS", place);
    player.bed->content.find<Action>("GrowSprout")->trigger(context);
    return *garden().getSprouts().back();
  }
  void plantRow(int count) {
    for (int i = 0; i < count; ++i) plant({-45 + 10 * i, 20, 0});
    player.bed->frames(40);  // until they have grown
  }
  void wear(const char* armor) {
    const auto* definition = player.bed->content.find<ItemDefinition>(armor);
    auto item = std::make_shared<ItemInstance>(definition, ItemInstance::BonusProperties(), 0);
    hero().setItem(item, true, -1);
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_ItemSlotted, ItemSlottedData{item});
  }
  void endRound() {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_PegTallyComplete, PegTallyCompleteData{});
  }
  void flyThrough(const BoardActor& sprout) {
    game().fireBall(sprout.object().worldPosition() + engine::Vec3(0, 6, 0), {0, -40, 0});
    player.bed->frames(10);
    game().removeBall();
  }

  Player player;
};

}  // namespace

TEST_F(Garden, GrowsWithEverySixthPeg) {
  const auto pegs = ObjectMan::getPegs();
  PegState* peg =
      *std::find_if(pegs.begin(), pegs.end(), [](auto* it) { return !it->isMonster(); });
  const auto touch = [&](int times) {
    for (int i = 0; i < times; ++i) heroActor().performHit(*peg->boardActor());
    return garden().getSprouts().size();
  };
  EXPECT_EQ(touch(5), 0u);
  EXPECT_EQ(touch(1), 1u);
  EXPECT_EQ(touch(5), 1u);
  EXPECT_EQ(touch(1), 2u);
}

TEST_F(Garden, BloomsAsTheArmorHasIt) {
  struct Case {
    const char* armor;
    std::size_t blooms;
  };
  for (const auto& [armor, blooms] : {Case{"BarkWaistcoat", 5}, Case{"LeafCoat", 3}}) {
    wear(armor);
    plantRow(10);
    const std::size_t before = garden().getBlooms().size();
    endRound();
    EXPECT_EQ(garden().getBlooms().size(), before + blooms) << armor;
    endRound();
    EXPECT_EQ(garden().getBlooms().size(), before + blooms) << "each sprout has one chance";
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroReachedExit);
  }
}

TEST_F(Garden, GivesWhoFliesThroughABloomItsGift) {
  using Type = BuffDefinition::E_Type;
  struct Case {
    const char* armor;
    std::function<float()> measure;
    bool grows;
  };
  const auto stacks = [&](Type type) {
    return [this, type] { return float(BuffMan::getStacksAppliedTo(&heroActor(), type)); };
  };
  const auto monsters = [&] {
    float health = 0;
    for (const PegState* peg : ObjectMan::getPegs()) health += peg->isMonster() ? peg->health() : 0;
    return health;
  };
  const std::vector<Case> cases = {
      {"LeafCoat", [&] { return hero().health(); }, true},
      {"RainCape", [&] { return hero().mana(); }, true},
      {"NettleSkirt", monsters, false},
      {"BarkWaistcoat", stacks(Type::Shield), true},
      {"MushroomHat", stacks(Type::Poison), true},
      {"PondBoots",
       [&] {
         const auto actors = player.bed->engine->findAll<BoardActor>();
         return float(std::count_if(actors.begin(), actors.end(),
                                    [](auto* actor) { return actor->object().name() == "Frog"; }));
       },
       true}};
  BoardActor& sprout = plant({0, 24, 0});
  player.bed->frames(40);
  for (const Case& it : cases) {
    wear(it.armor);
    heroActor().modifyOwnHealth(E_HealthModificationReason::Debug, -30);
    heroActor().modifyMana({.amount = -20, .target = &heroActor()});
    garden().tryBloom(&sprout);
    const float before = it.measure();
    flyThrough(sprout);
    EXPECT_EQ(it.measure() > before, it.grows) << it.armor;
    EXPECT_NE(it.measure(), before) << it.armor;
    EXPECT_TRUE(garden().getBlooms().empty()) << it.armor;
    const float after = it.measure();
    flyThrough(sprout);
    EXPECT_EQ(it.measure(), after) << "there is but one gift: " << it.armor;
  }
}

// With the draws that each sprout has had, and only with blooms that still have a sprout.
TEST_F(Garden, IsSavedWithItsBoard) {
  plantRow(3);
  endRound();
  plantRow(5);
  while (!garden().getBlooms().empty()) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_BloomConsumed,
                                   BloomConsumedData{garden().getClosestSproutActorToPoint(
                                       garden().getBlooms().front().position)});
  }
  BoardActor& left = *garden().getSprouts()[2];
  BoardActor& eaten = *garden().getSprouts()[4];
  garden().tryBloom(&left);
  garden().tryBloom(&eaten);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_DestroyActorRequested,
                                 DestroyActorRequestedData{.actor = &eaten});
  player.bed->frames(2);
  const engine::Vec3 place = left.object().worldPosition();
  DuskbannerStorage::saveGame(0);

  GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroReachedExit);
  ASSERT_TRUE(DuskbannerStorage::loadActiveBoard(0)) << player.bed->messages.back();
  ASSERT_EQ(garden().getSprouts().size(), 7u);
  ASSERT_EQ(garden().getBlooms().size(), 1u);
  EXPECT_EQ(garden().getBlooms()[0].position, place);
  EXPECT_EQ(garden().getSprouts()[2]->object().worldPosition(), place);
  endRound();  // only the four new ones draw
  EXPECT_LE(garden().getBlooms().size(), 1u + 3u);
  for (int old : {0, 1})
    EXPECT_FALSE(garden().doesSproutHaveBloom(garden().getSprouts()[old]->object()));
}
