#include "board/floor/FinalLeap.h"

#include <algorithm>
#include <cmath>

#include "app/events/E_GameEvent.h"
#include "app/events/OpenMenus.h"
#include "app/input/Control.h"
#include "board/ObjectMan.h"
#include "engine/objects/Engine.h"
#include "engine/system/Clock.h"
#include "heroes/HeroBase.h"
#include "heroes/items/LootChest.h"
#include "physics/world/EnginePhysicsObject.h"
#include "physics/world/SimulationTime.h"
#include "presentation/camera/CameraController.h"
#include "run/definitions/SimParams.h"

namespace N_game {
namespace {

using engine::Vec2;
using engine::Vec3;

const engine::Registered<FinalLeap> registered{"FinalLeap"};

constexpr const char* clockId = "FINAL_LEAP";
// Times the usual speed, while the chests come up: they wait for whoever holds the play longer.
constexpr float hover = 0.25f;
constexpr float longestRise = 3;   // seconds
constexpr float eyeSpeed = 90;     // a second, by keys or stick
constexpr float halfStage = 62;    // what is pressed further out is a button
constexpr float leastHeight = 10;  // above which there is time for a leap
constexpr float fastest = 160;     // across
constexpr float echo = 0.2f;       // seconds, in which a click was still meant for the flight

std::vector<Vec3> placesOfChests() {
  std::vector<Vec3> places;
  for (const LootChest* chest : engine::current().findAll<LootChest>()) {
    places.push_back(chest->object().worldPosition());
  }
  return places;
}

bool isInTheAir() {
  const HeroBase* hero = ObjectMan::getHeroBase();
  return hero && hero->isActive() && hero->object().worldPosition().y > leastHeight;
}

}  // namespace

void FinalLeap::describe(engine::Describe<FinalLeap>& type) {
  type.base<engine::Component>()
      .required("marker", &FinalLeap::_marker)
      .required("lesson", &FinalLeap::_lesson)
      .required("delay", &FinalLeap::_delay)
      .required("patience", &FinalLeap::_patience)
      .required("height", &FinalLeap::_height);
}

std::optional<Vec3> FinalLeap::placeInMind() {
  for (const FinalLeap* one : engine::current().findAll<FinalLeap>()) {
    if (one->_inMind) return one->_inMind;
  }
  return {};
}

void FinalLeap::onEnabled() {
  _events.join<&FinalLeap::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted, this);
  _events.join<&FinalLeap::onLanded>(E_GameEvent::EGE_HeroReachedFinalePlatform, this);
}

void FinalLeap::onDisabled() {
  close();
  _events.leave();
}

void FinalLeap::onFinaleStarted() {
  _goal.reset();
  if (isInTheAir() && placesOfChests().size() > 1) start(offer());
}

void FinalLeap::onLanded() {
  close();
  _goal.reset();
}

engine::Routine FinalLeap::offer() {
  SimulationTime::removeSuperModifier();
  SimulationTime::addTimeScaleModifier(clockId, hover);
  co_await engine::seconds(_delay);
  co_await OpenMenus::allClosed(Menu::Fall | Menu::Show | Menu::Pausing);
  const engine::Clock& clock = engine::services().clock;
  for (float waited = 0; !isStageUp() && waited < longestRise; waited += clock.frameTime()) {
    co_await engine::nextFrame();
  }
  if (isInTheAir() && isStageUp()) open();
  for (float waited = 0; _inMind && waited < _patience; waited += clock.frameTime()) {
    co_await engine::nextFrame();
    if (OpenMenus::isAny()) continue;
    look(clock.frameTime());
    if (waited > echo && isChosen()) leap();
  }
  close();
}

// The chests rise with this object; after the last board of all they stay away.
bool FinalLeap::isStageUp() const { return object().position().y > -0.5f; }

void FinalLeap::open() {
  SimulationTime::addTimeScaleModifier(clockId, 0);
  _pointer.reset();
  _eye = ObjectMan::getHeroBase()->object().worldPosition().x;
  _inMind = Vec3(0);
  look(0);
  _marker->setActive(true);
  _lesson->setActive(true);
}

void FinalLeap::close() {
  SimulationTime::removeTimeScaleModifier(clockId);
  _inMind.reset();
  if (_marker) _marker->setActive(false);
  if (_lesson) _lesson->setActive(false);
}

// The pointer counts when it has moved, keys and stick go on from there.
void FinalLeap::look(float time) {
  const bool isTouch = Control::getLastActiveDevice() == E_Device::Touch;
  const Vec2 pointer = Control::get2DAction(isTouch ? "TouchPosition" : "MousePosition");
  if (pointer != Vec2(0) && _pointer != pointer) {
    _pointer = pointer;
    _eye = CameraController::ScreenToWorldPoint(pointer).x;
  }
  if (!isTouch) _eye += Control::get2DAction("Aim").x * eyeSpeed * time;
  const auto distance = [&](const Vec3& place) { return std::abs(place.x - _eye); };
  const std::vector<Vec3> places = placesOfChests();
  if (places.empty()) return;
  _inMind = std::ranges::min(places, {}, distance);
  const Vec3 over = _marker->worldPosition();
  _marker->setWorldPosition({_inMind->x, over.y, over.z});
}

bool FinalLeap::isChosen() const {
  return Control::getActionStarted("Launch") && std::abs(_eye) < halfStage;
}

void FinalLeap::leap() {
  _goal = std::exchange(_inMind, std::nullopt);
  EnginePhysicsObject* hero = ObjectMan::getHeroBase()->physics();
  const float rise = std::max(_height - hero->object().worldPosition().y, 6.0f);
  hero->setLinearVelocity({0, std::sqrt(2 * std::abs(SimParams::gravity().y) * rise), 0});
}

void FinalLeap::onFrame(float) {
  if (_goal && ObjectMan::getHeroBase()->isActive()) steer();
}

// What else pulls at the hero on the way doesn't lead it astray.
void FinalLeap::steer() const {
  EnginePhysicsObject& hero = *ObjectMan::getHeroBase()->physics();
  const Vec3 way = *_goal - hero.object().worldPosition();
  Vec3 velocity = hero.getLinearVelocity();
  const float pull = std::max(std::abs(SimParams::gravity().y), 1.0f);
  const float fall = std::sqrt(velocity.y * velocity.y + 2 * pull * std::max(-way.y, 0.0f));
  const float left = std::max((velocity.y + fall) / pull, 0.05f);  // seconds
  velocity.x = std::clamp(way.x / left, -fastest, fastest);
  hero.setLinearVelocity(velocity);
}

}  // namespace N_game
