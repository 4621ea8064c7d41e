#pragma once

#include "heroes/items/ItemDefinition.h"
#include "heroes/items/OwnedAsset.h"

namespace N_game {

class HeroModel;
class HeroState;

// One item of the hero's own, or one that is offered. What it does to the hero comes off as it went
// on: by the same level, in the opposite order.
class ItemInstance final : public OwnedAsset<ItemDefinition> {
 public:
  static constexpr const char* WEAPON_NAME = "weapon";  // among the parts of the hero's model

  using OwnedAsset::OwnedAsset;

  void applyTo(const HeroState& hero, BoardActor& actor) const;
  void removeFrom(const HeroState& hero, BoardActor& actor) const;
  void remindOfAmounts(BoardActor& actor) const;  // again, when an equal item has taken them off
  void applyTo(HeroModel& model) const { applyTo(*definition(), model); }
  static void applyTo(const ItemDefinition& definition, HeroModel& model);
  static void ApplyArmorToModel(engine::SceneObject& model, const ItemDefinition& definition);

  int dropGoldValue() const;
  float getStatModification(Stat::E_Type type) const;  // what it adds to it, or 0
  int figure() const;  // that every piece of its kind has: armor's health, a weapon's attack
  std::string getDescription() const;
  std::string getBonusPropertyDescriptions() const { return describeBonusProperties({}); }
};

}  // namespace N_game
