#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/TextId.h"
#include "hud/frame/FritzText.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

// Says where in the run this board lies.
class UILevelInfo final : public engine::Component {
 public:
  static void describe(engine::Describe<UILevelInfo>& type) {
    type.base<engine::Component>()
        .required("levelLabel", &UILevelInfo::_levelLabel)
        .required("worldNames", &UILevelInfo::_worldNames)
        .field("practiceName", &UILevelInfo::_practiceName)
        .field("puzzleName", &UILevelInfo::_puzzleName)
        .field("score", &UILevelInfo::_score);
  }

 protected:
  void onEnabled() override {
    refreshText();
    _events.join<&UILevelInfo::refreshText>(E_GameEvent::EGE_StringTablesLoaded, this);
    _events.join<&UILevelInfo::refreshText>(E_UIEvent::LeftWallEnterRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void refreshText() {
    _levelLabel->setText(nameOfPlace());
    fritz(*_levelLabel);
    if (_score) _score->setActive(!isPractice());
  }

  static bool isPractice() {
    return !Profile::singleton()->allPrerunTutorialsCompleteOrOverriden();
  }

  std::string nameOfPlace() const {
    const Profile& profile = *Profile::singleton();
    const auto text = [](const std::string& id) {
      return DKStringTable::getEntry(E_StringTable::Scene, id);
    };
    if (isPractice() && !_practiceName.empty()) return text(_practiceName);
    if (profile.activeRunType() == E_RunType::DailyPuzzle && !_puzzleName.empty()) {
      const std::vector<std::string> lines = profile.activeRunDetails()->getModifierStringIds();
      return "<c=lamp>" + text(_puzzleName) + "</c><br>" + (lines.empty() ? "" : lines.front());
    }
    return text(_worldNames.at(profile.currentWorldIndexModEndless())) + " " +
           std::to_string(profile.getCurrentDepth());
  }

  engine::Ref<engine::TextRenderer> _levelLabel;
  std::vector<TextId> _worldNames;          // ids, by world
  TextId _puzzleName;                       // above a puzzle's own
  TextId _practiceName;                     // instead of both, before the first run
  engine::Ref<engine::SceneObject> _score;  // nothing is won in practice
  Subscriptions _events;
};
const engine::Registered<UILevelInfo> registered{"UILevelInfo"};

}  // namespace
}  // namespace N_game
