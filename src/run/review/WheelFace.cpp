#include "app/events/OpenMenus.h"
#include "app/events/Subscriptions.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/TextId.h"
#include "engine/animation/Animator.h"
#include "engine/data/Calls.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "engine/ui/PointerLean.h"
#include "menus/front/Transition.h"
#include "run/review/RunReviewWheel.h"

namespace N_game {
namespace {

constexpr float lastHalfTurn = 180;  // degrees that are left
constexpr float comesDown = 0.65f;   // seconds, from where it hangs while somebody talks
constexpr int beforeTheHouse = 60;   // added to its pictures' order in front of the valance

// What a panel of one quality gives, and the light that it stands in.
struct WheelPrize {
  static void describe(engine::Describe<WheelPrize>& type) {
    type.required("name", &WheelPrize::name)
        .required("says", &WheelPrize::says)
        .required("color", &WheelPrize::color)
        .required("face", &WheelPrize::face)
        .field("eachSays", &WheelPrize::eachSays);
  }
  TextId name, says;
  engine::Color color;
  int face = 0;                  // that the wheel makes about it
  std::vector<TextId> eachSays;  // in place of `says`: a text for each panel in turn
};

// The wheel's show: lamps run around its rim as fast as it turns, the audience leans in for the
// last half turn, and a sign names whatever the pointer shows, or the player points at.
class WheelFace final : public engine::Component {
 public:
  using Self = WheelFace;
  using Lamp = engine::Ref<engine::SpriteRenderer>;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("wheel", &Self::_wheel)
        .required("animator", &Self::_animator)
        .required("pointer", &Self::_pointer)
        .required("pointerTip", &Self::_pointerTip)
        .required("face", &Self::_face)
        .required("lamps", &Self::_lamps)
        .required("lights", &Self::_lights)
        .required("sign", &Self::_sign)
        .required("signName", &Self::_signName)
        .required("signText", &Self::_signText)
        .required("prizes", &Self::_prizes)
        .field("onTurn", &Self::_onTurn)
        .field("onLastHalfTurn", &Self::_onLastHalfTurn)
        .field("onStand", &Self::_onStand)
        .field("onStandEmpty", &Self::_onStandEmpty)
        .check<&Self::check>();
  }

 protected:
  void onStart() override { _angle = _wheel->object().angle(); }
  void onDisabled() override {
    look(1, engine::Vec2(0));
    stepBack();
  }
  void onLateFrame(float time) override {
    const float speed = measure(time);
    follow(speed);
    const bool isTalking = OpenMenus::isAny(Menu::Talk);
    _animator->setBool("Away", isTalking && _moment == Moment::Waits);
    _pointerTip->setAngle(_pointer->angle());
    makeFace();
    runLamps(speed, time);
    shine();
    if (_moment != Moment::Waits) _sinceTurn += time;
    if (isInFront()) {
      stepForward();
    } else {
      stepBack();
    }
    lean(time);
  }

 private:
  enum class Moment { Waits, Turns, TurnsLast, Stands };

  void check(const engine::Value& where) const {
    if (_prizes.size() != 4) where.fail("a wheel has four kinds of prizes");
  }

  float measure(float time) {
    const float angle = _wheel->object().angle();
    const float turned = std::abs(std::remainder(angle - std::exchange(_angle, angle), 360.0f));
    return time > 0 ? turned / time : 0;
  }

  void follow(float speed) {
    if (_wheel->isSpinComplete()) {
      if (_moment == Moment::Stands) return;
      _moment = Moment::Stands;
      stepForward();
      _wheel->panelBelowPointer().present(beforeTheHouse + 45);
      if (_wheel->panelBelowPointer().getCurrentQuality() > 0) return _onStand();
      _onStandEmpty();
    } else if (_moment == Moment::Waits || _moment == Moment::Stands) {
      if (speed <= 0) return;
      _moment = Moment::Turns;
      _onTurn();
    } else if (_moment == Moment::Turns && _wheel->degreesLeft() < lastHalfTurn) {
      _moment = Moment::TurnsLast;
      _onLastHalfTurn();
    }
  }

  // Every third lamp burns, and the light goes around; where the wheel stands, all of them cheer.
  void runLamps(float speed, float time) {
    constexpr float idle = 2.5f, fastest = 16, chain = 3, cheers = 5;
    const bool stands = _moment == Moment::Stands;
    const float goal = stands ? cheers : std::clamp(speed / 20, idle, fastest);
    _run = std::fmod(_run + goal * time, chain * 2);
    for (std::size_t i = 0; i < _lamps.size(); ++i) {
      const float place = std::fmod(static_cast<float>(i) + chain * 2 - _run, chain);
      const float near = std::min(place, chain - place);
      const float light = stands ? 0.65f + 0.35f * std::sin(_run * 2.1f) : 1.15f - near;
      engine::Color color = _lamps[i]->color();
      color.a = std::clamp(light, 0.0f, 1.0f);
      _lamps[i]->setColor(color);
    }
  }

  // It watches the pointer, nods with every click, and has an opinion on the last one.
  void makeFace() {
    constexpr int watches = 1, holdsItsBreath = 2;
    const int prize = _wheel->panelBelowPointer().getCurrentQuality();
    const int faces[] = {0, watches, holdsItsBreath, _prizes[prize].face};
    _face->setFrame(faces[static_cast<int>(_moment)]);
    _face->object().setAngle(std::remainder(_pointer->angle(), 360.0f) / 3);
  }

  void shine() {
    const RunReviewPanel* shown = &_wheel->panelBelowPointer();
    const bool isPointedAt = std::ranges::any_of(
        _wheel->panels(), [&](const auto& panel) { return panel->isPointedAt(); });
    for (const auto& panel : _wheel->panels()) {
      if (_moment == Moment::Waits && panel->isPointedAt()) shown = panel.get();
    }
    const int quality = shown->getCurrentQuality();
    if (shown != std::exchange(_shown, shown)) _signQuality = -1;
    const WheelPrize& prize = _prizes[quality];
    for (const Lamp& light : _lights) {
      engine::Color color = prize.color;
      color.a = light->color().a;
      light->setColor(color);
    }
    const bool isShown = _moment != Moment::Waits || isPointedAt;
    _sign->setActive(isShown && isCurtainOpen() && !OpenMenus::isAny(Menu::Talk));
    if (quality == _signQuality) return;
    _signQuality = quality;
    _signName->setText(sceneText(prize.name));
    _signText->setText(sceneText(saysOf(*shown)));
  }

  const TextId& saysOf(const RunReviewPanel& panel) const {
    const WheelPrize& prize = _prizes[panel.getCurrentQuality()];
    if (prize.eachSays.empty()) return prize.says;
    const auto& panels = _wheel->panels();
    const auto place =
        std::ranges::find_if(panels, [&](const auto& one) { return &*one == &panel; });
    return prize.eachSays[(place - panels.begin()) % std::ssize(prize.eachSays)];
  }

  static bool isCurtainOpen() {
    const Transition* curtain = Transition::singleton();
    return !curtain || curtain->state() == Transition::E_State::Open;
  }
  bool isShow() const {
    return _moment != Moment::Waits && _sinceTurn > comesDown && isCurtainOpen();
  }

  // Also while the host speaks of it, and it hangs among the valance's tassels
  bool isInFront() const {
    return isCurtainOpen() && (!_behind.empty() || OpenMenus::isAny(Menu::Talk) || isShow());
  }

  // In front of valance and lanterns
  void stepForward() {
    if (!_behind.empty()) return;
    for (engine::Drawable* picture : object().getAllInChildren<engine::Drawable>()) {
      if (picture->object().layer() != object().layer()) continue;
      _behind.emplace_back(picture, picture->order());
      picture->setOrder(picture->order() + beforeTheHouse);
    }
  }
  void stepBack() {
    for (const auto& [picture, order] : std::exchange(_behind, {})) {
      if (picture) picture->setOrder(order);
    }
  }

  // The whole house leans toward the wheel, as far as leaves room below it for its sign and for
  // what the host says.
  void lean(float time) {
    constexpr float turnZoom = 1.1f, closeZoom = 1.18f, talkZoom = 1.12f;
    constexpr float turnAbove = -1.1f, talkAbove = -3.2f;  // the wheel's middle
    const bool isTalking = OpenMenus::isAny(Menu::Talk);
    // Not over the line that the host has begun
    const bool isNear = isShow() && !(_moment == Moment::Turns && isTalking);
    const bool isClose = isNear && _moment != Moment::Turns;
    const float nearZoom = isTalking ? talkZoom : isClose ? closeZoom : turnZoom;
    const float above = isTalking ? talkAbove : turnAbove;
    const float zoom = isNear ? nearZoom : 1;
    const engine::Vec2 place(object().worldPosition());  // where it hangs, also while it is away
    const engine::Vec2 goal = isNear ? place + engine::Vec2(0, above) : engine::Vec2(0);
    const float share = 1 - std::exp(-(isClose ? 3.2f : 4.5f) * time);
    _zoom += (zoom - _zoom) * share;
    _aside += (goal - _aside) * share;
    look(_zoom, _aside);
  }

  void look(float zoom, engine::Vec2 aside) {
    for (engine::Camera* camera : engine::Camera::all()) {
      if (!camera->sees(object())) continue;
      camera->setZoom(zoom);
      if (auto* lean = camera->object().get<engine::PointerLean>()) lean->setAside(aside);
      return;
    }
  }

  // Authored
  engine::Ref<RunReviewWheel> _wheel;
  engine::Ref<engine::Animator> _animator;                 // told by "Away" that somebody talks
  engine::Ref<engine::SceneObject> _pointer, _pointerTip;  // the tip bends as far again
  Lamp _face;                                              // one frame for each mood
  std::vector<Lamp> _lamps;                                // around the rim
  std::vector<Lamp> _lights;                               // take the prize's colour
  engine::Ref<engine::SceneObject> _sign;
  engine::Ref<engine::TextRenderer> _signName, _signText;
  std::vector<WheelPrize> _prizes;  // by quality
  engine::Calls<> _onTurn, _onLastHalfTurn, _onStand, _onStandEmpty;

  // Running
  Moment _moment = Moment::Waits;
  float _sinceTurn = 0;                                                // seconds
  std::vector<std::pair<engine::Ref<engine::Drawable>, int>> _behind;  // and their order there
  float _angle = 0;
  float _run = 0;                          // lamps that the light has passed
  const RunReviewPanel* _shown = nullptr;  // on the sign
  int _signQuality = -1;
  float _zoom = 1;
  engine::Vec2 _aside{0};
};
const engine::Registered<WheelFace> registered{"WheelFace"};

}  // namespace
}  // namespace N_game
