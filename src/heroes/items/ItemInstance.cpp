#include "heroes/items/ItemInstance.h"

#include "board/events/BoardEventContext.h"
#include "board/events/Condition.h"
#include "board/events/ContextNamespace.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "heroes/HeroModel.h"
#include "heroes/HeroState.h"
#include "heroes/actions/actors/AddStatModifierAction.h"
#include "heroes/items/BonusProperty.h"
#include "heroes/stats/TextAmounts.h"

namespace N_game {
namespace {

using Keys = ContextNamespace;
using Type = ItemDefinition::E_Type;

BoardEventContext contextFor(const HeroState& hero, BoardActor& actor, int level) {
  BoardEventContext context;
  for (const ContextKey& key :
       {Keys::KEY_SELF, Keys::KEY_TARGET, Keys::KEY_SOURCE, Keys::KEY_INSTIGATOR}) {
    context.set(key, engine::Ref<BoardActor>(&actor));
  }
  context.set(Keys::KEY_LEVEL, level);
  context.set(Keys::KEY_CURRENTHEALTHVALUEPERCENT, hero.health() * 100 / hero.maxHealth());
  return context;
}

void playAll(const std::vector<Ability::ConditionalAction>& actions, BoardEventContext& context) {
  for (const auto& [condition, action] : actions) {
    if (!condition || condition->evaluate(context)) action->trigger(context);
  }
}

// Where the hero remembers the level of what it wears.
const ContextKey* levelKeyOf(Type type) {
  if (type == Type::Weapon) return &Keys::KEY_WEAPON_LEVEL;
  return type == Type::Armor ? &Keys::KEY_ARMOR_LEVEL : nullptr;
}

}  // namespace

void ItemInstance::applyTo(const HeroState& hero, BoardActor& actor) const {
  const ItemDefinition& item = *definition();
  if (const ContextKey* key = levelKeyOf(item.type)) actor.setIntContextEntry(*key, level());
  remindOfAmounts(actor);

  BoardEventContext context = contextFor(hero, actor, level());
  context.set(Keys::KEY_INCLUDE_IN_BASE_VALUE, true);
  actor.applyContextEntries(context);
  if (item.addStatModifierAction) item.addStatModifierAction->trigger(context);
  playAll(item.equipActions, context);
  BonusProperty::applyToHero(bonusProperties(), actor, context);
  if (item.equipTriggerBlock.isValid()) actor.addTriggerBlock(item.equipTriggerBlock, level());
}

void ItemInstance::remindOfAmounts(BoardActor& actor) const {
  for (const auto& [id, value] : definition()->intContextEntries) {
    actor.setIntContextEntry(id, value);
  }
}

void ItemInstance::removeFrom(const HeroState& hero, BoardActor& actor) const {
  const ItemDefinition& item = *definition();
  BoardEventContext context = contextFor(hero, actor, level());
  actor.applyContextEntries(context);
  if (item.equipTriggerBlock.isValid()) actor.removeTriggerBlock(item.equipTriggerBlock, level());
  BonusProperty::removeFromHero(bonusProperties(), actor, context);
  if (item.addStatModifierAction) item.addStatModifierAction->triggerRemoval(context);
  playAll(item.unequipActions, context);

  if (const ContextKey* key = levelKeyOf(item.type)) actor.removeContextEntry(*key);
  for (const auto& [id, value] : item.intContextEntries) actor.removeContextEntry(id);
}

// --- On the hero's picture

void ItemInstance::applyTo(const ItemDefinition& definition, HeroModel& model) {
  if (definition.type == Type::Armor) return ApplyArmorToModel(model.object(), definition);
  engine::SceneObject* anchor = model.weaponAnchor();
  if (definition.type != Type::Weapon || !anchor || !definition.weaponModelPrefab) return;
  engine::SceneObject& hand = *anchor->parent();
  if (engine::SceneObject* old = hand.findChild(WEAPON_NAME)) {
    old->setName("NOTAWEAPON");
    old->setActive(false);
  }
  engine::SceneObject& weapon = engine::current().instantiate(*definition.weaponModelPrefab, &hand);
  weapon.setName(WEAPON_NAME);
  weapon.setPosition(anchor->position() + weapon.position());
  weapon.setSiblingIndex(anchor->siblingIndex());
  auto* sprite = weapon.getInChildren<engine::SpriteRenderer>(true);
  if (definition.picture && sprite) sprite->setPicture(definition.picture);
  const auto* fingers = hand.get<engine::Drawable>();  // are drawn in front of it
  if (fingers && sprite) sprite->setOrder(fingers->order() - 1);
  model.takeIntoLayer(weapon);
}

void ItemInstance::ApplyArmorToModel(engine::SceneObject& model, const ItemDefinition& definition) {
  for (const auto& [nodeName, frameIndex] : definition.armorPieces) {
    engine::SceneObject* part = model.findPath(nodeName);
    if (auto* sprite = part ? part->get<engine::SpriteRenderer>() : nullptr) {
      sprite->setFrame(frameIndex);
    }
  }
}

// --- Figures and texts

int ItemInstance::dropGoldValue() const {
  return definition()->type == Type::Trinket ? definition()->trinketSellValue : goldValue();
}

float ItemInstance::getStatModification(Stat::E_Type type) const {
  const AddStatModifierAction* action = definition()->addStatModifierAction;
  const StatModifier* modifier = action ? action->getModifierForStat(type) : nullptr;
  return modifier ? modifier->getModifierInstance(level(), false).value : 0;
}

int ItemInstance::figure() const {
  switch (definition()->type) {
    case ItemDefinition::E_Type::Armor:
      return static_cast<int>(getStatModification(Stat::E_Type::MaxHealth));
    case ItemDefinition::E_Type::Weapon:
      return std::max(0, static_cast<int>(getStatModification(Stat::E_Type::AttackPower)));
    default:
      return 0;
  }
}

std::string ItemInstance::getDescription() const {
  std::vector<const Stat*> stats;
  definition()->getStats(stats);
  TextAmounts amounts(level());
  amounts.add(stats);
  for (const auto& [id, value] : definition()->intContextEntries) amounts.add(id.text(), value);
  if (const auto& bloom = definition()->bloomData) {
    amounts.add("BLOOMS", bloom->bloomsPerTenSprouts);
    amounts.add("SPROUTS", bloom->bloomsPer_Denominator);
  }
  return amounts.fill(definition()->playerFacingDescription(), definition()->stringVariableID);
}

}  // namespace N_game
