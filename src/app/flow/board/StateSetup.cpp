#include "app/flow/board/StateSetup.h"

#include "app/flow/board/StateDialogInterlude.h"
#include "app/flow/start/StateTitle.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "board/pegs/PopulatePegs.h"
#include "engine/objects/Engine.h"
#include "heroes/HeroState.h"
#include "run/map/MapState.h"
#include "run/map/NodeDefinition.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/DuskbannerStorage.h"
#include "services/analytics/DuskbannerTracker.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

const LootTableDefinition* lootTableOf(const NodeDefinition* node) {
  if (!node) return nullptr;
  const auto* other = RuleMan::replacementFor(*node, &NodeDefinitionOverrides::newLootTableDef);
  return other ? *other : node->lootTableDefinition;
}

void reportRichPresence() {
  static constexpr RichPresenceType acts[] = {RichPresenceType::richtext_Act1,
                                              RichPresenceType::richtext_Act2,
                                              RichPresenceType::richtext_Act3};
  static constexpr RichPresenceType bosses[] = {RichPresenceType::richtext_Boss1,
                                                RichPresenceType::richtext_Boss2,
                                                RichPresenceType::richtext_Boss3};
  const Profile& profile = *Profile::singleton();
  const int world = profile.currentWorldIndexModEndless();
  if (world < 0 || world > 2) return;
  ConsoleHelper::OnRichPresenceChange(profile.isInBossRoom() ? bosses[world] : acts[world]);
}

}  // namespace

void StateSetup::onEnter(const EventArgs& args) {
  if (const auto* info = args.find<GameSetupInfo>()) _setupInfo = *info;
  _failedToLoad = false;
  engine::SceneObject* board = engine::current().findRoot("Game");
  Game* game = board ? board->get<Game>() : nullptr;
  if (!game) {
    _failedToLoad = true;
    return;
  }
  game->initialize(ObjectMan::getHeroState()->getType(), lootTableOf(_setupInfo.nodeDefinition),
                   _setupInfo.isLoadingSavedGame);
}

void StateSetup::start() {
  if (_failedToLoad) return;
  const Profile& profile = *Profile::singleton();
  fire(E_GameEvent::EGE_PegRegistrationRequested);
  if (_setupInfo.isLoadingSavedGame) {
    _failedToLoad = !DuskbannerStorage::loadActiveBoard(profile.getProfileSlot());
    if (_failedToLoad) return;
    DuskbannerStorage::testSaveGame();
  } else {
    if (_setupInfo.isSavedBoardGone) DuskbannerStorage::loadHeroOfBoard(profile.getProfileSlot());
    populate();
    DuskbannerTracker::postRoomVisit();
  }
  reportRichPresence();
  stateMachine().goToState<StateDialogInterlude>(_setupInfo);
}

void StateSetup::populate() {
  Profile& profile = *Profile::singleton();
  profile.beginBoard();
  fire(E_GameEvent::EGE_PopulatePegsRequested,
       PopulatePegsRequestedData{.nodeDefinition = _setupInfo.nodeDefinition,
                                 .spawnAllotment = _setupInfo.spawnAllotment,
                                 .statefulRandom = profile.getRoomDerivedRandom(),
                                 .depth = profile.getCurrentDepth(),
                                 .world = profile.currentWorldIndexModEndless(),
                                 .worldEndlessRaw = profile.currentWorldIndex(),
                                 .isTreasureRoom = _setupInfo.isTreasureRoom,
                                 .shouldForceFTUEMonsterSpawn =
                                     !profile.hasCompletedFTUELevel() && profile.isPlainRun()});
}

void StateSetup::update() {
  if (_failedToLoad) giveUp(E_GameEvent::EGE_FailedToLoadBoard);
}

}  // namespace N_game
