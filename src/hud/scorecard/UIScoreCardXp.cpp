#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "hud/scorecard/CountUp.h"
#include "presentation/sound/AudioMan.h"

namespace N_game {
namespace {

// Fills the bar of the hero's experience by what this board has brought.
class UIScoreCardXp final : public engine::Component {
 public:
  static void describe(engine::Describe<UIScoreCardXp>& type) {
    using Self = UIScoreCardXp;
    type.base<engine::Component>()
        .required("backFill", &Self::_backFill)
        .required("fill", &Self::_fill)
        .required("xpLabel", &Self::_xpLabel)
        .required("classLabel", &Self::_classLabel)
        .required("countUpCurve", &Self::_countUpCurve)
        .field("xpFillSound", &Self::_xpFillSound)
        .method("startFill", &Self::startFill)
        .check<&Self::check>();
  }

 protected:
  void onCreated() override {
    _countUp.curve = _countUpCurve;
    const HeroState& hero = *ObjectMan::getHeroState();
    _startXp = _totalXp = hero.xpTowardNextLevel();
    _requiredXp = hero.requiredXpForNextLevel();
    _xpLabel->setText("");
    _classLabel->setText(std::string(engine::enumName(hero.getType())).substr(3));  // without EH_
    if (_startXp >= _requiredXp) return;
    fill(*_backFill, _startXp);
    fill(*_fill, _startXp);
  }
  void onEnabled() override {
    _events.join<&UIScoreCardXp::onHeroXpModified>(E_GameEvent::EGE_HeroXpModified, this);
  }
  void onDisabled() override { _events.leave(); }
  void onFrame(float time) override {
    if (!_countUp.isRunning) return;
    _countUp.seconds += time;
    const int xp = _countUp.between(_startXp, _totalXp);
    if (xp < _requiredXp) fill(*_fill, xp);
    if (xp != _totalXp) return;
    _countUp.isRunning = false;
    GameEventDispatcher::fireEvent(E_GameEvent::EGE_XpPresentationCompleted);
  }

 private:
  void check(const engine::Value& where) const {
    if (!CountUp::endsWhole(_countUpCurve)) where.fail("the countUpCurve must end at 1");
  }
  void fill(engine::SceneObject& bar, int xp) const {
    const float part =
        _requiredXp > 0 ? static_cast<float>(xp) / static_cast<float>(_requiredXp) : 0;
    bar.setScale({part, 1, 1});
  }
  void onHeroXpModified(const HeroXpModifiedData& change) {
    _totalXp = std::min(change.totalXp, ObjectMan::getHeroState()->requiredXpForNextLevel());
    _xpLabel->setText("+" + std::to_string(change.delta) + " XP");
    fill(*_backFill, _totalXp);
    start(clearXpLabel(1));
  }
  engine::Routine clearXpLabel(float delay) {
    co_await engine::seconds(delay);
    _xpLabel->setText("");
  }
  void startFill() {
    _countUp.begin();
    if (AudioMan* audio = AudioMan::singleton()) audio->playSFXClip(_xpFillSound);
  }

  // Authored
  engine::Ref<engine::SceneObject> _backFill, _fill;  // at the bar's left end
  engine::Ref<engine::TextRenderer> _xpLabel, _classLabel;
  engine::KeyedCurve _countUpCurve;
  const engine::SoundClip* _xpFillSound = nullptr;

  // Running. Experience within the level that the hero had before the board
  CountUp _countUp;
  int _startXp = 0;
  int _totalXp = 0;
  int _requiredXp = 0;
  Subscriptions _events;
};
const engine::Registered<UIScoreCardXp> registered{"UIScoreCardXp"};

}  // namespace
}  // namespace N_game
