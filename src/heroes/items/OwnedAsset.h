#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/objects/Life.h"

namespace N_game {

class BonusProperty;

// Something a hero owns: a definition at a level, with extras.
template <class Definition>
class OwnedAsset : public engine::Living {
 public:
  using BonusProperties = std::vector<const BonusProperty*>;

  OwnedAsset(const Definition* definition, BonusProperties bonusProperties, int level)
      : _definition(definition), _bonusProperties(std::move(bonusProperties)), _level(level) {}

  const Definition* definition() const { return _definition; }
  const BonusProperties& bonusProperties() const { return _bonusProperties; }
  int level() const { return _level; }

 private:
  const Definition* _definition;
  BonusProperties _bonusProperties;
  int _level;
};

}  // namespace N_game
