#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/TextId.h"
#include "board/ObjectMan.h"
#include "engine/text/TextRenderer.h"
#include "heroes/buffs/BuffMan.h"

namespace N_game {
namespace {

constexpr float secondsEach = 3;

// Tells what the hero's buffs do, one after the other, while the player asks for details.
class UIHeroBuffDetailsDisplay final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHeroBuffDetailsDisplay>& type) {
    using Self = UIHeroBuffDetailsDisplay;
    type.base<engine::Component>()
        .required("parent", &Self::_parent)
        .required("text", &Self::_text)
        .required("buffInfos", &Self::_buffInfos)
        .field("viewDetailsButtonId", &Self::_viewDetailsButtonId);
  }

 protected:
  void onCreated() override { _parent->setActive(false); }

  void onFrame(float time) override {
    if (Control::getActionStarted(_viewDetailsButtonId)) {
      setupNextBuffToDisplay();
    } else if (Control::getActionEnded(_viewDetailsButtonId)) {
      _parent->setActive(false);
      _isDisplaying = false;
    }
    if (!_isDisplaying) return;
    _displayTimer -= time;
    if (_displayTimer >= 0) return;
    ++_currentBuffIndex;
    setupNextBuffToDisplay();
  }

 private:
  struct BuffDisplayInfo {
    static void describe(engine::Describe<BuffDisplayInfo>& type) {
      type.required("type", &BuffDisplayInfo::type)
          .required("descriptionID", &BuffDisplayInfo::descriptionID);
    }
    BuffDefinition::E_Type type = BuffDefinition::E_Type::INVALID;
    TextId descriptionID;
  };

  void setupNextBuffToDisplay() {
    const std::size_t first = _currentBuffIndex < _buffInfos.size() ? _currentBuffIndex : 0;
    _currentBuffIndex = 0;
    for (std::size_t i = first; i < _buffInfos.size(); ++i) {
      const BuffDisplayInfo& info = _buffInfos[i];
      if (!BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), info.type)) continue;
      _currentBuffIndex = i;
      _text->setText(DKStringTable::getEntry(E_StringTable::Game, info.descriptionID));
      _parent->setActive(true);
      _isDisplaying = true;
      _displayTimer = secondsEach;
      return;
    }
  }

  // Authored
  engine::Ref<engine::SceneObject> _parent;  // shown with the text
  engine::Ref<engine::TextRenderer> _text;
  std::vector<BuffDisplayInfo> _buffInfos;
  std::string _viewDetailsButtonId = "ViewEnemyDetails";

  // Running
  std::size_t _currentBuffIndex = 0;
  bool _isDisplaying = false;
  float _displayTimer = 0;
};
const engine::Registered<UIHeroBuffDetailsDisplay> registered{"UIHeroBuffDetailsDisplay"};

}  // namespace
}  // namespace N_game
