#include <benchmark/benchmark.h>

#include "app/flow/board/StatePlaying.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/population/PegPlaceholder.h"
#include "heroes/HeroBase.h"
#include "heroes/buffs/BuffMan.h"
#include "physics/Shot.h"
#include "play/Player.h"

// The real game played on its largest board: a whole frame but for its drawing takes at most 150
// µs, whether the preview follows the aim or the hero flies. On any machine, however busy, it takes
// so many times as long as bare physics of as many pegs; twice that is a mistake.

using namespace N_game;

namespace {

// By this thread alone: what else the machine does meanwhile doesn't count.
double workedSeconds() {
  timespec time{};
  clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
  return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9;
}

class Timer {
 public:
  template <class Action>
  void measure(const Action& action) {
    const double start = workedSeconds();
    action();
    _seconds += workedSeconds() - start;
    ++_count;
  }
  int count() const { return _count; }
  double microseconds() const { return _count ? _seconds / _count * 1e6 : 0; }

 private:
  double _seconds = 0;
  int _count = 0;
};

// Play and bare physics in turn. The median of many short comparisons counts.
class Yardstick {
 public:
  template <class Action>
  void measure(const Action& frame) {
    _played.measure(frame);
    if (_played.count() % framesBetweenShots == 0) _bare.measure([&] { _board.shoot(); });
    if (_played.count() < framesCompared) return;
    _ratios.push_back(_played.microseconds() / (_bare.microseconds() / framesOfShot));
    _played = _bare = {};
  }
  double timesBare() {
    if (_ratios.empty()) return 0;
    const auto middle = _ratios.begin() + std::ssize(_ratios) / 2;
    std::ranges::nth_element(_ratios, middle);
    return *middle;
  }

 private:
  static constexpr int framesBetweenShots = 50;
  static constexpr int framesCompared = 600;  // a shot and the aiming before it

  BareBoard _board{120, true};
  Timer _played, _bare;
  std::vector<double> _ratios;
};

// Turns the ballista to and fro for a second and shoots, for as long as it takes.
void playOn(benchmark::State& state, Player& player, double usualTimesBare) {
  Yardstick yardstick;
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
    yardstick.measure([&] { timer.measure([&] { player.bed->frames(); }); });
  }
  const double timesBare = yardstick.timesBare();
  state.counters["timesBare"] = timesBare;
  if (timesBare > 2 * usualTimesBare) {
    state.SkipWithError(
        ("a frame takes " + std::to_string(timesBare) + " times bare physics").c_str());
  }
  state.counters["aiming_us"] = aiming.microseconds();
  state.counters["flying_us"] = flying.microseconds();
  state.counters["between_us"] = between.microseconds();
  state.counters["flown"] = flying.count();
}

void frameOfPlay(benchmark::State& state) {
  Player player(Player::OnBoard{"Practice"});
  if (!player.reaches<StatePlaying>()) return state.SkipWithError("the board doesn't begin");
  playOn(state, player, 4.8);
}
BENCHMARK(frameOfPlay)->Unit(benchmark::kMicrosecond)->Iterations(20000);

// Thirty monsters of all kinds, each with a buff: with their casts and the panels beside the board
// a frame of flight takes some 100 µs. None of them ever falls: another balance is no other work.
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
    PegState& monster = PegPlaceholder::createPegHelper(*kinds[i % kinds.size()], 1000 + i, nullptr,
                                                        place, "", {}, {});
    monster.getStat(Stat::E_Type::MaxHealth)->setBaseValue(1e7f);
    monster.setHealth(1e7f);
    BuffMan::applyBuff(poison, "", hero, hero, monster.boardActor(), 0, 1);
  }
  playOn(state, player, 8.0);
  state.counters["pegs"] = ObjectMan::getPegCount();
}
BENCHMARK(frameAmongMonsters)->Unit(benchmark::kMicrosecond)->Iterations(10000);

}  // namespace
