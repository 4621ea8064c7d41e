#include "app/events/GameEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/flow/run/RunReviewStartedData.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/sound/SoundClip.h"
#include "engine/ui/Pointers.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "heroes/items/LootEvents.h"
#include "hud/runmenus/LootOffer.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"
#include "physics/world/SimulationTime.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "services/analytics/DuskbannerTracker.h"
#include "services/platform/ConsoleHelper.h"

namespace N_game {
namespace {

constexpr const char* trinketPause = "TrinketEquipPause";

// Gives the hero a trinket. A rule may limit them: then it can be left for gold, and who has enough
// gives another one for it. Trinkets that come doubled are put on at once, or offered again.
class UITrinketEquipMenu final : public LootOffer {
 public:
  static void describe(engine::Describe<UITrinketEquipMenu>& type) {
    using Self = UITrinketEquipMenu;
    type.base<LootOffer>()
        .required("trinketInfo", &Self::_trinketInfo)
        .required("takeButton", &Self::_takeButton)
        .required("dropButton", &Self::_dropButton)
        .required("replacementListAnimator", &Self::_replacementListAnimator)
        .required("replacementDetailsInfos", &Self::_replacementDetailsInfos)
        .field("chestPopupDelayTime", &Self::_chestPopupDelayTime)
        .field("dropSound", &Self::_dropSound)
        .field("heroTrinketDoubleBuff", &Self::_heroTrinketDoubleBuff)
        .method("confirm", &Self::confirm)
        .method("dropTrinket", &Self::dropTrinket)
        .method("goBack", &Self::goBack)
        .method("replaceTrinket", &Self::replaceTrinket)
        .check<&Self::check>();
  }

 protected:
  void onEnabled() override;
  void onDisabled() override;
  void showTexts() override;
  void onFrame(float time) override;
  bool isFor(const LootRecievedData& loot) const override {
    return loot.item && loot.item->definition()->type == ItemDefinition::E_Type::Trinket;
  }
  bool hasOffer() const override { return _item != nullptr; }
  void initialize(const LootRecievedData& loot) override;
  void onShown() override { setIsChoosingReplacement(false); }
  void onClosed() override;

 private:
  void check(const engine::Value& where) const {
    if (_replacementDetailsInfos.empty()) where.fail("needs a card for what can be given away");
  }

  void onTrinketChallengePresentationStarted();
  void tryDisplay();
  void displayTrinketUI();
  void showReplacements();
  void setIsChoosingReplacement(bool isChoosing);

  void confirm();
  void dropTrinket();
  void goBack() {
    if (_isChoosingReplacement) dropTrinket();
  }
  void replaceTrinket(int number);  // from 1
  void finish(bool isEquipping, const std::string& replaced);

  void onRunReviewStarted(const RunReviewStartedData& review) {
    _isAfterDeath = review.runReviewType == RunReviewType::Death;
  }

  // What a lost run gives is for the next one, and nobody gets out of a woe.
  bool isLimited() const {
    return !_isAfterDeath && !(_item && _item->definition()->isWoeTrinket) &&
           RuleMan::any(&RuleDefinition::enableTrinketLimit);
  }
  int countCopies() const;  // beside the one
  int replacementCount() const { return static_cast<int>(_replacementDetailsInfos.size()); }

  // Authored
  engine::Ref<UILootDropDetailsInfo> _trinketInfo;
  engine::Ref<engine::SceneObject> _takeButton;
  engine::Ref<engine::SceneObject> _dropButton;            // "Back" while a replacement is chosen
  engine::Ref<engine::Animator> _replacementListAnimator;  // plays "Enter" and "Exit"
  std::vector<engine::Ref<UILootDropDetailsInfo>> _replacementDetailsInfos;
  float _chestPopupDelayTime = 0;  // seconds, for the chest to open
  const engine::SoundClip* _dropSound = nullptr;
  const BuffDefinition* _heroTrinketDoubleBuff = nullptr;  // whoever has it gets each twice

  // Running
  HeroState::Item _item;  // none: there is nothing to choose
  std::optional<float> _untilShown;
  bool _isWaitingForPresentation = false;
  bool _hasPresentationStarted = false;  // of a trinket that wasn't offered yet
  bool _isAfterDeath = false;
  bool _isChoosingReplacement = false;
  int _trinketDuplicateCount = 0;  // still to be offered
};
const engine::Registered<UITrinketEquipMenu> registered{"UITrinketEquipMenu"};

void UITrinketEquipMenu::onEnabled() {
  using Self = UITrinketEquipMenu;
  LootOffer::onEnabled();
  events().join<&Self::onTrinketChallengePresentationStarted>(
      E_GameEvent::EGE_TrinketChallengePresentationStarted, this);
  events().join<&Self::onRunReviewStarted>(E_UIEvent::RunReviewStartRequested, this);
}

void UITrinketEquipMenu::onDisabled() {
  LootOffer::onDisabled();
  SimulationTime::removeTimeScaleModifier(trinketPause);
}

// --- The offer

void UITrinketEquipMenu::initialize(const LootRecievedData& loot) {
  _item = loot.item;
  _trinketDuplicateCount = isLimited() ? countCopies() : 0;
  switch (loot.source) {
    case E_LootReceivedSources::LootChest:
      _untilShown = _chestPopupDelayTime;
      return;
    case E_LootReceivedSources::DialogueReward:
      return displayTrinketUI();
    default:
      _isWaitingForPresentation = true;
      tryDisplay();
  }
}

int UITrinketEquipMenu::countCopies() const {
  int copies = 0;
  if (_heroTrinketDoubleBuff &&
      BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), _heroTrinketDoubleBuff, "")) {
    ++copies;
  }
  RuleMan::forEachActiveRule(
      [&](const RuleDefinition& rule) { copies += rule.grantDoubleTrinkets; });
  return copies;
}

// The presentation ends with the choice: it must not be made before. It may also begin while the
// menu still closes over the last trinket.
void UITrinketEquipMenu::onTrinketChallengePresentationStarted() {
  _hasPresentationStarted = true;
  tryDisplay();
}

void UITrinketEquipMenu::tryDisplay() {
  if (!_isWaitingForPresentation || !_hasPresentationStarted) return;
  _isWaitingForPresentation = _hasPresentationStarted = false;
  displayTrinketUI();
}

void UITrinketEquipMenu::onFrame(float time) {
  LootOffer::onFrame(time);
  if (!_untilShown || (*_untilShown -= time) > 0) return;
  _untilShown.reset();
  displayTrinketUI();
}

void UITrinketEquipMenu::displayTrinketUI() {
  showTexts();
  const HeroBase* hero = ObjectMan::getHeroBase();
  if (hero && hero->isActive()) SimulationTime::addTimeScaleModifier(trinketPause, 0);
  openMenu();
}

void UITrinketEquipMenu::showTexts() {
  if (!_item) return;
  showDropGold(_item->dropGoldValue());
  _trinketInfo->initializeItem(_item, true);
  showReplacements();
}

void UITrinketEquipMenu::showReplacements() {
  const HeroState* hero = ObjectMan::getHeroState();
  if (!hero) return;  // the run is lost
  const auto& held = hero->getTrinkets();
  for (std::size_t i = 0; i < _replacementDetailsInfos.size() && i < held.size(); ++i) {
    _replacementDetailsInfos[i]->initializeItem(held[i], false);
  }
}

void UITrinketEquipMenu::setIsChoosingReplacement(bool isChoosing) {
  _isChoosingReplacement = isChoosing;
  calmToAnswer().await();
  _replacementListAnimator->play(isChoosing ? "Enter" : "Exit");
  for (const auto& card : _replacementDetailsInfos) card->object().setActive(isChoosing);
  _takeButton->setActive(!isChoosing);
  _dropButton->setActive(isLimited());
  showDropLabel(isChoosing);
  menu().choose(isChoosing ? _replacementDetailsInfos.front()->object() : *_takeButton);
}

// --- The choice

void UITrinketEquipMenu::confirm() {
  if (!isWaiting() || isAimingAtScreen() || _isChoosingReplacement) return;
  HeroState* hero = ObjectMan::getHeroState();
  if (isLimited()) {
    const bool isFull = static_cast<int>(hero->getTrinkets().size()) >= replacementCount();
    if (isFull) return setIsChoosingReplacement(true);
  } else if (hero && !_item->definition()->isWoeTrinket) {
    for (int copies = countCopies(); copies > 0; --copies) {
      hero->setItem(std::make_shared<ItemInstance>(*_item), false, -1);
    }
  }
  if (hero) hero->setItem(_item, false, -1);  // after a lost run, the next one has it
  finish(true, "Nothing Replaced");
}

void UITrinketEquipMenu::replaceTrinket(int number) {
  if (!isWaiting() || !_isChoosingReplacement) return;
  // A double press must not give a trinket away. Only the first card is where such a press would
  // land, and only for those who don't point.
  const bool isMeant = number > 1 || engine::current().part<engine::Pointers>().isShown();
  if (!isMeant && !calmToAnswer().isHere()) return;
  HeroState& hero = *ObjectMan::getHeroState();
  const int index = number - 1;
  const ItemDefinition* old = hero.getTrinkets()[index]->definition();
  hero.removeTrinketAt(index);
  hero.setItem(_item, false, index);
  finish(true, old->name());
}

void UITrinketEquipMenu::dropTrinket() {
  if (!isWaiting() || !isLimited()) return;
  if (_isChoosingReplacement) return setIsChoosingReplacement(false);
  if (!calmToAnswer().isHere()) return;
  grantDropGold();
  finish(false, "Nothing Replaced");
}

void UITrinketEquipMenu::finish(bool isEquipping, const std::string& replaced) {
  DuskbannerTracker::post({E_TrackerEvent::TrinketDrop,
                           {isEquipping ? 0 : 1},
                           {_item->definition()->name(), replaced}});
  if (isEquipping) {
    playEquipSound();
    ConsoleHelper::OnHeroStatisticIncrementInteger(HeroStatisticType::Trinkets, 1);
  } else {
    AudioMan::singleton()->playSFXClip(_dropSound);
  }
  menu().closeMenu();
  if (_trinketDuplicateCount > 0) return;
  _item = nullptr;
  SimulationTime::removeTimeScaleModifier(trinketPause);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_TrinketItemAccepted);
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChestLooted, isEquipping);
}

// Offers the copies of the trinket, each as a trinket of its own.
void UITrinketEquipMenu::onClosed() {
  const bool hasCopy = _item && _trinketDuplicateCount > 0;  // of this offer, not of the next
  LootOffer::onClosed();
  if (!hasCopy) return;
  --_trinketDuplicateCount;
  _item = std::make_shared<ItemInstance>(*_item);
  displayTrinketUI();
}

}  // namespace
}  // namespace N_game
