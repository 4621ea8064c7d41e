#pragma once

#include <flatbuffers/flatbuffers.h>

#include <memory>

#include "run/profile/E_RunType.h"
#include "run/profile/RunParameters.h"

namespace N_saveData {
struct RunDetailsData;
}

namespace N_game {

// What makes a run the one that it is: its kind, hero, seed and rank.
class RunDetails {
 public:
  using Made = std::shared_ptr<const RunDetails>;

  static Made createNormalRunDetails(E_Hero hero, std::uint64_t gameSeed,
                                     const RunParameters* parameters, bool isSeedOverridden,
                                     bool isSeedOverridenByDirectSeedInput, int encoreRankLevel);
  static Made createTestRunDetails(E_Hero hero, const RunParameters* parameters,
                                   E_RunType type = E_RunType::Normal);
  static Made createDailyPuzzleRunDetails();
  static Made createWeeklyChallengeRunDetails();
  static std::uint64_t generateSeed(std::uint64_t initState);

  E_RunType type() const { return _type; }
  E_Hero hero() const { return _hero; }
  std::uint64_t seed() const { return _seed; }
  int encoreRank() const { return _encoreRank; }
  bool wasSeedOverridden() const { return _wasSeedOverridden; }
  const RunParameters& parameters() const { return *_runParameters; }
  std::vector<std::string> getModifierStringIds() const {  // these are texts, not ids
    return _runParameters->getRuleStrings();
  }
  std::string getEncoreRankName() const { return _runParameters->getEncoreRankName(); }
  const StartingHeroLoadout& startingHeroLoadout() const { return _startingHeroLoadout; }

  flatbuffers::Offset<N_saveData::RunDetailsData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  static Made deserialize(const N_saveData::RunDetailsData& saved);  // throws when broken

 private:
  RunDetails(E_RunType type, E_Hero hero, std::uint64_t seed, const RunParameters* parameters,
             int encoreRank, bool wasSeedOverridden);
  void initializeSeedDependentDetails();

  E_RunType _type;
  E_Hero _hero;
  std::uint64_t _seed;
  int _encoreRank;
  bool _wasSeedOverridden;
  const RunParameters* _runParameters;
  StartingHeroLoadout _startingHeroLoadout;
};

}  // namespace N_game
