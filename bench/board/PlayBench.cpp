#include <benchmark/benchmark.h>

#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/population/PegPlaceholder.h"
#include "heroes/HeroBase.h"
#include "heroes/buffs/BuffMan.h"
#include "play/Player.h"

// The real game played on its largest board: a whole frame but for its drawing takes at most 150
// µs, whether the preview follows the aim or the hero flies.

using namespace N_game;

namespace {

class Timer {
 public:
  template <class Action>
  void measure(const Action& action) {
    const auto start = std::chrono::steady_clock::now();
    action();
    _seconds += std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count();
    ++_count;
  }
  int count() const { return _count; }
  double microseconds() const { return _count ? _seconds / _count * 1e6 : 0; }

 private:
  double _seconds = 0;
  int _count = 0;
};

// Turns the ballista to and fro for a second and shoots, for as long as it takes.
void playOn(benchmark::State& state, Player& player) {
  engine::ScriptedHands& hands = player.bed->hands;
  Timer aiming, flying, between;
  int frame = 0;
  for (auto _ : state) {
    const HeroBase* hero = ObjectMan::getHeroBase();
    const bool isFlying = hero && hero->isActive();
    const bool isAiming = !isFlying && player.isIn<StatePlaying>();
    if (!isFlying && ++frame % 30 == 0) {
      const bool isRight = frame % 60;
      hands.release(isRight ? engine::Key::A : engine::Key::D);
      hands.press(isRight ? engine::Key::D : engine::Key::A);
      if (!isRight) hands.tap(engine::Key::Space);
    }
    Timer& timer = isFlying ? flying : isAiming ? aiming : between;
    timer.measure([&] { player.bed->frames(); });
  }
  state.counters["aiming_us"] = aiming.microseconds();
  state.counters["flying_us"] = flying.microseconds();
  state.counters["between_us"] = between.microseconds();
  state.counters["flown"] = flying.count();
}

void frameOfPlay(benchmark::State& state) {
  Player player(Player::OnBoard{"Practice"});
  if (!player.reaches<StatePlaying>()) return state.SkipWithError("the board doesn't begin");
  playOn(state, player);
}
BENCHMARK(frameOfPlay)->Unit(benchmark::kMicrosecond)->Iterations(20000);

// Thirty monsters of all kinds, each with a buff: with their casts and the panels beside the board
// a frame of flight takes less than 100 µs.
void frameAmongMonsters(benchmark::State& state) {
  Player player(Player::OnBoard{"Meadow"});
  if (!player.reaches<StatePlaying>()) return state.SkipWithError("the board doesn't begin");
  std::vector<const PegDefinition*> kinds = player.bed->content.all<PegDefinition>();
  std::erase_if(kinds, [](const auto* kind) {
    return !kind->isMonster || !kind->prefab || kind->requiresPath;
  });
  const auto* poison = player.bed->content.find<BuffDefinition>("Queasy");
  BoardActor* hero = ObjectMan::getHeroActor();
  for (int i = 0; i < 30; ++i) {
    const engine::Vec3 place(i % 6 * 20 - 50, 30 + i / 6 * 12, 0);
    const PegState& monster = PegPlaceholder::createPegHelper(*kinds[i % kinds.size()], 1000 + i,
                                                              nullptr, place, "", {}, {});
    BuffMan::applyBuff(poison, "", hero, hero, monster.boardActor(), 0, 1);
  }
  playOn(state, player);
  state.counters["pegs"] = ObjectMan::getPegCount();
}
BENCHMARK(frameAmongMonsters)->Unit(benchmark::kMicrosecond)->Iterations(10000);

}  // namespace
