#include "heroes/items/LootChest.h"

#include "app/events/E_GameEvent.h"
#include "app/flow/ApplicationStateMachine.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroEvents.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<LootChest> registered{"LootChest"};

}  // namespace

void LootChest::describe(engine::Describe<LootChest>& type) {
  type.base<engine::Component>()
      .required("picture", &LootChest::_picture)
      .required("message", &LootChest::_message)
      .field("openSound", &LootChest::_openSound)
      .field("gold", &LootChest::_gold)
      .field("dailyPuzzleRewardAmount", &LootChest::_dailyPuzzleRewardAmount);
}

void LootChest::onCreated() {
  _message->panel().exitCompletedListeners().add(engine::Delegate<>::to<&LootChest::finish>(this));
}

void LootChest::onEnabled() {
  using Self = LootChest;
  _events.join<&Self::onHeroReachedFinalePlatform>(E_GameEvent::EGE_HeroReachedFinalePlatform,
                                                   this);
  _events.join<&Self::present>(E_GameEvent::EGE_LootChestPresentationRequested, this);
}

void LootChest::onHeroReachedFinalePlatform(const HeroReachedFinalePlatformData& landing) {
  if (landing.lootChest == this) _shouldPresent = true;
}

void LootChest::present() {
  if (!_shouldPresent) return;
  _shouldPresent = false;
  _picture->setFrame(1);
  AudioMan::singleton()->playSFXClip(_openSound);
  Profile& profile = *Profile::singleton();
  profile.modifyLoot(_gold);
  if (profile.activeRunType() == E_RunType::DailyPuzzle &&
      profile.mapState()->isCurrentRoomOfBossVariety(profile.currentWorldIndex())) {
    profile.setDailyCompleted(_dailyPuzzleRewardAmount);
  }
  _message->openMenu();
}

void LootChest::finish() {
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChestLooted);
}

}  // namespace N_game
