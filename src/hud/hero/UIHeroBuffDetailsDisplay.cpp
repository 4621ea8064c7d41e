#include "app/events/OpenMenus.h"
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
        .field("viewDetailsButtonId", &Self::_viewDetailsButtonId)
        .method("setButtonHeld", &Self::setButtonHeld);
  }

 protected:
  void onCreated() override { _parent->setActive(false); }

  void onFrame(float time) override {
    // A menu or a show takes the key away while it is held, and may give it back.
    const bool isHeld = Control::get1DAction(_viewDetailsButtonId) != 0;
    if (isHeld != std::exchange(_isKeyHeld, isHeld)) setButtonHeld(isHeld);
    if (OpenMenus::isAny()) hide();
    if (!_isDisplaying) return;
    _displayTimer -= time;
    if (_displayTimer >= 0) return;
    ++_currentBuffIndex;
    setupNextBuffToDisplay();
  }

 private:
  struct BuffDisplayInfo {
    static void describe(engine::Describe<BuffDisplayInfo>& type) {
      type.field("type", &BuffDisplayInfo::type)
          .field("buff", &BuffDisplayInfo::buff)
          .required("nameID", &BuffDisplayInfo::nameID)
          .required("descriptionID", &BuffDisplayInfo::descriptionID);
    }
    bool isOn(const BoardActor* hero) const {
      return buff ? BuffMan::hasBuffApplied(hero, buff, "") : BuffMan::hasBuffApplied(hero, type);
    }

    BuffDefinition::E_Type type = BuffDefinition::E_Type::INVALID;
    const BuffDefinition* buff = nullptr;  // one that is of no type
    TextId nameID;
    TextId descriptionID;
  };

  void setButtonHeld(bool isHeld) {
    if (!isHeld) return hide();
    setupNextBuffToDisplay();
    if (!_isDisplaying) setupNextBuffToDisplay();  // from the first again
  }

  void hide() {
    _parent->setActive(false);
    _isDisplaying = false;
  }

  static std::string textOf(const BuffDisplayInfo& info) {
    const auto text = [](const TextId& id) {
      return DKStringTable::getEntry(E_StringTable::Game, id);
    };
    return "<c=blood>" + text(info.nameID) + "</c><br>" + text(info.descriptionID);
  }

  void setupNextBuffToDisplay() {
    const std::size_t first = _currentBuffIndex < _buffInfos.size() ? _currentBuffIndex : 0;
    _currentBuffIndex = 0;
    for (std::size_t i = first; i < _buffInfos.size(); ++i) {
      const BuffDisplayInfo& info = _buffInfos[i];
      if (!info.isOn(ObjectMan::getHeroActor())) continue;
      _currentBuffIndex = i;
      _text->setText(textOf(info));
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
  bool _isKeyHeld = false;
  float _displayTimer = 0;
};
const engine::Registered<UIHeroBuffDetailsDisplay> registered{"UIHeroBuffDetailsDisplay"};

}  // namespace
}  // namespace N_game
