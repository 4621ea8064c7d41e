#include "app/events/GameEventDispatcher.h"
#include "app/events/OpenMenus.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/input/PageDrag.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/ui/HeldStick.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/HeroAbilityInstance.h"
#include "hud/cards/SilentCopy.h"
#include "hud/frame/PageScroll.h"
#include "hud/frame/UIAnimatedPanel.h"
#include "hud/runmenus/LootOffer.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"
#include "menus/runsetup/RunSetupEvents.h"
#include "physics/world/SimulationTime.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"
#include "run/profile/RunParameters.h"

namespace N_game {
namespace {

constexpr const char* characterScreenPause = "CharacterScreenPause";

// Shows what the hero has on: armor, weapon, skills, and a page of trinkets with the woes on top.
// Before a run it shows what the run would begin with.
class UICharacterPauseScreen final : public engine::Component {
 public:
  static void describe(engine::Describe<UICharacterPauseScreen>&);

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override;
  void onFrame(float time) override;

 private:
  void onTitle() { _isOnTitle = _isPregame = true; }
  void onBoard() { _isOnTitle = false; }
  void onCharacterMenuRequested();
  void onLeftWallEnter() { _isPregame = false; }
  void onRestart() { _isPregame = true; }
  void onRunDetailsUpdated(const RunDetailsUpdatedData& data);

  bool isKeptFromNewcomer() const {  // as its button is, until the first board is learnt
    return _isPregame && !Profile::singleton()->hasCompletedFirstRunTutorial();
  }

  bool isBlocked() const {
    return _isOnTitle || OpenMenus::isAny(Menu::Map) || OpenMenus::isTalkInTheWay();
  }

  void initializeGearScreen();
  void toggle();
  void pushControls();
  void closePauseScreen();
  void unpauseSimTime();
  void swapAbilityButtons();
  void startArrowScroll(bool isUp) { _heldArrow = isUp; }
  void endArrowScroll() { _heldArrow.reset(); }
  void scrollPage(bool isUp);
  void settle(float time);

  void initializeUI();
  void showLoadout();
  void showHero(const HeroState& hero);
  void showSkills(AbilityInstance* first, AbilityInstance* second);
  void showTrinkets(const std::vector<HeroState::Item>& trinkets);
  void clearTrinkets();
  void moveTo(float y);
  void showWhatIsInSight() const;

  // Authored
  engine::Ref<UIAnimatedPanel> _panel;
  engine::Ref<engine::SceneObject> _shade;  // behind it
  engine::Ref<UILootDropDetailsInfo> _armorItemInfo;
  engine::Ref<UILootDropDetailsInfo> _weaponItemInfo;
  engine::Ref<UILootDropDetailsInfo> _slot1SkillInfo;
  engine::Ref<UILootDropDetailsInfo> _slot2SkillInfo;
  const engine::Template* _trinketEntryPrefab = nullptr;
  const engine::Template* _woesTrinketEntryPrefab = nullptr;
  engine::Ref<engine::SceneObject> _trinketMainPage;
  engine::Vec2 _firstTrinketPos{0};
  float _trinketEntryOffset = -18;  // from one to the next
  int _trinketsInSight = 4;
  PageScroll _scroll;
  engine::Ref<engine::SceneObject> _emptyPage;  // says that there are none
  engine::Ref<engine::SceneObject> _trinketPageUpArrow;
  engine::Ref<engine::SceneObject> _trinketPageDownArrow;

  // Running
  std::vector<engine::Ref<UILootDropDetailsInfo>> _trinketInfos;
  std::shared_ptr<AbilityInstance> _loadoutSkills[HeroState::ABILITY_COUNT];
  StartingHeroLoadout _preGameLoadout;
  float _startingY = 0;  // of the page, at its top
  float _scrollYLimit = 0;
  std::optional<bool> _heldArrow;  // true: the upper one
  engine::HeldStick _arrowSteps;
  bool _isGoingDown = true;  // as the page was moved last
  bool _wasDragging = false;
  bool _menuOpen = false;
  bool _menuOpenComplete = false;  // and it has the player's hands
  bool _isOnTitle = false;
  bool _isPregame = false;
  OpenMenus::Entry _entry;
  Subscriptions _events;
};
const engine::Registered<UICharacterPauseScreen> registered{"UICharacterPauseScreen"};

void UICharacterPauseScreen::describe(engine::Describe<UICharacterPauseScreen>& type) {
  using Self = UICharacterPauseScreen;
  type.base<engine::Component>()
      .required("panel", &Self::_panel)
      .required("armorItemInfo", &Self::_armorItemInfo)
      .required("weaponItemInfo", &Self::_weaponItemInfo)
      .required("slot1SkillInfo", &Self::_slot1SkillInfo)
      .required("slot2SkillInfo", &Self::_slot2SkillInfo)
      .required("trinketEntryPrefab", &Self::_trinketEntryPrefab)
      .required("woesTrinketEntryPrefab", &Self::_woesTrinketEntryPrefab)
      .required("trinketMainPage", &Self::_trinketMainPage)
      .field("firstTrinketPos", &Self::_firstTrinketPos)
      .field("trinketEntryOffset", &Self::_trinketEntryOffset)
      .field("trinketsInSight", &Self::_trinketsInSight)
      .required("scroll", &Self::_scroll)
      .field("emptyPage", &Self::_emptyPage)
      .required("trinketPageUpArrow", &Self::_trinketPageUpArrow)
      .required("trinketPageDownArrow", &Self::_trinketPageDownArrow)
      .required("shade", &Self::_shade)
      .method("initializeGearScreen", &Self::initializeGearScreen)
      .method("toggle", &Self::toggle)
      .method("closePauseScreen", &Self::closePauseScreen)
      .method("swapAbilityButtons", &Self::swapAbilityButtons)
      .method("startArrowScroll", &Self::startArrowScroll)
      .method("endArrowScroll", &Self::endArrowScroll);
}

void UICharacterPauseScreen::toggle() {
  if (_menuOpen) return closePauseScreen();
  if (!LootOffer::isMoving()) initializeGearScreen();
}

void UICharacterPauseScreen::onCreated() {
  _startingY = _trinketMainPage->position().y;
  _panel->enterCompletedListeners().add(
      engine::Delegate<>::to<&UICharacterPauseScreen::pushControls>(this));
  _panel->exitCompletedListeners().add(
      engine::Delegate<>::to<&UICharacterPauseScreen::unpauseSimTime>(this));
}

void UICharacterPauseScreen::onEnabled() {
  using Self = UICharacterPauseScreen;
  using Game = E_GameEvent;
  using UI = E_UIEvent;
  _events.join<&Self::onTitle>(UI::TitleScreenEnter, this);
  _events.join<&Self::onBoard>(UI::RightWallEnterRequested, this);
  _events.join<&Self::onCharacterMenuRequested>(UI::CharacterSelectMenuEnterRequested, this);
  _events.join<&Self::onLeftWallEnter>(UI::LeftWallEnterRequested, this);
  _events.join<&Self::onRestart>(Game::EGE_DemoRestart, this);
  _events.join<&Self::onRunDetailsUpdated>(Game::EGE_RunDetailsUpdated, this);
  _events.join<&Self::initializeUI>(Game::EGE_StringTablesLoaded, this);
  _events.join<&Self::initializeUI>(Game::EGE_DEBUG_EquipmentUpdated, this);
}

void UICharacterPauseScreen::onDisabled() {
  _events.leave();
  PageDrag::isOnTrinketScreen = false;
}

void UICharacterPauseScreen::onCharacterMenuRequested() {
  _isOnTitle = false;
  _isPregame = true;
  clearTrinkets();
}

void UICharacterPauseScreen::onRunDetailsUpdated(const RunDetailsUpdatedData& data) {
  _preGameLoadout = data.details->startingHeroLoadout();
}

// --- Open and closed

void UICharacterPauseScreen::initializeGearScreen() {
  if (_menuOpen || isBlocked() || isKeptFromNewcomer()) return;
  if (!_isPregame && !ObjectMan::getHeroState()) return;  // the run has ended
  _menuOpen = true;
  if (!_isPregame) SimulationTime::addTimeScaleModifier(characterScreenPause, 0);
  initializeUI();
  moveTo(_startingY);
  _shade->setActive(true);
  _panel->enter();
  _entry.open(Menu::Gear);
  UIEventDispatcher::fireEvent(E_UIEvent::EquipmentMenuOpened);
}

void UICharacterPauseScreen::pushControls() {
  Control::pushActionSet("EquipmentMenu");
  _menuOpenComplete = true;
}

void UICharacterPauseScreen::closePauseScreen() {
  if (!std::exchange(_menuOpenComplete, false)) return;
  _shade->setActive(false);
  _panel->exit();
  UIEventDispatcher::fireEvent(E_UIEvent::EquipmentMenuCloseRequested);
}

void UICharacterPauseScreen::unpauseSimTime() {
  if (!std::exchange(_menuOpen, false)) return;
  SimulationTime::removeTimeScaleModifier(characterScreenPause);
  Control::removeActionSet("EquipmentMenu");
  _entry.close();
  UIEventDispatcher::fireEvent(E_UIEvent::EquipmentMenuClosed);
}

// --- What it shows

void UICharacterPauseScreen::initializeUI() {
  if (_isPregame) return showLoadout();
  if (const HeroState* hero = ObjectMan::getHeroState()) showHero(*hero);
}

void UICharacterPauseScreen::showLoadout() {
  const auto item = [](const ItemDefinition* definition) {
    return definition ? std::make_shared<ItemInstance>(definition, Owned::BonusProperties(), 0)
                      : nullptr;
  };
  _armorItemInfo->initializeItem(item(_preGameLoadout.armor), false);
  _weaponItemInfo->initializeItem(item(_preGameLoadout.weapon), false);
  const Ability* skills[] = {_preGameLoadout.ability1, _preGameLoadout.ability2};
  const bool areSwapped = Profile::singleton()->abilityButtonsSwapped();
  for (int i = 0; i < HeroState::ABILITY_COUNT; ++i) {
    const Ability* skill = skills[areSwapped ? 1 - i : i];
    _loadoutSkills[i] =
        skill ? std::make_shared<HeroAbilityInstance>(skill, Owned::BonusProperties(), 0, i)
              : nullptr;
  }
  showSkills(_loadoutSkills[0].get(), _loadoutSkills[1].get());
  std::vector<HeroState::Item> trinkets;
  if (_preGameLoadout.trinket) trinkets.push_back(item(_preGameLoadout.trinket));
  showTrinkets(trinkets);
}

void UICharacterPauseScreen::showHero(const HeroState& hero) {
  _armorItemInfo->initializeItem(hero.getItem(ItemDefinition::E_Type::Armor), false);
  _weaponItemInfo->initializeItem(hero.getItem(ItemDefinition::E_Type::Weapon), false);
  showSkills(hero.getAbility(0), hero.getAbility(1));
  std::vector<HeroState::Item> trinkets = hero.getWoeTrinkets();
  trinkets.insert(trinkets.end(), hero.getTrinkets().begin(), hero.getTrinkets().end());
  showTrinkets(trinkets);
}

void UICharacterPauseScreen::showSkills(AbilityInstance* first, AbilityInstance* second) {
  if (first) _slot1SkillInfo->initializeAbility(*first, false);
  if (second) _slot2SkillInfo->initializeAbility(*second, false);
}

void UICharacterPauseScreen::showTrinkets(const std::vector<HeroState::Item>& trinkets) {
  clearTrinkets();
  if (_emptyPage) _emptyPage->setActive(trinkets.empty());
  engine::Vec3 place(_firstTrinketPos, 0);
  for (const HeroState::Item& trinket : trinkets) {
    const bool isWoe = trinket->definition()->isWoeTrinket;
    engine::SceneObject& entry = engine::current().instantiate(
        isWoe ? *_woesTrinketEntryPrefab : *_trinketEntryPrefab, &*_trinketMainPage);
    entry.setPosition(place);
    showOnPanel(entry);
    place.y += _trinketEntryOffset;
    auto* card = entry.get<UILootDropDetailsInfo>();
    card->initializeItem(trinket, false);
    _trinketInfos.emplace_back(card);
  }
  const int hidden = std::max(0, static_cast<int>(trinkets.size()) - _trinketsInSight);
  _scrollYLimit = _startingY - _trinketEntryOffset * static_cast<float>(hidden);
  moveTo(_trinketMainPage->position().y);
}

void UICharacterPauseScreen::clearTrinkets() {
  for (const auto& card : _trinketInfos) {
    if (card) card->object().destroyNow();
  }
  _trinketInfos.clear();
}

// --- What it does

void UICharacterPauseScreen::swapAbilityButtons() {
  if (!_menuOpenComplete) return;
  Profile::singleton()->swapAbilityButtons();
  initializeUI();
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_AbilityButtonsSwapped);
}

void UICharacterPauseScreen::scrollPage(bool isUp) {
  moveTo(_trinketMainPage->position().y + (isUp ? _trinketEntryOffset : -_trinketEntryOffset));
}

void UICharacterPauseScreen::onFrame(float time) {
  PageDrag::isOnTrinketScreen = std::exchange(_wasDragging, _scroll.isDragging());
  if (!_menuOpenComplete) return;
  if (_arrowSteps.step(_heldArrow.has_value(), time)) scrollPage(*_heldArrow);
  const float way = _scroll.read(time);
  PageDrag::isOnTrinketScreen |= _scroll.isDragging();
  if (way != 0) {
    _isGoingDown = way > 0;
    moveTo(_trinketMainPage->position().y + way);
  } else if (!_scroll.isDragging()) {
    settle(time);
  }
}

// A page that is let go between two cards moves on to the next one.
void UICharacterPauseScreen::settle(float time) {
  constexpr float speed = 60, leeway = 0.01f;
  const float y = _trinketMainPage->position().y;
  const float cards = (_startingY - y) / _trinketEntryOffset;
  const float next = _isGoingDown ? std::ceil(cards - leeway) : std::floor(cards + leeway);
  const float way = _startingY - next * _trinketEntryOffset - y;
  if (std::abs(way) > leeway) moveTo(y + std::clamp(way, -speed * time, speed * time));
}

// The page has no edge that would cut a card in two.
void UICharacterPauseScreen::showWhatIsInSight() const {
  const float top = _startingY + _firstTrinketPos.y;
  const float bottom = top + _trinketEntryOffset * static_cast<float>(_trinketsInSight - 1);
  const float leeway = -_trinketEntryOffset / 4;
  for (const auto& card : _trinketInfos) {
    const float y = _trinketMainPage->position().y + card->object().position().y;
    card->object().setActive(y < top + leeway && y > bottom - leeway);
  }
}

void UICharacterPauseScreen::moveTo(float y) {
  const engine::Vec3 place = _trinketMainPage->position();
  y = std::clamp(y, _startingY, _scrollYLimit);
  _trinketMainPage->setPosition({place.x, y, place.z});
  showWhatIsInSight();
  _trinketPageUpArrow->setActive(y > _startingY);
  _trinketPageDownArrow->setActive(y < _scrollYLimit);
  const auto& held = _heldArrow.value_or(true) ? _trinketPageUpArrow : _trinketPageDownArrow;
  if (!held->isActive()) endArrowScroll();  // it has gone from under the pointer
}

}  // namespace
}  // namespace N_game
