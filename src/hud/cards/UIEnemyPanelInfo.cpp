#include "hud/cards/UIEnemyPanelInfo.h"

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/OpenMenus.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/input/touch/TouchInputController.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/Standing.h"
#include "engine/animation/Animator.h"
#include "engine/draw/SpriteRenderer.h"
#include "hud/cards/UIEnemyModel.h"
#include "hud/cards/UIEnemyPanelCountColorHelper.h"
#include "hud/frame/CardText.h"
#include "hud/frame/FritzText.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<UIEnemyPanelInfo> registered{"UIEnemyPanelInfo"};

std::string wholeNumber(float value) { return std::to_string(static_cast<int>(value)); }

}  // namespace

void UIEnemyPanelInfo::describe(engine::Describe<UIEnemyPanelInfo>& type) {
  using Self = UIEnemyPanelInfo;
  type.base<engine::Component>()
      .required("index", &Self::_index)
      .required("animator", &Self::_animator)
      .required("levelText", &Self::_levelText)
      .required("countText", &Self::_countText)
      .required("healthText", &Self::_healthText)
      .required("attackText", &Self::_attackText)
      .field("abilityText", &Self::_abilityText)
      .field("hoverText", &Self::_hoverText)
      .required("countColorHelper", &Self::_countColorHelper)
      .required("hoverGO", &Self::_hoverGO)
      .required("UIEnemyModelScript", &Self::_UIEnemyModelScript)
      .field("frameAnimators", &Self::_frameAnimators)
      .method("broadcastHover", &Self::broadcastHover)
      .method("checkAbilityFlag", &Self::checkAbilityFlag)
      .method("setAbilityFlagDisplayed", &Self::setAbilityFlagDisplayed);
}

void UIEnemyPanelInfo::onCreated() {
  using Self = UIEnemyPanelInfo;
  using Event = E_GameEvent;
  _countTextInitial = sceneText("s_gameui_enemycount");
  _healthTextInitial = _healthText->text();
  _attackTextInitial = _attackText->text();
  _hoverGO->setActive(false);
  _events.join<&Self::onPegCreated>(Event::EGE_PegCreated, this);
  _events.join<&Self::onPegDefeated>(Event::EGE_PegDefeated, this);
  _events.join<&Self::onUpdateAttackDisplay>(Event::EGE_UpdateEnemyUIAttackDisplay, this);
  _events.join<&Self::onActorHealthModified>(Event::EGE_ActorHealthModified, this);
  _events.join<&Self::onStringTablesLoaded>(Event::EGE_StringTablesLoaded, this);
  _events.join<&Self::onDestroyActorRequested>(Event::EGE_DestroyActorRequested, this);
  _events.join<&Self::onStringTablesLoaded>(E_UIEvent::RightWallEnterRequested, this);
  _events.join<&Self::checkAbilityFlag>(E_UIEvent::EnemyAbilityLearned, this);
  if (auto* touch = TouchInputController::Singleton()) {
    touch->SubscribeToAllowInputUpdates(
        engine::Delegate<bool>::to<&Self::OnAllowInputChange>(this));
  }
}

void UIEnemyPanelInfo::onDestroyed() {
  if (auto* touch = TouchInputController::Singleton()) {
    touch->UnsubscribeToAllowInputUpdates(
        engine::Delegate<bool>::to<&UIEnemyPanelInfo::OnAllowInputChange>(this));
  }
}

void UIEnemyPanelInfo::onFrame(float) {
  // A menu or a show takes the key away while it is held, and may give it back.
  const bool isHeld = Control::get1DAction("ViewEnemyDetails") != 0;
  if (isHeld != std::exchange(_isKeyHeld, isHeld)) broadcastHover(isHeld);
  if (isAskedFor() && OpenMenus::isAny()) broadcastHover(false);
}

// --- Who it shows

bool UIEnemyPanelInfo::isMine(const std::string& id) const {
  return _index < static_cast<int>(_monsterPegDefinitionIds.size()) &&
         _monsterPegDefinitionIds[_index] == id;
}

void UIEnemyPanelInfo::onPegCreated(const PegCreatedData& creation) {
  PegState* peg = creation.pegState.get();
  if (!peg) return;
  if (peg->definition()->requiresUIEnemyPanel) {
    const std::string& id = peg->getUIDefinitionID();
    std::vector<std::string>& known = _monsterPegDefinitionIds;
    const bool isNew = std::find(known.begin(), known.end(), id) == known.end();
    if (isNew) known.push_back(id);
    const bool isFirst = isNew && static_cast<int>(known.size()) == _index + 1;
    if (isFirst || isOriginal(*peg) || isNextForm(*peg)) takeKind(*peg);
    if (isMine(id)) {
      if (!isNew && _count == 0) _countColorHelper->triggerBackToLife();
      const int attack = static_cast<int>(peg->getStatValue(Stat::E_Type::AttackPower));
      if (_count == 0 || attack > _attack) showAttack(attack);
      ++_count;
      _UIEnemyModelScript->addToUIModelEnemyCount();
      _pegDefinition = peg->definition();
    }
  }
  showCount();
  fritz(*_healthText);
  fritz(*_attackText);
}

// On a saved board, a monster that was inside another one may come before the one that gives the
// card its kind.
bool UIEnemyPanelInfo::isOriginal(const PegState& peg) const {
  const std::string& name = peg.definition()->name();
  return isMine(name) && _firstDefinition && _firstDefinition->name() != name;
}

// When all monsters of a card are gone, another one may take it over: a boss that comes back in
// another form, or a monster with another name.
bool UIEnemyPanelInfo::isNextForm(const PegState& peg) const {
  if (_count > 0 || !_firstDefinition || !isMine(peg.getUIDefinitionID())) return false;
  return peg.isBoss() || peg.definition()->displayName() != _firstDefinition->displayName();
}

void UIEnemyPanelInfo::takeKind(PegState& peg) {
  const PegDefinition& definition = *peg.definition();
  _firstDefinition = &definition;
  _level = peg.level();
  populateLocStrings();
  _healthText->setText(StringProcessor::fill(_healthTextInitial, wholeNumber(peg.maxHealth())));
  if (_hoverText) _hoverText->setText(definition.displayName());
  _UIEnemyModelScript->showKind(definition);
  ObjectMan::registerUIEnemyModel(*_UIEnemyModelScript);
  for (const auto& frame : _frameAnimators) frame->setFrame(definition.uiColorIndex);
  _abilityFlagDisplayed = false;
}

// --- Its texts

void UIEnemyPanelInfo::showCount() {
  _countText->setText(StringProcessor::fill(_countTextInitial, std::to_string(_count)));
  fritz(*_countText);
}

void UIEnemyPanelInfo::showAttack(int attack, const std::string& color) {
  _attack = attack;
  _attackText->setText(StringProcessor::fill(_attackTextInitial, color + std::to_string(attack)));
}

void UIEnemyPanelInfo::changeAttack(int attack) {
  if (attack != _attack) showAttack(attack, "<c=positive>");
}

void UIEnemyPanelInfo::populateLocStrings() {
  _levelText->setText(sceneText("s_gameui_levelprefix") + " " + std::to_string(_level + 1));
  fritz(*_levelText);
  if (!_abilityText || !_firstDefinition) return;
  _abilityText->setText(withCues(_firstDefinition->abilityText(_level), "lamp"));
  fritz(*_abilityText);
}

void UIEnemyPanelInfo::onStringTablesLoaded() {
  populateLocStrings();
  if (_hoverText && _pegDefinition) _hoverText->setText(_pegDefinition->displayName());
  for (const auto& text : {_healthText, _attackText, _countText}) fritz(*text);
}

void UIEnemyPanelInfo::onUpdateAttackDisplay(const UpdateEnemyUIAttackDisplayData& update) {
  const PegDefinition* kind = update.pegDefinition;
  if (kind && isMine(kind->uiDefinitionId())) changeAttack(update.newValue);
}

// --- How they fare

// Also of those that needn't fall, since they were counted when they came.
void UIEnemyPanelInfo::onPegDefeated(const PegDefeatedData& defeat) {
  if (isMine(defeat.definitionId)) updateCountForDefeatedEnemy();
}

void UIEnemyPanelInfo::onDestroyActorRequested(const DestroyActorRequestedData& request) {
  const PegState* peg = request.actor ? request.actor->peg() : nullptr;
  if (request.updateEnemyPanelUI && peg && isMine(peg->getUIDefinitionID())) {
    updateCountForDefeatedEnemy();
  }
}

void UIEnemyPanelInfo::updateCountForDefeatedEnemy() {
  _count = std::max(_count - 1, 0);
  showCount();
  if (const auto attack = hardestHitOf(_monsterPegDefinitionIds[_index])) changeAttack(*attack);
  if (_count == 0) {
    _countColorHelper->triggerLastDeath();
  } else {
    _countColorHelper->triggerDeathPresentation();
  }
}

void UIEnemyPanelInfo::onActorHealthModified(const ActorHealthModifiedData& change) {
  const PegState* peg = change.target ? change.target->peg() : nullptr;
  const bool isHurt = peg && change.delta < 0 && isMine(peg->getUIDefinitionID());
  if (isHurt && !GameParams::disableSidePanelShakeOnHit()) _animator->setTrigger("Hit");
}

// --- What the player learns

void UIEnemyPanelInfo::checkAbilityFlag() {
  if (!_pegDefinition) return;
  const Profile* profile = Profile::singleton();
  const bool isKnown = GameParams::displayAllEnemyAbilities() ||
                       (profile && profile->getEnemyAbilityLearned(*_pegDefinition));
  const bool hasText = _abilityText && !_abilityText->text().empty();
  if (isKnown && hasText && !_abilityFlagDisplayed) _animator->setTrigger("DisplayAbility");
}

void UIEnemyPanelInfo::broadcastHover(bool active) {
  _hoverGO->setActive(active);
  if (!_hoverText || !_pegDefinition) return;
  _hoverText->setText(_pegDefinition->displayName());
  UIEventDispatcher::fireEvent(
      active ? E_UIEvent::UIEnemyPanelHoverOn : E_UIEvent::UIEnemyPanelHoverOff, _pegDefinition);
}

void UIEnemyPanelInfo::OnAllowInputChange(bool isAllowed) {
  if (!isAllowed) broadcastHover(false);
}

void UIEnemyPanelInfo::ensureModelVisibility() { _UIEnemyModelScript->ensureVisibility(); }

}  // namespace N_game
