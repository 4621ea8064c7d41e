#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/texts/DKStringTable.h"
#include "engine/objects/Component.h"
#include "engine/sound/SoundClip.h"
#include "engine/text/TextRenderer.h"
#include "presentation/sound/AudioMan.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

// Lets the map say which puzzle or challenge begins: its kind, and its rules one after another.
class UIMapDailyStringHelper final : public engine::Component {
 public:
  using Self = UIMapDailyStringHelper;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("title", &Self::_title)
        .required("ruleTexts", &Self::_ruleTexts)
        .required("audioClips", &Self::_audioClips)
        .method("playRevealAudioClip", &Self::playRevealAudioClip)
        .check<&Self::check>();
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::init>(E_GameEvent::EGE_StringTablesLoaded, this);
    init();
  }
  void onDisabled() override { _events.leave(); }

 private:
  void check(const engine::Value& where) const {
    if (_audioClips.size() != _ruleTexts.size()) where.fail("each of the ruleTexts needs a clip");
  }

  void init() {
    const RunDetails* run = Profile::singleton()->activeRunDetails();
    if (!run || run->type() == E_RunType::Normal) return;
    _title->setText(sceneText(run->type() == E_RunType::DailyPuzzle
                                  ? "S_title_runtype_DailyPuzzle_entry_name"
                                  : "S_title_runtype_WeeklyChallenge_entry_name"));
    const std::vector<std::string> lines = run->getModifierStringIds();
    for (std::size_t i = 0; i < _ruleTexts.size(); ++i) {
      _ruleTexts[i]->setText(i < lines.size() ? lines[i] : "");
      _ruleTexts[i]->object().setActive(i < lines.size());
    }
  }

  void playRevealAudioClip(int index) {
    if (_ruleTexts[index]->text().empty()) return;
    AudioMan::singleton()->playSFXClip(_audioClips[index], 1, 1, 0.7f, false);
  }

  engine::Ref<engine::TextRenderer> _title;
  std::vector<engine::Ref<engine::TextRenderer>> _ruleTexts;
  std::vector<const engine::SoundClip*> _audioClips;  // one for each rule
  Subscriptions _events;
};
const engine::Registered<UIMapDailyStringHelper> registered{"UIMapDailyStringHelper"};

}  // namespace
}  // namespace N_game
