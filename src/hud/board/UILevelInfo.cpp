#include "app/texts/DKStringTable.h"
#include "app/texts/TextId.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Says where in the run this board lies.
class UILevelInfo final : public engine::Component {
 public:
  static void describe(engine::Describe<UILevelInfo>& type) {
    type.base<engine::Component>()
        .required("levelLabel", &UILevelInfo::_levelLabel)
        .required("worldNames", &UILevelInfo::_worldNames);
  }

 protected:
  void onStart() override {
    const Profile& profile = *Profile::singleton();
    const std::string& name = _worldNames.at(profile.currentWorldIndexModEndless());
    _levelLabel->setText(DKStringTable::getEntry(E_StringTable::Scene, name) + " · " +
                         std::to_string(profile.getCurrentDepth()));
  }

 private:
  engine::Ref<engine::TextRenderer> _levelLabel;
  std::vector<TextId> _worldNames;  // ids, by world
};
const engine::Registered<UILevelInfo> registered{"UILevelInfo"};

}  // namespace
}  // namespace N_game
