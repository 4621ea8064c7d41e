#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Life.h"

namespace N_game {

class BonusProperty;
class Stat;

// Something a hero owns, whatever it is: it has a level, and extras.
class Owned : public engine::Living {
 public:
  using BonusProperties = std::vector<const BonusProperty*>;

  Owned(BonusProperties bonusProperties, int level)
      : _bonusProperties(std::move(bonusProperties)), _level(level) {}

  const BonusProperties& bonusProperties() const { return _bonusProperties; }
  int level() const { return _level; }
  bool hasLegendaryBonusProperty() const;

 protected:
  int goldValue() const;  // paid to a hero who leaves it
  std::string describeBonusProperties(const std::vector<const Stat*>& ownStats) const;

 private:
  BonusProperties _bonusProperties;
  int _level;
};

template <class Definition>
class OwnedAsset : public Owned {
 public:
  OwnedAsset(const Definition* definition, BonusProperties bonusProperties, int level)
      : Owned(std::move(bonusProperties), level), _definition(definition) {}

  const Definition* definition() const { return _definition; }
  bool isIdenticalTo(const OwnedAsset& other) const {
    return _definition == other._definition && level() == other.level() &&
           bonusProperties() == other.bonusProperties();
  }

 private:
  const Definition* _definition;
};

}  // namespace N_game
