#include "app/GameEventDispatcher.h"
#include "app/flow/StatePlaying.h"
#include "board/Game.h"
#include "board/ObjectMan.h"
#include "engine/animation/AnimationPlayer.h"
#include "heroes/HeroBase.h"
#include "physics/BallLauncher.h"
#include "physics/SimVisualizer.h"
#include "play/Player.h"

using namespace N_game;
using engine::Vec3;
using enum SimVisualizer::E_SimDataType;

namespace {

// What a shot meets first.
class FirstContact : public engine::Living {
 public:
  explicit FirstContact(EnginePhysicsObject& hero) : _hero(&hero) {
    hero.addOnEnterListener(listener());
  }
  ~FirstContact() override { _hero->removeOnEnterListener(listener()); }
  void onEnter(const CollisionInfo& info) {
    if (!contact) contact = info;
  }
  std::optional<CollisionInfo> contact;

 private:
  EnginePhysicsObject::OnEnterDelegate listener() {
    return EnginePhysicsObject::OnEnterDelegate::to<&FirstContact::onEnter>(this);
  }
  engine::Ref<EnginePhysicsObject> _hero;
};

class Preview : public testing::Test {
 protected:
  Preview() {
    EXPECT_TRUE(player.reaches<StatePlaying>());
    preview = player.bed->engine->findAll<SimVisualizer>(true).at(0);
    launcher = player.bed->engine->findAll<BallLauncher>().at(0);
  }

  void aim(float angle) {
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_RequestPerformPreCalcTrajectories, angle);
    preview->object().setActive(true);
    preview->forceRefresh();
    do player.bed->frames();
    while (!preview->SD(Online).isComplete());
  }

  std::optional<CollisionInfo> shoot() {
    FirstContact first(*ObjectMan::getHeroBase()->physics());
    Game::singleton()->fireBall(launcher->getLaunchPosition(),
                                launcher->getLaunchDirection() * launcher->getLaunchSpeed());
    while (ObjectMan::getHeroBase()->isActive() && !first.contact) player.bed->frames();
    Game::singleton()->removeBall();
    return first.contact;
  }

  Player player{Player::OnBoard{"Practice"}};
  SimVisualizer* preview = nullptr;
  BallLauncher* launcher = nullptr;
};

}  // namespace

TEST_F(Preview, TellsWhatTheShotWillMeetFirst) {
  for (auto* a : player.bed->engine->findAll<engine::AnimationPlayer>(true)) if (a->object().name()=="Glider"||a->object().name().find("Carousel")==0) a->setSpeed(0);
  int same = 0, other = 0;
  float worst = 0, worstCap = 0, worstCap2=0;
  for (int i = 0; i < 1000; ++i) {
    const float angle = -103 + 206 * (i + 0.5f) / 1000;
    aim(angle);
    const auto data = preview->SD(Online);
    const auto shown = data.end;
    const auto met = shoot();
    if (shown.has_value() != met.has_value() || (shown && !(shown->other == met->other))) {
      printf("%g %s %s\n", angle, shown && shown->other ? shown->other->object().name().c_str() : "-",
             met ? met->other->object().name().c_str() : "-");
      ++other;
      continue;
    }
    ++same;
    if (!shown) continue;
    const Vec3 point = shown->heroPosition - shown->normal * (1.5f + shown->distance);
    worst = std::max(worst, glm::distance(point, met->contact.position));
    float c = glm::distance(data.dataPoints[data.lastDot], shown->heroPosition);
    if (c > 1) printf("cap %g %s %g d=%g\n", angle, shown->other->object().name().c_str(), c, shown->distance);
    worstCap = std::max(worstCap, c);
  }
  printf("%d %d worst %g cap %g\n", same, other, worst, worstCap);
}
