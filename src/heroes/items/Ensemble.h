#pragma once

#include <string>
#include <vector>

#include "app/texts/TextId.h"
#include "engine/data/Asset.h"

namespace engine {
template <class T>
class Describe;
}

namespace N_game {

class Ability;
class HeroState;
class ItemDefinition;

// Finds that make more of one another. Whoever comes upon one is told of the others, and of what
// the first of them does together with any other, by a PlayTogetherAction.
class Ensemble final : public engine::Asset {
 public:
  static void describe(engine::Describe<Ensemble>&);

  struct Partner {
    std::string name;  // as the player knows it
    std::string sign;  // its small picture, for a text
    bool isCarried = false;
  };
  // What a find goes with that this hero can have; what the hero carries comes first.
  static std::vector<Partner> partnersOf(const engine::Asset& find, const HeroState& hero);
  // Signs and names of those that the hero carries: names of things that one has never met tell
  // nothing.
  static std::string carriedWith(const engine::Asset& find, const HeroState& hero);
  // A line for each thing that the find does together with others that the hero carries. Of what is
  // worn already, only what really happens.
  static std::string effectsOf(const engine::Asset& find, const HeroState& hero, bool isNew);

  bool isTogether(const HeroState& hero) const;
  std::string playerFacingName() const;

 private:
  void check(const engine::Value& where) const;
  bool has(const engine::Asset& find) const;
  // What has a text happens with the first of them only.
  bool joins(const engine::Asset& one, const engine::Asset& other, const HeroState& hero) const;
  std::vector<Partner> members(const HeroState& hero) const;

  TextId _name;  // called out where it happens
  TextId _text;  // what happens; "^" stands for the partners
  std::vector<const ItemDefinition*> _items;
  std::vector<const Ability*> _abilities;
};

}  // namespace N_game
