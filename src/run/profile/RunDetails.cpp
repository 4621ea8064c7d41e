#include "run/profile/RunDetails.h"

#include "app/random/MRandom.h"
#include "app/random/XORShift.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"
#include "heroes/HeroDefinition.h"
#include "run/challenges/DailyPuzzleMan.h"
#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run_generated.h"
#include "services/leaderboards/WeeklyChallengeMan.h"

namespace N_game {

RunDetails::RunDetails(E_RunType type, E_Hero hero, std::uint64_t seed,
                       const RunParameters* parameters, int encoreRank, bool wasSeedOverridden)
    : _type(type),
      _hero(hero),
      _seed(seed),
      _encoreRank(encoreRank),
      _wasSeedOverridden(wasSeedOverridden),
      _runParameters(parameters) {
  initializeSeedDependentDetails();
}

std::uint64_t RunDetails::generateSeed(std::uint64_t initState) {
  N_application::XORShift generator;
  generator.Init(GameParams::useTestSeedForAllRuns() ? GameParams::testSeed() : initState);
  return generator.Next();
}

RunDetails::Made RunDetails::createNormalRunDetails(E_Hero hero, std::uint64_t gameSeed,
                                                    const RunParameters* parameters,
                                                    bool isSeedOverridden,
                                                    bool isSeedOverridenByDirectSeedInput,
                                                    int encoreRankLevel) {
  const std::uint64_t seed = isSeedOverridenByDirectSeedInput ? gameSeed : generateSeed(gameSeed);
  return Made(
      new RunDetails(E_RunType::Normal, hero, seed, parameters, encoreRankLevel, isSeedOverridden));
}

// At the rank that the parameters are made for.
RunDetails::Made RunDetails::createTestRunDetails(E_Hero hero, const RunParameters* parameters,
                                                  E_RunType type) {
  engine::Random& random = engine::services().random;
  const std::uint64_t drawn = std::uint64_t{random.next()} << 32 | random.next();
  const std::uint64_t fixed = GameParams::testSeed();
  if (type != E_RunType::Normal) hero = parameters->startingHero;
  return Made(
      new RunDetails(type, hero, fixed ? fixed : drawn, parameters, parameters->encoreRank, false));
}

RunDetails::Made RunDetails::createDailyPuzzleRunDetails() {
  const RunParameters* parameters = DailyPuzzleMan::getCurrentRunParams();
  return Made(new RunDetails(E_RunType::DailyPuzzle, parameters->startingHero,
                             generateSeed(DailyPuzzleMan::getDailySeed()), parameters, 0, false));
}

RunDetails::Made RunDetails::createWeeklyChallengeRunDetails() {
  const RunParameters* parameters = WeeklyChallengeMan::getCurrentRunParams();
  return Made(new RunDetails(E_RunType::WeeklyChallenge, parameters->startingHero,
                             generateSeed(WeeklyChallengeMan::getWeeklySeed()), parameters, 0,
                             false));
}

void RunDetails::initializeSeedDependentDetails() {
  _startingHeroLoadout = _runParameters->startingHeroLoadout;
  const HeroDefinition* hero = GameParams::getHeroDefinition(_hero);
  if (_type != E_RunType::Normal || !hero) return;

  N_application::MRandom random(_seed ^
                                static_cast<std::uint64_t>(static_cast<std::int64_t>(_hero)));
  random.SetDebugId("PreGame");
  const auto at = [](const auto& list, std::size_t index) {
    return index < list.size() ? list[index] : nullptr;
  };
  const auto& options = hero->ability1Options;
  const std::size_t option = Profile::singleton()->needsRandomStartingAbility(_hero)
                                 ? random.Range(0, static_cast<int>(options.size()))
                                 : 0;
  const StartingHeroLoadout given = _startingHeroLoadout;
  _startingHeroLoadout = {
      .weapon = given.weapon ? given.weapon : at(hero->items, 1),
      .armor = given.armor ? given.armor : at(hero->items, 0),
      .ability1 = given.ability1 ? given.ability1 : at(options, option),
      .ability2 = given.ability2 ? given.ability2 : at(hero->ability2Options, 0),
      .trinket = Profile::singleton()->endOfRunTrinket()};
}

flatbuffers::Offset<N_saveData::RunDetailsData> RunDetails::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  using Stored = N_saveData::RunType;
  Stored type = Stored::Normal;
  if (_type == E_RunType::DailyPuzzle) type = Stored::DailyPuzzle;
  if (_type == E_RunType::WeeklyChallenge) type = Stored::WeeklyChallenge;
  return N_saveData::CreateRunDetailsDataDirect(builder, static_cast<N_saveData::HeroType>(_hero),
                                                type, _seed, _wasSeedOverridden,
                                                _runParameters->name().c_str(), _encoreRank);
}

RunDetails::Made RunDetails::deserialize(const N_saveData::RunDetailsData& saved) {
  const RunParameters* parameters =
      GameParams::getRunParameters(saved.RunParameters() ? saved.RunParameters()->str() : "");
  if (!parameters) throw std::runtime_error("the saved run is of a kind that is not known");
  return Made(new RunDetails(static_cast<E_RunType>(saved.Type()),
                             static_cast<E_Hero>(saved.Hero()), saved.Seed(), parameters,
                             saved.EncoreRank(), saved.WasSeedOverridden()));
}

}  // namespace N_game
