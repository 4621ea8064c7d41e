#include <benchmark/benchmark.h>

#include "app/flow/start/StateTitle.h"
#include "play/Player.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"
#include "save/DuskbannerStorage.h"
#include "save/SampleSave.h"
#include "save/SaveCheck.h"
#include "save/SavePayload.h"
#include "slot_file_generated.h"

using namespace N_game;
using N_saveData::DuskbannerSaveData;

namespace {

constexpr int pegs = 120;

// The yardsticks: the bare tables, built and verified with nothing around them.
void plainBuild(benchmark::State& state) {
  for (auto _ : state) benchmark::DoNotOptimize(sampleSave(pegs));
}
BENCHMARK(plainBuild)->Unit(benchmark::kMicrosecond);

void plainVerify(benchmark::State& state) {
  const engine::Bytes save = sampleSave(pegs);
  for (auto _ : state) {
    flatbuffers::Verifier verifier(save.data(), save.size());
    benchmark::DoNotOptimize(verifier.VerifyBuffer<DuskbannerSaveData>(nullptr));
  }
}
BENCHMARK(plainVerify)->Unit(benchmark::kMicrosecond);

void openCheckedSave(benchmark::State& state) {
  const engine::Bytes save = sampleSave(pegs);
  for (auto _ : state) {
    const auto& slot = openSave<DuskbannerSaveData>(save);
    checkRun(slot.Run());
    checkBoard(slot.Board());
  }
}
BENCHMARK(openCheckedSave)->Unit(benchmark::kMicrosecond);

// With files in memory: what the storage itself costs.
void writeAndReadBack(benchmark::State& state) {
  ContentFolder folder;
  TestBed bed(folder.path());
  flatbuffers::FlatBufferBuilder builder(1024);
  builder.Finish(buildSampleSave(builder, pegs), "SAVE");
  for (auto _ : state) {
    DuskbannerStorage::saveData(DuskbannerStorage::E_Data::SaveGame, 0, builder);
    benchmark::DoNotOptimize(DuskbannerStorage::exportSaveData(0));
  }
}
BENCHMARK(writeAndReadBack)->Unit(benchmark::kMicrosecond);

// Through the real owners of the tables, between two boards.
void saveRunAndTakeItUp(benchmark::State& state) {
  Player player;
  player.reaches<StateTitle>();
  Profile& profile = *Profile::singleton();
  profile.startNewRun(RunDetails::createNormalRunDetails(
      E_Hero::EH_Rogue, 42, ApplicationStateMachine::singleton()->normalRunParameters(), false,
      false, 0));
  profile.generateNewActMap();
  for (auto _ : state) {
    DuskbannerStorage::saveGame(0);
    DuskbannerStorage::loadProfile(0);
    if (!DuskbannerStorage::loadActiveRun(0)) state.SkipWithError("not loaded");
  }
}
BENCHMARK(saveRunAndTakeItUp)->Unit(benchmark::kMicrosecond);

void payloadThereAndBack(benchmark::State& state) {
  const engine::Bytes save = sampleSave(pegs);
  const SavePayload payload{.version = 4,
                            .slots = {{{save, {}, {}}, {save, {}, {}}, {save, {}, {}}}}};
  for (auto _ : state) benchmark::DoNotOptimize(SavePayload::read(payload.write()));
}
BENCHMARK(payloadThereAndBack)->Unit(benchmark::kMicrosecond);

}  // namespace
