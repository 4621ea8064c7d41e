#include "hud/runmenus/LootOffer.h"

#include "app/events/E_GameEvent.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroState.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"

namespace N_game {

void LootOffer::describe(engine::Describe<LootOffer>& type) {
  type.base<engine::Component>()
      .required("menu", &LootOffer::_menu)
      .required("dropButtonText", &LootOffer::_dropButtonText)
      .field("sellStreakRelicDisplay", &LootOffer::_sellStreakRelicDisplay)
      .field("equipSound", &LootOffer::_equipSound);
}

engine::Ref<LootOffer> LootOffer::_shown;

void LootOffer::onCreated() {
  _layer = _menu->object().layer();
  if (_sellStreakRelicDisplay) _sellStreakText = _sellStreakRelicDisplay->text();
  _menu->panel().exitCompletedListeners().add(engine::Delegate<>::to<&LootOffer::onClosed>(this));
}

void LootOffer::onEnabled() {
  using Event = E_UIEvent;
  _events.join<&LootOffer::onLootRecieved>(E_GameEvent::EGE_LootRecieved, this);
  _events.join<&LootOffer::onButtonHighlighted>(Event::GameScreenButtonHightlighted, this);
  _events.join<&LootOffer::onButtonNotHighlighted>(Event::GameScreenButtonNotHightlighted, this);
  _events.join<&LootOffer::showTexts>(E_GameEvent::EGE_StringTablesLoaded, this);
  Control::addActiveDeviceChangedListener(
      engine::Delegate<>::to<&LootOffer::onActiveDeviceChanged>(this));
}

void LootOffer::onDisabled() {
  _events.leave();
  Control::removeActiveDeviceChangedListener(
      engine::Delegate<>::to<&LootOffer::onActiveDeviceChanged>(this));
}

void LootOffer::onLootRecieved(const LootRecievedData& loot) {
  if (!isFor(loot)) return;
  if (!hasOffer()) return initialize(loot);
  _later.push_back(loot);
  // When its turn comes, a chest has opened long ago: the offer needn't wait for that.
  E_LootReceivedSources& source = _later.back().source;
  if (source == E_LootReceivedSources::LootChest) source = E_LootReceivedSources::DialogueReward;
}

// An offer waits until no other menu is open.
void LootOffer::onFrame(float time) {
  makeWay();
  _calm.onFrame(time);
  _calmToAnswer.onFrame(time);
  if (!_wantsToOpen || _shown || OpenMenus::isAny(Menu::Pausing | Menu::Rules)) return;
  _wantsToOpen = false;
  _calm.await();
  _shown = this;
  _menu->openMenu();
  onShown();
}

// While a menu is open over the offer, such as the hero's gear, the offer is hidden.
void LootOffer::makeWay() {
  const bool isAway = OpenMenus::isAny();
  if (std::exchange(_hasMadeWay, isAway) == isAway) return;
  _menu->object().setLayerOfAll(isAway ? "covered" : _layer);
}

void LootOffer::onClosed() {
  if (_shown == this) _shown = nullptr;
  if (_later.empty() || hasOffer()) return;
  const LootRecievedData loot = std::move(_later.front());
  _later.pop_front();
  initialize(loot);
}

// The gold for a find grows with the hero's luck, then with the finds that were left before. The
// first result is rounded, the second cut off.
void LootOffer::showDropGold(int goldValue) {
  _sellStreak = Profile::singleton()->getItemSoldStreakMultiplier();
  _dropGoldValue =
      static_cast<int>(_sellStreak * static_cast<float>(HeroState::multiplyGold(goldValue)));
  showDropLabel(_isDropBack);
}

void LootOffer::showDropLabel(bool isBack) {
  _isDropBack = isBack;
  if (_sellStreakRelicDisplay) {
    _sellStreakRelicDisplay->object().setActive(_sellStreak > 1 && !isBack);
    _sellStreakRelicDisplay->setText(
        StringProcessor::fill(_sellStreakText, StringProcessor::decimal(_sellStreak)));
  }
  const bool hasPad = Control::getLastActiveDevice() == E_Device::Controller;
  if (isBack) {
    const std::string sign = hasPad ? StringProcessor::process("##MenuCancel## ") : "";
    _dropButtonText->setText(sign + sceneText("s_common_back"));
    return;
  }
  const std::string label =
      sceneText(hasPad ? "s_gameui_equip_drop_button_controller" : "s_gameui_equip_drop_button");
  _dropButtonText->setText(StringProcessor::process(label) + " (<c=loot>$" +
                           std::to_string(_dropGoldValue) + "</c>)");
}

void LootOffer::grantDropGold() const {
  Profile::singleton()->modifyLoot(_dropGoldValue);
  Profile::singleton()->incrementItemSoldStreak();
}

void LootOffer::playEquipSound() const { AudioMan::singleton()->playSFXClip(_equipSound); }

}  // namespace N_game
