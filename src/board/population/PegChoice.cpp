// Which kind of peg stands where. Every draw here belongs to the run's seed: one more or fewer
// changes all that follows.
#include <cmath>

#include "app/ListEx.h"
#include "app/random/RandomEx.h"
#include "app/random/WeightedRandomBag.h"
#include "board/pegs/PegDefinition.h"
#include "board/population/PathPlaceholder.h"
#include "board/population/PegWorkingSet.h"
#include "engine/objects/SceneObject.h"
#include "engine/system/Log.h"
#include "run/definitions/GameParams.h"
#include "run/map/NodeDefinition.h"
#include "run/map/NodeObjectives.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"

namespace N_game {
namespace {

using Definitions = std::vector<const PegDefinition*>;
using N_extensions::ListEx;
using SpawnInfo = PegWorkingSet::SpawnInfo;
using E_Type = SpawnInfo::E_Type;

constexpr std::size_t maxKinds = 3;  // of monsters on a board, so that a player can keep up
constexpr int attemptsPerPick = 10;  // to find places for one group
// Draws on a board, after which a group without a place is given up.
constexpr int repetitionsBeforeDropping = 500;
constexpr int sizeCount = static_cast<int>(E_PegSize::COUNT);

unsigned bitOf(E_PegSize size) { return size >= E_PegSize{} ? 1u << static_cast<int>(size) : 0; }

struct Place {
  explicit Place(PegPlaceholder& placeholder)
      : placeholder(&placeholder),
        position(placeholder.object().worldPosition()),
        isPathBound(placeholder.isPathBound()) {
    for (int size = 0; size < sizeCount; ++size) {
      if (placeholder.containsSize(E_PegSize(size))) sizes |= 1u << size;
    }
  }
  bool accepts(const PegDefinition& kind) const { return sizes & bitOf(kind.size); }

  PegPlaceholder* placeholder;
  engine::Vec3 position;
  bool isPathBound;
  unsigned sizes = 0;
};
using Places = std::vector<const Place*>;

struct Taken {  // a place that is free again if the rest of the group finds none
  const Place* place;
  const PegDefinition* kind;
};

struct Candidate {
  const ObjectiveGroup* group;
  int instances = 0;
};

// How many of each size, on paths and elsewhere.
class SizeCounts {
 public:
  explicit SizeCounts(const Places& places) {
    for (const Place* place : places) {
      for (int size = 0; size < sizeCount; ++size) {
        _counts[place->isPathBound][size] += place->sizes >> size & 1;
      }
    }
  }
  explicit SizeCounts(const ObjectiveGroup& group) {
    for (const auto& objective : group.objectives) {
      const PegDefinition& kind = *objective.definition;
      if (bitOf(kind.size)) ++_counts[kind.requiresPath][static_cast<int>(kind.size)];
    }
  }
  bool holds(const SizeCounts& needed) const {
    for (int i = 0; i < 2 * sizeCount; ++i) {
      if (needed._counts[i / sizeCount][i % sizeCount] > _counts[i / sizeCount][i % sizeCount]) {
        return false;
      }
    }
    return true;
  }

 private:
  int _counts[2][sizeCount] = {};
};

int scaled(int points, float factor) {
  return static_cast<int>(std::nearbyint(static_cast<float>(points) * factor));  // 3.5: 4, 2.5: 2
}

void addKindsOf(const ObjectiveGroup& group, Definitions& kinds) {
  for (const auto& objective : group.objectives) {
    const PegDefinition& kind = *objective.definition;
    if (kind.isDefeatRequiredToExit) ListEx::AddUnique(kinds, &kind);
    if (kind.pegRequiredMonsterInLevel) {
      ListEx::AddUnique(kinds, kind.pegRequiredMonsterInLevel);
    }
  }
}

bool hasMonster(const ObjectiveGroup& group) {
  return std::any_of(group.objectives.begin(), group.objectives.end(), [](const auto& objective) {
    return objective.definition->isDefeatRequiredToExit;
  });
}

bool placesNothing(const ObjectiveGroup& group) {
  return std::all_of(group.objectives.begin(), group.objectives.end(),
                     [](const auto& objective) { return objective.count <= 0; });
}

class PegChoice {
 public:
  PegChoice(PegWorkingSet::PegRequests& pegs, PegWorkingSet::PathRequests& paths,
            const PopulatePegsRequestedData& data)
      : _paths(paths),
        _data(data),
        _random(*data.statefulRandom),
        _node(*data.nodeDefinition),
        _points(scaledAllotment()) {
    _places.reserve(pegs.size());
    for (PegPlaceholder* placeholder : pegs) _places.emplace_back(*placeholder);
    for (const Place& place : _places) _free.push_back(&place);
  }

  std::vector<SpawnInfo> choose(int& pointsOnMonsters, int& pointsOnOther) {
    placeFixedKinds();
    placeObjectives(pointsOnMonsters, pointsOnOther);
    ListEx::Shuffle(_free, &_random);
    placeRandomPotions();
    if (const WorldPotSets* pots = potSets()) placePots(*pots);
    return std::move(_decided);
  }

  PegWorkingSet::PegRequests unused() const {
    PegWorkingSet::PegRequests left;
    for (const Place* place : _free) left.push_back(place->placeholder);
    return left;
  }

 private:
  SpawnAllotment scaledAllotment() const {
    SpawnAllotment points = _data.spawnAllotment;
    if (_data.isSimulation) return points;
    using Rule = RuleDefinition;
    const auto factor = [](auto field) { return RuleMan::product(field, RuleMan::Here); };
    if (!_data.isTreasureRoom) {
      points.objectivePoints =
          scaled(points.objectivePoints, factor(&Rule::globalObjectivePointsMultiplier));
    }
    points.healthPoints =
        scaled(points.healthPoints, factor(&Rule::globalHealingPotPointsMultiplier));
    points.manaPoints = scaled(points.manaPoints, factor(&Rule::globalManaPotPointsMultiplier));
    return points;
  }

  void decide(E_Type type, const Place& place, const PegDefinition& kind,
              PathPlaceholder* path = nullptr) {
    _decided.push_back({type, place.placeholder, &kind, _nextPegIndex++, path});
  }

  PathPlaceholder* pathOf(const Place& place) const {
    const auto found = std::find_if(_paths.begin(), _paths.end(), [&](const auto* path) {
      return path->containsPegSlot(*place.placeholder);
    });
    return found == _paths.end() ? nullptr : *found;
  }

  void placeFixedKinds() {
    for (const Place* place : _free) {
      const PegDefinition* kind = place->placeholder->pegOverride();
      if (!kind) continue;
      PathPlaceholder* path = place->isPathBound ? pathOf(*place) : nullptr;
      decide(path ? E_Type::Path : E_Type::Normal, *place, *kind, path);
      ListEx::AddUnique(_kinds, kind);
    }
    std::erase_if(_free, [](const Place* place) { return place->placeholder->pegOverride(); });
  }

  // --- Groups

  std::vector<Candidate> candidates() const {
    const auto world = static_cast<std::size_t>(_data.world);
    const std::vector<ObjectiveGroup>* groups = &_node.objectiveGroups;
    const auto take = [&](const auto& perWorld) {
      if (world < perWorld.size()) groups = &perWorld[world]->objectiveGroups;
    };
    take(_node.objectiveGroupsPerWorld);
    if (!_data.isSimulation) {
      RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
        for (const NodeDefinitionOverrides& change : rule.nodeDefDataOverrides) {
          if (change.nodeDefToOverride == &_node) take(change.newObjectiveGroupsPerWorld);
        }
      });
    }
    std::vector<Candidate> all;
    for (const ObjectiveGroup& group : *groups) all.push_back({&group});
    return all;
  }

  // What every player meets on the first board: its group comes before all others, if it can.
  const ObjectiveGroup* groupToForce(const std::vector<Candidate>& candidates) const {
    if (!_data.shouldForceFTUEMonsterSpawn || candidates.empty()) return nullptr;
    const auto found = std::find_if(candidates.begin(), candidates.end(), [](const auto& one) {
      return one.group->isGuaranteedFTUEMonster;
    });
    return found == candidates.end() ? candidates.front().group : found->group;
  }

  void placeObjectives(int& pointsOnMonsters, int& pointsOnOther) {
    std::vector<Candidate> candidates = this->candidates();
    const ObjectiveGroup* forced = groupToForce(candidates);
    for (int repetition = 1;; ++repetition) {
      const SizeCounts available(_free);
      std::erase_if(candidates, [&](const auto& one) { return !isPossible(one, available); });
      if (candidates.empty()) return;
      const auto picked = candidates.begin() + pick(candidates, forced);
      const ObjectiveGroup& group = *picked->group;
      if (place(group)) {
        ++picked->instances;
        if (&group == forced) forced = nullptr;
        _points.objectivePoints -= group.cost;
        addKindsOf(group, _kinds);
        (hasMonster(group) ? pointsOnMonsters : pointsOnOther) += group.cost;
      } else if (repetition > repetitionsBeforeDropping) {
        candidates.erase(picked);
      }
    }
  }

  bool isPossible(const Candidate& candidate, const SizeCounts& available) const {
    const ObjectiveGroup& group = *candidate.group;
    if (group.cost > _points.objectivePoints || group.minDepth > _data.depth) return false;
    if (group.maxInstanceCount >= 1 && candidate.instances >= group.maxInstanceCount) return false;
    if (group.cost <= 0 && placesNothing(group)) return false;  // it would never end
    Definitions kinds = _kinds;
    addKindsOf(group, kinds);
    return kinds.size() <= maxKinds && available.holds(SizeCounts(group));
  }

  int pick(const std::vector<Candidate>& candidates, const ObjectiveGroup* forced) {
    std::vector<int> weights;
    for (const Candidate& candidate : candidates) {
      if (candidate.group == forced) return static_cast<int>(&candidate - candidates.data());
      weights.push_back(candidate.group->weight);
    }
    return N_extensions::RandomEx::RandomWeightedValue(weights, &_random);
  }

  bool place(const ObjectiveGroup& group) {
    std::vector<Taken> taken;
    for (int attempt = 0; attempt < attemptsPerPick; ++attempt) {
      ListEx::Shuffle(_free, &_random);
      ListEx::Shuffle(_paths, &_random);
      if (!takePlaces(group, taken)) {
        for (const Taken& one : taken) _free.push_back(one.place);
        taken.clear();
        continue;
      }
      for (const Taken& one : taken) settle(one);
      return true;
    }
    return false;
  }

  bool takePlaces(const ObjectiveGroup& group, std::vector<Taken>& taken) {
    for (const auto& objective : group.objectives) {
      const PegDefinition& kind = *objective.definition;
      for (int copy = 0; copy < objective.count; ++copy) {
        const auto found = std::find_if(_free.begin(), _free.end(), [&](const Place* place) {
          return place->isPathBound == kind.requiresPath && place->accepts(kind) &&
                 keepsDistance(kind, *place, taken);
        });
        if (found == _free.end()) return false;
        taken.push_back({*found, &kind});
        _free.erase(found);
      }
    }
    return true;
  }

  bool keepsDistance(const PegDefinition& kind, const Place& place,
                     const std::vector<Taken>& taken) const {
    return std::all_of(_decided.begin(), _decided.end(),
                       [&](const SpawnInfo& other) {
                         return kind.meetsSpacingRequirements(
                             *other.definition, place.position,
                             other.placeholder->object().worldPosition());
                       }) &&
           std::all_of(taken.begin(), taken.end(), [&](const Taken& other) {
             return kind.meetsSpacingRequirements(*other.kind, place.position,
                                                  other.place->position);
           });
  }

  void settle(const Taken& taken) {
    if (!taken.kind->requiresPath) return decide(E_Type::Normal, *taken.place, *taken.kind);
    PathPlaceholder* path = pathOf(*taken.place);
    if (path) {
      decide(E_Type::Path, *taken.place, *taken.kind, path);
      std::erase(_paths, path);  // one traveller each
    } else {
      engine::log().error("Failed to find path associated with to-be-assigned slot!");
      ++_nextPegIndex;
    }
  }

  // --- Pots and what fills the rest

  void placeRandomPotions() {
    if (!includesRandomPotions()) return;
    int count = _random.Range(0, 4);
    const auto change = [&](const RuleDefinition& rule) {
      const engine::Vec2 range = rule.randomPotionMinMaxOverride;
      if (range != engine::Vec2(0)) {
        count = _random.Range(static_cast<int>(range.x), static_cast<int>(range.y));
      }
    };
    if (!_data.isSimulation) {
      RuleMan::forEachActiveRule(change, RuleMan::Here);
      if (RuleMan::any(&RuleDefinition::disableRandomPotions, RuleMan::Here)) count = 0;
    }
    fill(_data.isSimulation ? _data.simRandomPotionDefinitions
                            : Profile::singleton()->randomPotionDefinitions(),
         1, &count);
  }

  // A rule that sets their number counts also for players who haven't unlocked them.
  bool includesRandomPotions() const {
    if (_data.isSimulation) return _data.simShouldIncludeRandomPotions;
    const Profile& profile = *Profile::singleton();
    return profile.hasUnlockedRandomPotions() || GameParams::testUnlockRandomPotions() ||
           !profile.isNormalRun() ||
           RuleMan::last(&RuleDefinition::randomPotionMinMaxOverride, RuleMan::Here);
  }

  const WorldPotSets* potSets() const {
    const NodePotSetDefinition* pots = _node.potSetDefintion;
    if (!_data.isSimulation) {
      const auto* other = RuleMan::replacementFor(_node, &NodeDefinitionOverrides::newPotSetDef);
      if (other) pots = *other;
    }
    if (!pots || pots->potSetsPerWorld.empty()) return nullptr;
    const int last = static_cast<int>(pots->potSetsPerWorld.size()) - 1;
    return &pots->potSetsPerWorld[std::clamp(_data.worldEndlessRaw, 0, last)];
  }

  void placePots(const WorldPotSets& pots) {
    fill(pots.healthDefinitions, pots.healthCost, &_points.healthPoints);
    fill(manaKinds(pots), pots.manaCost, &_points.manaPoints);
    int treasure = pots.treasurePointsAvailable;
    if (treasure >= 1) {
      for (const TreasurePotSetData& set : pots.treasurePotSets) {
        if (_random.Range(1, 100) < set.percentChance) {
          fill(set.pegDefinitions, set.cost, &treasure);
        }
      }
    }
    fill(pots.fillerDefinitions, 0, nullptr);
  }

  const Definitions& manaKinds(const WorldPotSets& pots) const {
    if (_data.isSimulation) return pots.manaDefinitions;
    if (RuleMan::any(&RuleDefinition::swapManaPotsWithHealthPots)) return pots.healthDefinitions;
    const Definitions* other = RuleMan::last(&RuleDefinition::manaPotPegDefToSwapFor);
    return other ? *other : pots.manaDefinitions;
  }

  // Each free place in turn draws a kind, and stays free when that is not of its size. Without
  // `points`, the kinds cost nothing, and every place has its draw.
  void fill(const Definitions& kinds, int cost, int* points) {
    Places left;
    for (const Place* place : _free) {
      const bool goesOn = !kinds.empty() && (!points || *points >= cost);
      const PegDefinition* kind =
          goesOn ? kinds[_random.Range(0, static_cast<int>(kinds.size()))] : nullptr;
      if (!kind || !place->accepts(*kind)) {
        left.push_back(place);
        continue;
      }
      decide(E_Type::Filler, *place, *kind);
      if (points) *points -= cost;
    }
    _free = std::move(left);
  }

  PegWorkingSet::PathRequests& _paths;
  const PopulatePegsRequestedData& _data;
  N_application::StatefulRandom& _random;
  const NodeDefinition& _node;
  SpawnAllotment _points;  // what is left of them
  std::vector<Place> _places;
  Places _free;
  Definitions _kinds;  // of monsters, and all that are fixed
  std::vector<SpawnInfo> _decided;
  int _nextPegIndex = 0;
};

}  // namespace

std::vector<SpawnInfo> PegWorkingSet::computePegSet(PegRequests& pegRequests,
                                                    PathRequests& pathRequests,
                                                    const PopulatePegsRequestedData& data,
                                                    int& objectivePointsOnMonsters,
                                                    int& objectivePointsOnOther) {
  PegChoice choice(pegRequests, pathRequests, data);
  std::vector<SpawnInfo> decided = choice.choose(objectivePointsOnMonsters, objectivePointsOnOther);
  pegRequests = choice.unused();
  return decided;
}

std::vector<SpawnInfo> PegWorkingSet::runSpawnSimulation(
    const NodeDefinition& node, std::shared_ptr<N_application::StatefulRandom> simRandom,
    const SpawnAllotment& allotment, const SimulationParameters& simParams,
    PegRequests& pegRequests, PathRequests& pathRequests, int& monsterPoints, int& otherPoints) {
  return computePegSet(pegRequests, pathRequests,
                       {.nodeDefinition = &node,
                        .spawnAllotment = allotment,
                        .statefulRandom = std::move(simRandom),
                        .depth = simParams.depth,
                        .world = simParams.world,
                        .shouldForceFTUEMonsterSpawn = simParams.shouldForceFTUEMonsterSpawn,
                        .isSimulation = true,
                        .simShouldIncludeRandomPotions = simParams.shouldIncludeRandomPotions,
                        .simRandomPotionDefinitions = simParams.randomPotionDefinitions},
                       monsterPoints, otherPoints);
}

}  // namespace N_game
