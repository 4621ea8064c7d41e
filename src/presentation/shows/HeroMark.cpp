#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/draw/Ribbon.h"
#include "heroes/HeroModel.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

using engine::Vec3;

// Where the hero takes his bow. His body stays where the last blow has left it; his picture hangs
// there on a hook until it is let go, falls onto this mark, and from then on does as the mark does.
class HeroMark final : public engine::Component {
 public:
  static void describe(engine::Describe<HeroMark>& type) {
    type.base<engine::Component>()
        .required("rope", &HeroMark::_rope)
        .required("hook", &HeroMark::_hook)
        .required("fallTime", &HeroMark::_fallTime)
        .field("looksToEnd", &HeroMark::_looksToEnd)
        .method("hang", &HeroMark::hang)
        .method("letGo", &HeroMark::letGo)
        .method("tell", &HeroMark::tell);
  }

  void hang() {
    _hero = ObjectMan::getHeroModel();
    if (!_hero) return;
    leaveBallista();
    _events.join<&HeroMark::leaveBallista>(E_GameEvent::EGE_HeroLoadedInLauncher, this);
    // He hangs no lower than the rope was authored: nobody would see him there. One who has landed
    // hangs where the rope is.
    Vec3 place = _hero->object().worldPosition();
    const Vec3 hook = _hook->worldPosition();
    if (place.y < 0) place.x = hook.x;
    place.y = std::max(place.y, hook.y);
    _rope->setWorldPosition(_rope->worldPosition() + place - hook);
    _rope->setActive(true);
    _size = std::abs(_hero->object().scale().y);
    _hero->setFlipEnabled(false);
    _hero->setWobbleEnabled(false);
    _hero->setWindup(false);
    for (auto* trail : _hero->object().getAllInChildren<engine::Ribbon>()) trail->setEnabled(false);
    for (const BuffDefinition* look : _looksToEnd) {
      BuffMan::removeBuff({.definition = look, .target = ObjectMan::getHeroActor()});
    }
  }
  // Poison may win while he sits in the ballista, or is on his way there from below the floor.
  void leaveBallista() {
    _hero->finishLaunchFromBallista();
    tell("RollUp");
  }
  void letGo() {
    _from = _hook->worldPosition();
    _fallen = 0;
    _isFalling = true;
  }
  void tell(const std::string& trigger) {
    if (_hero) _hero->setAnimatorTriggerFromAbility(trigger);
  }

 protected:
  void onLateFrame(float time) override {
    if (!_hero) return;
    if (_isFalling) _fallen = std::min(1.0f, _fallen + time / _fallTime);
    const Vec3 mark = object().worldPosition();
    const Vec3 place = _isFalling ? Vec3(glm::mix(_from.x, mark.x, _fallen),
                                         glm::mix(_from.y, mark.y, _fallen * _fallen), mark.z)
                                  : _hook->worldPosition();
    engine::SceneObject& picture = _hero->object();
    picture.setWorldPosition(place);
    picture.setWorldRotation(_isFalling ? object().worldRotation() : _hook->worldRotation());
    picture.setScale(glm::mix(Vec3(1), object().scale(), _fallen) * _size);
  }

 private:
  // Authored
  engine::Ref<engine::SceneObject> _rope;          // swings
  engine::Ref<engine::SceneObject> _hook;          // at its end
  float _fallTime = 0;                             // seconds
  std::vector<const BuffDefinition*> _looksToEnd;  // that would spoil his bow

  // Running
  engine::Ref<HeroModel> _hero;
  Vec3 _from{0};
  float _size = 1;
  float _fallen = 0;  // from 0 to 1
  bool _isFalling = false;
  Subscriptions _events;
};
const engine::Registered<HeroMark> registered{"HeroMark"};

}  // namespace
}  // namespace N_game
