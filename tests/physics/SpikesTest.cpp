#include "app/events/GameEventDispatcher.h"
#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/Game.h"
#include "board/events/ActorEvents.h"
#include "board/floor/SpikeTrapScheduler.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroEvents.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/ItemInstance.h"
#include "play/Player.h"
#include "run/definitions/GameDefinition.h"
#include "run/map/MapState.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

using namespace N_game;
using testing::Contains;
using testing::HasSubstr;

namespace {

SpikeTrapScheduler& floorOf(Player& player) {
  for (auto* floor : player.bed->engine->findAll<SpikeTrapScheduler>()) {
    if (floor->isActive()) return *floor;
  }
  throw std::runtime_error("no floor is up");
}

HeroBase& hero() { return *ObjectMan::getHeroBase(); }
bool nextRoundBegins() { return Profile::singleton()->getCurrentRoundIndex() == 2; }
void dropHero(float x) { Game::singleton()->fireBall({x, -3, 0}, {}); }

// Hears what the spikes say.
struct Ear : engine::Living {
  Ear() {
    events.join<&Ear::onDamage>(E_GameEvent::EGE_BroadcastSpikeDamage, this);
    events.join<&Ear::onDodge>(E_GameEvent::EGE_ActorDodged, this);
    events.join<&Ear::onSessionCompleted>(E_GameEvent::EGE_SessionCompleted, this);
  }
  void onDamage(const EventArgs& args) { damage = args.get<BroadcastSpikeDamageData>().amount; }
  void onDodge(const EventArgs& args) { dodged = args.get<ActorDodgedData>().dodgedAmount; }
  void onSessionCompleted() { isOver = true; }
  int damage = 0, dodged = 0;
  bool isOver = false;
  N_application::Subscriptions events;
};

}  // namespace

TEST(Spikes, HurtAndTossTheHeroThenTheNextRoundBegins) {
  RuleDefinition harder;
  harder.spikeTrapDamageMultiplier = 5;
  for (const int dodged : {0, 2}) {
    Player player(Player::OnBoard{"Meadow"});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    Player::undressHero();
    RuleMan::singleton()->addActiveRule(&harder);
    hero().state().getStat(Stat::E_Type::Dodge)->setBaseValue(static_cast<float>(dodged));
    Ear ear;
    floorOf(player).broadcastStartingDamage();
    ASSERT_GT(ear.damage, dodged);
    const float health = hero().state().health();

    dropHero(20);
    player.bed->frames(20);
    EXPECT_EQ(hero().state().health(), health - static_cast<float>(ear.damage - dodged));
    EXPECT_EQ(ear.dodged, dodged);
    EXPECT_GT(hero().object().worldPosition().y, 5) << "it is in the air";
    EXPECT_TRUE(player.wait(nextRoundBegins));
    RuleMan::singleton()->resetActiveRules();
  }
}

TEST(Spikes, HurtAsTheLastRuleSays) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  Ear ear;
  floorOf(player).broadcastStartingDamage();
  const int usual = ear.damage;
  ASSERT_GT(usual, 0);

  RuleDefinition harder, last, elsewhere, ofOtherThings;
  harder.spikeTrapDamageMultiplier = 1.5f;
  last.spikeTrapDamageMultiplier = 3;
  elsewhere.spikeTrapDamageMultiplier = 9;
  elsewhere.constrainedNodeForRuleToApplyTo = GameParams::getNodeDefinition("Ballroom");
  for (const RuleDefinition* rule : {&harder, &last, &elsewhere, &ofOtherThings}) {
    RuleMan::singleton()->addActiveRule(rule);
  }
  floorOf(player).broadcastStartingDamage();
  EXPECT_EQ(ear.damage, usual * 3);
  RuleMan::singleton()->resetActiveRules();
}

TEST(Spikes, SpareTheBearerOfTheRightTrinketOnce) {
  BuffDefinition buff;
  ItemDefinition trinket;
  trinket.type = ItemDefinition::E_Type::Trinket;
  GameDefinition game;
  game.cheatDeathData = {.itemDef = &trinket, .buff = &buff, .healthToRestore = 1};

  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  const GameDefinition& usual = GameParams::definition();
  GameParams::init(&game, nullptr);

  Ear ear;
  BoardActor* actor = ObjectMan::getHeroActor();
  const auto fall = [&] {
    actor->modifyOwnHealth(E_HealthModificationReason::Spikes, 1 - hero().state().health());
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_HeroReachedFloor, HeroReachedFloorData{});
  };
  hero().state().setItem(
      std::make_shared<ItemInstance>(&trinket, std::vector<const BonusProperty*>{}, 0), true, -1);
  BuffMan::applyBuff(&buff, "", actor, actor, actor, 0, 2);
  fall();
  EXPECT_EQ(hero().state().health(), 1);
  EXPECT_THAT(hero().state().getTrinkets(), testing::IsEmpty());
  EXPECT_FALSE(ear.isOver);
  fall();
  EXPECT_TRUE(ear.isOver);
  GameParams::init(&usual, nullptr);
}

// The last boss of all worlds fights on a floor of its own.
// Also one without a net, whom the board itself lets die.
TEST(Spikes, KillAHeroOnlyOnce) {
  for (const bool hasNet : {true, false}) {
    Player player(Player::OnBoard{"Meadow"});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    if (!hasNet) {
      RuleMan::singleton()->addActiveRule(player.bed->content.find<RuleDefinition>("Rule_NoNet"));
    }
    Player::undressHero();
    BoardActor& actor = *ObjectMan::getHeroActor();
    actor.modifyOwnHealth(E_HealthModificationReason::Debug, 1 - actor.health());
    Ear ear;
    dropHero(20);
    player.bed->frames(2);
    EXPECT_TRUE(ear.isOver);
    const auto& sounds = player.bed->sound.playing;
    EXPECT_EQ(1, std::count_if(sounds.begin(), sounds.end(), [](const auto& sound) {
                return sound.second.clip->name() == "board/defeat";
              }));
  }
}

TEST(Spikes, AreDownAtTheLastBossButForItsOwn) {
  for (const auto& [node, isOwn] : {std::pair("Meadow", false), {"Ballroom", true}}) {
    Player player(Player::OnBoard{.node = node, .world = 2});
    ASSERT_TRUE(player.reaches<StatePlaying>());
    SpikeTrapScheduler& floor = floorOf(player);
    const int last = 3 * Profile::singleton()->mapState()->map().rowCount();
    for (const auto& [depth, isUp] : {std::pair(0, true), {last, isOwn}, {last + 1, true}}) {
      Profile::singleton()->setTestDepth(depth);
      floor.initializeState();
      EXPECT_EQ(floor.isActive(), isUp) << node << depth;
    }
  }
}

TEST(Spikes, ABareFloorEndsTheRoundAsWell) {
  Player player(Player::OnBoard{"Meadow"});
  ASSERT_TRUE(player.reaches<StatePlaying>());
  floorOf(player).object().setActive(false);
  dropHero(0);
  EXPECT_TRUE(player.wait(nextRoundBegins));
  EXPECT_THAT(player.bed->messages, Contains(HasSubstr("no floor is up")));
}
