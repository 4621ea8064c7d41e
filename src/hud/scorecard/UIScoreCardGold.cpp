#include "engine/data/Calls.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/TextRenderer.h"
#include "hud/scorecard/CountUp.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Counts up to the run's gold.
class UIScoreCardGold final : public engine::Component {
 public:
  static void describe(engine::Describe<UIScoreCardGold>& type) {
    using Self = UIScoreCardGold;
    type.base<engine::Component>()
        .required("countUpCurve", &Self::_countUpCurve)
        .required("goldText", &Self::_goldText)
        .field("onCountUpCompleted", &Self::_onCountUpCompleted)
        .field("goldCountUpSound", &Self::_goldCountUpSound)
        .method("startCountUp", &Self::startCountUp)
        .check<&Self::check>();
  }

 protected:
  void onCreated() override { _countUp.curve = _countUpCurve; }
  void onEnabled() override { show(0); }
  void onFrame(float time) override {
    if (!_countUp.isRunning) return;
    _countUp.seconds += time;
    const int whole = Profile::singleton()->loot();
    const int gold = _countUp.between(0, whole);
    show(gold);
    _countUp.isRunning = gold != whole;
    if (!_countUp.isRunning) _onCountUpCompleted();
  }

 private:
  void check(const engine::Value& where) const {
    if (!CountUp::endsWhole(_countUpCurve)) where.fail("the countUpCurve must end at 1");
  }
  void startCountUp() {
    _countUp.begin();
    if (AudioMan* audio = AudioMan::singleton()) audio->playSFXClip(_goldCountUpSound);
  }
  void show(int gold) { _goldText->setText("<c=gold-victory>$" + std::to_string(gold)); }

  // Authored
  engine::KeyedCurve _countUpCurve;
  engine::Ref<engine::TextRenderer> _goldText;
  engine::Calls<> _onCountUpCompleted;
  const engine::SoundClip* _goldCountUpSound = nullptr;

  // Running
  CountUp _countUp;
};
const engine::Registered<UIScoreCardGold> registered{"UIScoreCardGold"};

}  // namespace
}  // namespace N_game
