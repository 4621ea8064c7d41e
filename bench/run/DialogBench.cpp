#include <benchmark/benchmark.h>

#include "play/Player.h"
#include "run/dialogs/DialogSequenceDatabase.h"

// Somebody is chosen to speak among 500 in less than 100 microseconds.

using namespace N_game;

namespace {

void chooseAmong500Dialogs(benchmark::State& state) {
  Player player(Player::OnBoard{"Meadow"});
  player.wait([] { return Profile::singleton()->mapState(); });
  Profile& profile = *Profile::singleton();
  for (int i = 0; i < 40; ++i) profile.setRunDialogFilter({"FACT" + std::to_string(i), "true"});

  std::vector<DialogSequenceData> dialogs(500);
  DialogSequenceDatabase::List list;
  for (int i = 0; i < 500; ++i) {
    dialogs[i].category = E_DialogCategory::RunReview;
    dialogs[i].requiredFilters = {{"DepthAtLeast", "1"},
                                  {"Fact" + std::to_string(i % 50), "True"},
                                  {"Fact" + std::to_string(i % 30), "True"}};
    dialogs[i].precludedByFilters = {{"Fact" + std::to_string(i % 60), "False"}};
    list.push_back(&dialogs[i]);
  }
  for (auto _ : state) {
    benchmark::DoNotOptimize(
        DialogSequenceDatabase::getSequenceFromList(list, E_DialogCategory::RunReview));
  }
}
BENCHMARK(chooseAmong500Dialogs);

}  // namespace
