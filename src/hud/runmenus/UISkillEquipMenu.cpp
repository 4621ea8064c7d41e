#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/Pointers.h"
#include "engine/ui/WidgetSelection.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/items/LootEvents.h"
#include "hud/runmenus/LootOffer.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "services/analytics/DuskbannerTracker.h"

namespace N_game {
namespace {

constexpr int slots = HeroState::ABILITY_COUNT;

// Offers a skill, which takes the place of one of the hero's two. The first "take" shows which one
// has to go, the second does it.
class UISkillEquipMenu final : public LootOffer {
 public:
  static void describe(engine::Describe<UISkillEquipMenu>& type) {
    using Self = UISkillEquipMenu;
    type.base<LootOffer>()
        .required("newSkillInfo", &Self::_newSkillInfo)
        .required("slotInfos", &Self::_slotInfos)
        .required("question", &Self::_question)
        .required("takeButton", &Self::_takeButton)
        .method("confirmPressed", &Self::confirmPressed)
        .method("pressSlot", &Self::pressSlot)
        .method("moveToSlot", &Self::moveToSlot)
        .method("leaveNewSkill", &Self::leaveNewSkill)
        .method("goBack", &Self::goBack)
        .check<&Self::check>();
  }

 protected:
  void onEnabled() override;
  void onFrame(float time) override;
  void showTexts() override;
  bool isFor(const LootRecievedData& loot) const override { return loot.ability != nullptr; }
  bool hasOffer() const override { return _newSkill != nullptr; }
  void initialize(const LootRecievedData& loot) override;

 private:
  void check(const engine::Value& where) const {
    if (_slotInfos.size() != slots) where.fail("each of the hero's two skills has a card");
  }

  void tryOpenMenu();
  void onAbilityButtonsSwapped() { showSlots(); }
  void showSlots();
  void markCards();
  void frameCards() const;
  void ask() const;
  bool isAsking() const { return _chosenSlot && !isEmpty(0) && !isEmpty(1); }

  void confirmPressed();
  void pressSlot(int number);  // 1 or 2
  void moveToSlot(int number);
  void toggleSlotHighlight(int slot);
  void select(engine::SceneObject& choice) const;
  void equipNewSkillToSlot();
  void leaveNewSkill();
  void goBack() {
    if (isAsking()) leaveNewSkill();
  }
  void closeMenu(int choice);

  bool isLocked(int slot) const;
  int preferredSlot() const;
  static AbilityInstance* held(int slot) { return ObjectMan::getHeroState()->getAbility(slot); }
  static bool isEmpty(int slot);

  // Authored
  engine::Ref<UILootDropDetailsInfo> _newSkillInfo;
  std::vector<engine::Ref<UILootDropDetailsInfo>> _slotInfos;
  engine::Ref<engine::TextRenderer> _question;   // which one has to go, and that it will be asked
  engine::Ref<engine::SceneObject> _takeButton;  // is away while that is asked

  // Running
  std::shared_ptr<AbilityInstance> _newSkill;  // none: there is nothing to choose
  std::array<std::string, slots> _prevSkills;
  std::optional<int> _chosenSlot;
};
const engine::Registered<UISkillEquipMenu> registered{"UISkillEquipMenu"};

void UISkillEquipMenu::onEnabled() {
  using Self = UISkillEquipMenu;
  LootOffer::onEnabled();
  events().join<&Self::tryOpenMenu>(E_UIEvent::LootPopupRequestedSkill, this);
  events().join<&Self::onAbilityButtonsSwapped>(E_GameEvent::EGE_AbilityButtonsSwapped, this);
}

void UISkillEquipMenu::onFrame(float time) {
  LootOffer::onFrame(time);
  if (_newSkill) frameCards();
}

// --- The offer

void UISkillEquipMenu::initialize(const LootRecievedData& loot) {
  _newSkill = loot.ability;
  _chosenSlot.reset();
  for (int slot = 0; slot < slots; ++slot) {
    _prevSkills[slot] = held(slot) ? held(slot)->definition()->name() : "EMPTY";
  }
  Profile::singleton()->setLastAbilityDrop(*_newSkill);
  showTexts();
  if (loot.source != E_LootReceivedSources::LootChest) tryOpenMenu();
}

void UISkillEquipMenu::tryOpenMenu() {
  if (_newSkill) openMenu();
}

void UISkillEquipMenu::showTexts() {
  if (!_newSkill) return;
  showDropGold(_newSkill->dropGoldValue());
  const AbilityInstance* same = nullptr;
  for (int slot = 0; slot < slots; ++slot) {
    if (held(slot) && held(slot)->definition() == _newSkill->definition()) same = held(slot);
  }
  _newSkillInfo->initializeAbility(*_newSkill, true, same);
  showSlots();
}

void UISkillEquipMenu::showSlots() {
  if (!_newSkill) return;
  for (int slot = 0; slot < slots; ++slot) {
    if (held(slot)) _slotInfos[slot]->initializeAbility(*held(slot), false);
  }
  markCards();
}

void UISkillEquipMenu::markCards() {
  const bool willAsk = !isEmpty(0) && !isEmpty(1);
  _question->object().setActive(willAsk);
  if (willAsk) ask();
  _takeButton->setActive(!isAsking());
  showDropLabel(isAsking());
  frameCards();
}

// The frame goes along with keys and controllers, so that one thing at a time looks chosen.
void UISkillEquipMenu::frameCards() const {
  const UILootDropDetailsInfo* framed =
      _chosenSlot ? _slotInfos[*_chosenSlot].get() : _newSkillInfo.get();
  const auto* selection = object().get<engine::WidgetSelection>();
  const bool isPointing = engine::current().part<engine::Pointers>().isShown();
  if (const engine::Widget* at = selection && !isPointing ? selection->selected() : nullptr) {
    const auto* card = at->object().get<UILootDropDetailsInfo>();
    if (card || isAsking()) framed = card;
  }
  const auto play = [](const UILootDropDetailsInfo& card, const char* state) {
    if (auto* animator = card.object().get<engine::Animator>()) animator->play(state);
  };
  play(*_newSkillInfo, framed == _newSkillInfo.get() ? "selected" : "unselected");
  for (int slot = 0; slot < slots; ++slot) {
    const UILootDropDetailsInfo& card = *_slotInfos[slot];
    play(card, isLocked(slot) ? "locked" : framed == &card ? "selected" : "unselected");
  }
}

// Says before the choice which skill will go, so that nobody fears for the other one; or which one
// must stay.
void UISkillEquipMenu::ask() const {
  std::string question = sceneText(isAsking() ? "s_gameui_find_trade" : "s_gameui_find_choice");
  for (int slot = 0; slot < slots; ++slot) {
    if (!isLocked(slot)) continue;
    question = StringProcessor::fill(sceneText("s_gameui_find_stays"),
                                     held(slot)->definition()->playerFacingName());
  }
  _question->setText(question);
}

// --- Which slot

bool UISkillEquipMenu::isEmpty(int slot) {
  return held(slot) && held(slot)->definition()->isEmptySlot();
}

// A rule may name a skill that stays. Where both slots hold it, one of them may go.
bool UISkillEquipMenu::isLocked(int slot) const {
  const auto* kept = RuleMan::last(&RuleDefinition::skillThatMustBeKept);
  if (!kept || _newSkill->definition() == *kept) return false;
  const auto holdsIt = [&](int one) { return held(one) && held(one)->definition() == *kept; };
  return holdsIt(slot) && !holdsIt(1 - slot);
}

int UISkillEquipMenu::preferredSlot() const {
  if (isLocked(0)) return 1;
  if (isLocked(1)) return 0;
  return isEmpty(1) && !isEmpty(0) ? 1 : 0;
}

void UISkillEquipMenu::confirmPressed() {
  if (!isWaiting() || isAimingAtScreen()) return;
  if (_chosenSlot) return equipNewSkillToSlot();
  toggleSlotHighlight(preferredSlot());
  calmToAnswer().await();
}

void UISkillEquipMenu::pressSlot(int number) {
  const int slot = number - 1;
  if (!isWaiting() || isLocked(slot)) return;
  const bool isAnswer = isAsking() && engine::current().part<engine::Pointers>().isShown();
  if (_chosenSlot != slot && !isAnswer) return toggleSlotHighlight(slot);
  if (isAnswer) calmToAnswer().skip();  // a click on a card can't be a hasty second press
  _chosenSlot = slot;
  equipNewSkillToSlot();
}

// Moving the selection to a slot chooses it.
void UISkillEquipMenu::moveToSlot(int number) {
  const int slot = number - 1;
  if (!isWaiting() || !_chosenSlot || _chosenSlot == slot || isLocked(slot)) return;
  toggleSlotHighlight(slot);
}

// For those who go on by keys or a controller.
void UISkillEquipMenu::select(engine::SceneObject& choice) const {
  auto* selection = object().get<engine::WidgetSelection>();
  if (!selection || engine::current().part<engine::Pointers>().isShown()) return;
  selection->select(choice.get<engine::Widget>());
}

void UISkillEquipMenu::toggleSlotHighlight(int slot) {
  _chosenSlot = slot;
  calmToAnswer().skip();
  markCards();
  select(_slotInfos[slot]->object());
  UIEventDispatcher::fireEvent(E_UIEvent::LootPopupSkillSlotChoiceToggle);
}

// --- The choice

// An empty slot takes the skill, whichever button was meant: then the buttons change places, and
// the skill that was there lives on under the other one.
void UISkillEquipMenu::equipNewSkillToSlot() {
  if (!calmToAnswer().isHere()) return;
  const int slot = *_chosenSlot;
  Profile::singleton()->clearItemSoldStreak();
  if (!isEmpty(slot) && isEmpty(1 - slot)) {
    Profile::singleton()->swapAbilityButtons();
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilityButtonsSwapped);
  }
  ObjectMan::getHeroState()->setAbility(slot, _newSkill);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilitySlotted,
                                 AbilitySlottedData{_newSkill.get(), slot});
  UIEventDispatcher::fireEvent(E_UIEvent::LootPopupSkillSlotChosen);
  playEquipSound();
  showSlots();
  closeMenu(slot);
}

void UISkillEquipMenu::leaveNewSkill() {
  if (!isWaiting()) return;
  if (isAsking()) {
    _chosenSlot.reset();
    calmToAnswer().await();  // "Sell" stands where "Back" was
    markCards();
    return select(*_takeButton);
  }
  if (!calmToAnswer().isHere()) return;
  grantDropGold();
  closeMenu(slots);
}

void UISkillEquipMenu::closeMenu(int choice) {
  DuskbannerTracker::post({E_TrackerEvent::SkillDrop,
                           {choice},
                           {_prevSkills[0], _prevSkills[1], _newSkill->definition()->name()}});
  _newSkill = nullptr;
  menu().closeMenu();
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChestLooted);
}

}  // namespace
}  // namespace N_game
