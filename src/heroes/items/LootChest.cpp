#include "heroes/items/LootChest.h"

#include "app/events/GameEventDispatcher.h"
#include "app/events/UIEventDispatcher.h"
#include "app/flow/ApplicationStateMachine.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "board/ObjectMan.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Drawable.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/sound/SoundClip.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityInstance.h"
#include "heroes/items/ItemGain.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"
#include "hud/frame/CardText.h"
#include "physics/preview/SimVisualizer.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<LootChest> registered{"LootChest"};

constexpr int findsOrder = 20;                             // as all that lies on a chest
constexpr float halfWidth = 10;                            // of its platform
constexpr float farthestEffect = 32, effectsFoot = 13.2f;  // above the find
constexpr float effectBelowEdge = 8;
constexpr float seenByMouse = 18;
constexpr float findsSize = 9;  // whether drawn for a hand or for a button

void fit(engine::SceneObject& found) {
  float side = 0;
  for (const auto* piece : found.getAllInChildren<engine::Drawable>(true)) {
    const engine::Vec2 size = piece->bounds().size();
    side = std::max(side, (size.x + size.y) / 2);
  }
  if (side > 0) found.setScale(engine::Vec3(findsSize / side));
}

}  // namespace

void LootChest::describe(engine::Describe<LootChest>& type) {
  type.base<engine::Component>()
      .required("animatedPanel", &LootChest::_animatedPanel)
      .required("lootDropParentGO", &LootChest::_lootDropParentGO)
      .field("name", &LootChest::_name)
      .field("effect", &LootChest::_effect)
      .field("marker", &LootChest::_marker)
      .field("dailyPuzzleRewardPrefab", &LootChest::_dailyPuzzleRewardPrefab)
      .field("dailyPuzzleRewardEarnedPrefab", &LootChest::_dailyPuzzleRewardEarnedPrefab)
      .field("dailyPuzzleRewardAmount", &LootChest::_dailyPuzzleRewardAmount)
      .field("openSound", &LootChest::_openSound);
}

// The run waits until somebody has chosen: whoever opens the chest opens the menu.
void LootChest::onCreated() {
  _animatedPanel->enterCompletedListeners().add(
      engine::Delegate<>::to<&LootChest::openEquipMenu>(this));
}

void LootChest::onEnabled() {
  using Self = LootChest;
  _events.join<&Self::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted, this);
  _events.join<&Self::onHeroReachedFinalePlatform>(E_GameEvent::EGE_HeroReachedFinalePlatform,
                                                   this);
  _events.join<&Self::present>(E_GameEvent::EGE_LootChestPresentationRequested, this);
}

void LootChest::setLootDrop(LootObject loot) {
  _loot = std::move(loot);
  engine::SceneObject& place = *_lootDropParentGO;
  if (_loot.itemInstance) {
    if (auto* found = _loot.itemInstance->definition()->makePicture(place)) fit(*found);
  } else if (const AbilityInstance* ability = _loot.abilityInstance.get()) {
    const Ability& definition = *ability->definition();
    const engine::Template* picture =
        definition.lootPrefab ? definition.lootPrefab : definition.iconPrefab;
    if (!picture) return;
    engine::SceneObject& icon = engine::current().instantiate(*picture, &place);
    fit(icon);
    for (auto* piece : icon.getAllInChildren<engine::Drawable>(true)) {  // made for a button
      piece->setSortingLayer("default");
      piece->setOrder(findsOrder);
    }
  } else if (const engine::Template* picture = dailyPuzzlePicture()) {
    engine::current().instantiate(*picture, &place);
  }
}

const engine::Template* LootChest::dailyPuzzlePicture() const {
  if (!_loot.isDailyPuzzleReward) return nullptr;
  const bool isEarned = Profile::singleton()->wasCurrentDailyAlreadyCompleted();
  return isEarned ? _dailyPuzzleRewardEarnedPrefab : _dailyPuzzleRewardPrefab;
}

// The last fall begins: it can still be bent towards one of the chests.
void LootChest::onFinaleStarted() {
  _isChosen = false;
  _isLastFall = true;
  _isForetold = false;
  tellFind();
}

void LootChest::setForetold(bool isForetold) {
  _isForetold = isForetold;
  _secondsAskedFor = 0;
  if (isForetold) tellFind();
}

void LootChest::tellFind() {
  _effectAside = 0;
  if (_loot.itemInstance) tell(*_loot.itemInstance->definition());
  if (_loot.abilityInstance) tell(*_loot.abilityInstance->definition());
  if (_effect && _loot.isDailyPuzzleReward) {
    const bool isEarned = Profile::singleton()->wasCurrentDailyAlreadyCompleted();
    tellEffect(DKStringTable::getEntry(E_StringTable::Scene,
                                       isEarned ? "s_find_piece_earned" : "s_find_piece"));
  }
}

template <class Find>
void LootChest::tell(const Find& find) {
  const std::string name = find.playerFacingName();
  if (_name) _name->setText(name);
  if (!_effect) return;
  tellEffect("<c=ember>" + name + "</c>" + figureOfFind() + whatItDoes());
}

// Before the win its find hangs elsewhere.
engine::Vec3 LootChest::place() const {
  constexpr engine::Vec3 shelf{0, 8.5f, 0};
  return _isForetold ? _lootDropParentGO->worldPosition() - shelf : object().worldPosition();
}

// Over the chest, the outer ones' within the walls. While the hero falls pegs are still in his way
// there, so it is read above the play, as surtitles are.
void LootChest::showEffect() {
  const HeroModel* model = ObjectMan::getHeroModel();
  const engine::Camera* camera = engine::Camera::showing(object());
  const auto* panel = _effect->object().get<engine::SpriteRenderer>();
  const float half = panel ? panel->size().y / 2 : 0;
  engine::Vec3 place = this->place() + engine::Vec3(0, effectsFoot + half, 0);
  if (_isAimedAt) place.x = besideAim(place, half);
  place.x = std::clamp(place.x, -farthestEffect, farthestEffect);
  if (model && camera && !model->isInBallista()) {
    const engine::Rect view = camera->view();
    place.x = view.middle().x;
    place.y = view.most.y - std::max(effectBelowEdge, half + 1);
    place.x += asideOfHero(place, half);
  }
  _effect->object().setWorldPosition(place);
}

// The row of dots that leads to the chest comes from the ballista: beside it, towards the middle.
float LootChest::besideAim(const engine::Vec3& place, float half) const {
  constexpr float gap = 4;
  const engine::Vec3 chest = object().worldPosition();
  const HeroBase* hero = ObjectMan::getHeroBase();
  const auto* panel = _effect->object().get<engine::SpriteRenderer>();
  if (!hero || !panel) return place.x;
  const engine::Vec3 ballista = hero->object().worldPosition();
  const float way = (place.y + half - chest.y) / (ballista.y - chest.y);
  const float dots = glm::mix(chest.x, ballista.x, way);
  return dots - std::copysign(panel->size().x / 2 + gap, chest.x);
}

// He may hang in the air there while somebody reads. Once the text has made way it stays aside.
float LootChest::asideOfHero(const engine::Vec3& place, float half) {
  constexpr float hero = 6;  // with what he carries
  const HeroBase* base = ObjectMan::getHeroBase();
  const auto* panel = _effect->object().get<engine::SpriteRenderer>();
  if (!base || !panel) return 0;
  const engine::Vec3 way = base->object().worldPosition() - place;
  const float least = panel->size().x / 2 + hero;
  const bool isHidden = std::abs(way.x - _effectAside) < least && std::abs(way.y) < half + hero;
  if (isHidden) _effectAside = way.x - std::copysign(least, way.x);
  return _effectAside;
}

void LootChest::tellEffect(const std::string& text) {
  constexpr float margin = 2.6f;
  _effect->setText(text);
  auto* panel = _effect->object().get<engine::SpriteRenderer>();
  if (panel) panel->setSize({panel->size().x, _effect->measure().y + 2 * margin});
}

// There is no card yet that would tell what its words mean.
std::string LootChest::whatItDoes() const {
  const std::string effect = effectOfFind();
  std::string text = "\n" + withCues(effect, "lamp");
  const std::string told =
      _loot.itemInstance      ? _loot.itemInstance->definition()->playerFacingFlavorText()
      : _loot.abilityInstance ? _loot.abilityInstance->definition()->playerFacingFlavorText()
                              : "";
  for (const std::string& meaning : effectsNamedIn(effect, told)) {
    text += "\n" + withCues(meaning, "lamp");
  }
  return text;
}

// It takes the place of what is worn, so only the difference counts.
std::string LootChest::figureOfFind() const {
  const ItemInstance* item = _loot.itemInstance.get();
  if (!item || item->definition()->type == ItemDefinition::E_Type::Trinket) return "";
  const bool isArmor = item->definition()->type == ItemDefinition::E_Type::Armor;
  const HeroState& hero = *ObjectMan::getHeroState();
  const int gain = gainOver(*item, hero.getItem(item->definition()->type).get());
  const std::string figure = gain < 0 ? "  <c=negative>" : "  <c=positive>+";
  return figure + std::to_string(gain) + "</c>" + (isArmor ? "<q=health>" : "<q=attack>");
}

std::string LootChest::effectOfFind() const {
  if (_loot.itemInstance) return _loot.itemInstance->getDescription();
  return _loot.abilityInstance ? _loot.abilityInstance->getDescription() : "";
}

void LootChest::onFrame(float time) {
  if (!_effect) return;
  const float height = object().worldPosition().y;
  const bool isRising = std::exchange(_height, height) < height;  // with the platform
  _isTold = _isLastFall ? !isRising && isLookedAt() : _isForetold && isAskedFor(time);
  _effect->object().setActive(_isTold);
  if (_marker) _marker->setActive(_isTold && _isLastFall && _isChosen);
  if (_isTold) showEffect();
}

// By the hero who falls towards it. Before that by the mouse, or by the aim while the mouse is
// elsewhere.
bool LootChest::isLookedAt() {
  const HeroModel* model = ObjectMan::getHeroModel();
  const engine::Camera* camera = engine::Camera::showing(object());
  _isAimedAt = false;
  if (!model || !camera) return false;
  const engine::Vec3 chest = object().worldPosition();
  if (!model->isInBallista()) return _isChosen && chest.y > camera->view().least.y;
  const auto isNear = [&](const engine::Vec3& eye) {
    return std::abs(eye.x - chest.x) < halfWidth && eye.y - chest.y < seenByMouse;
  };
  const engine::Vec3 mouse = camera->toWorld(engine::services().input.mousePosition());
  if (mouse.y - chest.y < seenByMouse) return isNear(mouse);
  return _isAimedAt = isNear(aimedPlace());
}

// Whoever aims at monsters only passes by: it waits until the mouse, or the aim, stays there.
bool LootChest::isAskedFor(float time) {
  constexpr float wait = 0.35f, reach = 5.5f;
  const HeroModel* model = ObjectMan::getHeroModel();
  const engine::Camera* camera = engine::Camera::showing(object());
  if (!model || !camera) return false;
  const bool hasMouse = Control::getLastActiveDevice() == E_Device::KeyboardMouse;
  const engine::Vec3 eye =
      hasMouse ? camera->toWorld(engine::services().input.mousePosition()) : aimedPlace();
  const engine::Vec3 way = eye - _lootDropParentGO->worldPosition();
  const bool isNear = std::abs(way.x) < halfWidth && std::abs(way.y) < reach;
  _secondsAskedFor = isNear ? _secondsAskedFor + time : 0;
  return _secondsAskedFor > wait;
}

engine::Vec3 LootChest::aimedPlace() {
  if (!_preview) {
    const auto previews = engine::current().findAll<SimVisualizer>();
    if (previews.empty()) return SimVisualizer::C_HIDDEN_POSITION;
    _preview = previews.front();
  }
  return _preview->getFineAimFocalPoint();
}

void LootChest::onHeroReachedFinalePlatform(const HeroReachedFinalePlatformData& landing) {
  _isLastFall = false;
  if (landing.lootChest == this) _shouldPresent = true;
}

void LootChest::present() {
  if (!std::exchange(_shouldPresent, false)) return;
  AudioMan::singleton()->playSFXClip(_openSound);
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_LootRecieved,
                                 LootRecievedData{.ability = _loot.abilityInstance,
                                                  .item = _loot.itemInstance,
                                                  .source = E_LootReceivedSources::LootChest});
  _animatedPanel->enter();
}

// Trinkets have a menu that opens by itself.
void LootChest::openEquipMenu() {
  if (const ItemInstance* item = _loot.itemInstance.get()) {
    if (item->definition()->type == ItemDefinition::E_Type::Trinket) return;
    UIEventDispatcher::fireEvent(E_UIEvent::LootPopupRequestedItem);
  } else if (_loot.abilityInstance) {
    UIEventDispatcher::fireEvent(E_UIEvent::LootPopupRequestedSkill);
  } else {
    if (_dailyPuzzleRewardAmount > 0) {
      Profile::singleton()->setDailyCompleted(_dailyPuzzleRewardAmount);
    }
    ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_ChestLooted);
  }
}

}  // namespace N_game
