#include <set>

#include "autoplay/Meeting.h"
#include "board/population/PegPlaceholder.h"
#include "physics/PreviewBed.h"
#include "physics/preview/SimBoard.h"
#include "physics/world/PhysicsWorld.h"
#include "run/definitions/SimParams.h"

using namespace N_game;
using engine::Vec3;

namespace {

// Of half a degree each: a player aims more finely.
constexpr int leastAims = 2;
constexpr float degreesApart = 0.5f;

struct Shot {
  Vec3 from, impulse;
};

struct Place {
  Vec3 position;
  bool isForMonsters = false;
  int aims = 0;  // that lead straight there
};

struct Drawn {
  Vec3 position;
  float radius = 0;
};

// Whatever else stands on a board is gone once it was hit.
bool standsInTheWay(const EnginePhysicsObject& body) {
  static const std::set<std::string> kinds = {"SmallPeg", "Peg",    "LargePeg",
                                              "HugePeg",  "Plank",  "Tile",
                                              "Wedge",    "Bumper", "PegForTheBell"};
  const auto* peg = body.object().getInParents<PegInitializer>();
  return peg && kinds.contains(peg->definition()->name());
}

class Reach : public testing::Test {
 protected:
  Reach() {
    for (float angle = BallLauncher::MIN_ANGLE; angle <= BallLauncher::MAX_ANGLE;
         angle += degreesApart) {
      range.launcher->sampleAnimationAtAngle(angle);
      shots.push_back({range.launcher->getLaunchPosition(),
                       range.launcher->getLaunchDirection() * range.launcher->getLaunchSpeed()});
    }
  }

  std::vector<Place> placesOn(const std::string& scene) {
    range.bed.open(scene);
    std::vector<Place> places;
    for (const auto* place : range.bed.engine->findAll<PegPlaceholder>()) {
      if (place->isPathBound()) continue;
      places.push_back({place->object().worldPosition(), place->containsSize(E_PegSize::Large)});
    }
    SimBoard board("REACH");
    for (auto* body : range.bed.engine->findAll<EnginePhysicsObject>()) {
      if (standsInTheWay(*body)) board.add(*body);
    }
    for (const Shot& shot : shots) countAims(places, shot, board);
    return places;
  }

  // Whatever place isn't aimed at may hold a peg that always returns.
  static void countAims(std::vector<Place>& places, const Shot& shot, SimBoard& board) {
    constexpr float monsterRadius = 5, pegRadius = 3;
    std::vector<Place*> met;
    bool isStopped = false;
    board.launchHero(*ObjectMan::getHeroBase()->physics(), shot.from, shot.impulse);
    while (!isStopped && !board.fly(2 * N_physics::PhysicsWorld::substepDuration) &&
           isOnBoard(board)) {
      for (Place& place : places) {
        const float distance =
            glm::distance(board.heroPosition(), place.position) - SimParams::ballRadius();
        if (distance < monsterRadius && !std::ranges::count(met, &place)) met.push_back(&place);
        isStopped |= distance < pegRadius;
      }
    }
    for (Place* place : met) ++place->aims;
  }

  static bool isOnBoard(const SimBoard& board) {
    return board.heroPosition().y > 10 && std::abs(board.heroPosition().x) < 58;
  }

  // Of round pegs, and of what may come to the places for others, as it is drawn.
  std::vector<Drawn> drawnOn(const std::string& scene) {
    constexpr float monster = 7, jar = 4;
    range.bed.open(scene);
    std::vector<Drawn> all;
    for (const auto* place : range.bed.engine->findAll<PegPlaceholder>()) {
      if (place->isPathBound()) continue;
      all.push_back(
          {place->object().worldPosition(), place->containsSize(E_PegSize::Large) ? monster : jar});
    }
    for (const auto* peg : range.bed.engine->findAll<PegInitializer>()) {
      if (!peg->object().get<engine::SphereCollider>()) continue;
      all.push_back({peg->object().worldPosition(), peg->definition()->radius()});
    }
    return all;
  }

  PreviewBed range;
  std::vector<Shot> shots;
};

}  // namespace

// Where only a lucky bounce leads, the last monster is a bore. Bosses are another matter.
TEST_F(Reach, EveryMonsterStandsWhereAShotCanGo) {
  for (const std::string& scene : boardsOf(range.bed.content)) {
    if (scene.starts_with("board_boss_")) continue;
    for (const Place& place : placesOn(scene)) {
      if (!place.isForMonsters) continue;
      EXPECT_GE(place.aims, leastAims)
          << scene << ": " << place.position.x << ' ' << place.position.y;
    }
  }
}

TEST_F(Reach, NothingLiesOnItsNeighbor) {
  for (const std::string& scene : boardsOf(range.bed.content)) {
    if (scene.starts_with("board_boss_")) continue;
    const std::vector<Drawn> all = drawnOn(scene);
    for (auto one = all.begin(); one != all.end(); ++one) {
      for (auto other = all.begin(); other != one; ++other) {
        EXPECT_GE(glm::distance(one->position, other->position), one->radius + other->radius)
            << scene << ": " << one->position.x << ' ' << one->position.y << " and "
            << other->position.x << ' ' << other->position.y;
      }
    }
  }
}
