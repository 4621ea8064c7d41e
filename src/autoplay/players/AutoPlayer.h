#pragma once

#include <optional>
#include <span>
#include <vector>

#include "autoplay/players/FindJudge.h"
#include "engine/data/Enum.h"
#include "engine/input/InputSource.h"
#include "engine/system/Random.h"
#include "run/map/MapRoom.h"

namespace N_game {

class AbilityInstance;
class PegState;

// The careless one points at some monster and lets go. The careful one first looks at what the row
// of dots says of a few shots and takes the best. It drinks before the jars are gone, keeps its
// skills for when they count, and leaves finds that would make it weaker.
// The blind one aims at nobody, to show what the game gives for nothing.
ENGINE_ENUM(E_Care, int, Careless, Careful, Blind)

// Plays a run by keys and mouse alone.
class AutoPlayer {
 public:
  AutoPlayer(E_Care care, std::uint32_t seed, engine::ScriptedHands& hands)
      : _care(care), _random(seed), _hands(hands) {}

  void frame();  // before the game's own
  static bool isReadyToShoot();

 private:
  struct Shot {
    engine::Vec3 point{0};  // for the hero to fly through
    float worth = 0;
    int target = -1;                   // the peg that it is for; or nobody
    std::optional<engine::Vec3> seen;  // where that was a moment ago
  };

  bool isCareful() const { return _care == E_Care::Careful; }
  bool happens(float timesASecond) { return _random.unit() < timesASecond / 60; }

  // In the ballista
  void aim();
  bool leads(Shot& shot);
  void countShotsInVain(const std::vector<const PegState*>& monsters);
  void thinkOfShots();
  void thinkOfDoors();
  float worthOfDoor(MapRoom::E_Exit exit) const;
  float worthOfPreview() const;
  static float worthOf(const PegState& peg);
  static float costOfBump(const PegState& peg);
  static float worthOfJar(const PegState& peg);
  static float worthOfSprouts(std::span<const engine::Vec3> flight);
  static float worthOfBounce(const PegState& from, const engine::Vec3& way);
  void pointAt(const engine::Vec3& place);
  engine::Vec3 somewhere();

  void useSkills(bool isFlying);
  bool wants(const AbilityInstance& skill, bool isFlying);
  void goOn();  // in menus and dialogs

  E_Care _care;
  engine::RealRandom _random;
  FindJudge _finds;
  engine::ScriptedHands& _hands;
  std::vector<Shot> _shots;  // that it thinks of, until one is taken
  std::size_t _next = 0;     // to look at
  int _shotsInVain = 0;      // in a row that changed no monster's health
  float _healthOfMonsters = 0;
  int _wait = 0;   // frames until the hands do more
  int _steps = 0;  // in the menu that is open
  std::optional<engine::Key> _held;
  int _holdFor = 0;  // frames
};

}  // namespace N_game
