#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

ENGINE_ENUM(E_DebugPanel, int, INVALID = -1, StatMods, Buffs)

// Shows a developer one of two read-outs of the hero. Its button is there only for who may cheat.
class UIDebugPanelFoldout final : public engine::Component {
 public:
  using Self = UIDebugPanelFoldout;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("button", &Self::_button)
        .required("buttonLabel", &Self::_buttonLabel)
        .required("panelTypeChoice", &Self::_panelTypeChoice)
        .required("statModPanel", &Self::_statModPanel)
        .required("buffsPanel", &Self::_buffsPanel)
        .method("onToggle", &Self::onToggle)
        .method("onTypeChanged", &Self::onTypeChanged);
  }

 protected:
  void onStart() override { _button->setActive(!GameParams::disableDebugCheats()); }
  void onFrame(float) override {
    const engine::InputSource& input = engine::services().input;
    if (input.isHeld(engine::Key::LeftControl) && input.wasPressed(engine::Key::Period)) onToggle();
  }

 private:
  void onToggle() {
    _isCollapsed = !_isCollapsed;
    _buttonLabel->setText(_isCollapsed ? ">" : "\\/");
    _panelTypeChoice->setActive(!_isCollapsed);
    if (_isCollapsed) return hideAll();
    updateActivePanel();
  }

  void onTypeChanged(int type) {
    _selectedPanelType = static_cast<E_DebugPanel>(type);
    hideAll();
    if (!_isCollapsed) updateActivePanel();
  }

  void hideAll() const {
    _statModPanel->setActive(false);
    _buffsPanel->setActive(false);
  }

  void updateActivePanel() const {
    _statModPanel->setActive(_selectedPanelType == E_DebugPanel::StatMods);
    _buffsPanel->setActive(_selectedPanelType == E_DebugPanel::Buffs);
  }

  // Authored
  engine::Ref<engine::SceneObject> _button;
  engine::Ref<engine::TextRenderer> _buttonLabel;
  engine::Ref<engine::SceneObject> _panelTypeChoice;
  engine::Ref<engine::SceneObject> _statModPanel;
  engine::Ref<engine::SceneObject> _buffsPanel;

  // Running
  bool _isCollapsed = true;
  E_DebugPanel _selectedPanelType = E_DebugPanel::StatMods;
};
const engine::Registered<UIDebugPanelFoldout> registered{"UIDebugPanelFoldout"};

std::string describeStat(Stat::E_Type type, const HeroState& hero) {
  const Stat* stat = hero.getStat(type);
  return stat ? stat->ToString(hero.level()) : "";
}

std::string describeStats(const HeroState& hero) {
  using enum Stat::E_Type;
  std::string text = "Hero";
  for (const Stat::E_Type type :
       {AttackPower, MaxHealth, MaxMana, Defense, PoisonResistance, BleedResistance,
        ShockResistance, Dodge, LifeStealPercentage, EvasionPercentage, Invulnerability}) {
    text += "\n" + describeStat(type, hero);
  }
  return text;
}

std::string describeBuffs(const HeroState&) {
  return "Hero\n" + BuffMan::describeBuffsForTarget(ObjectMan::getHeroActor());
}

constexpr char statName[] = "Stat";
constexpr char buffName[] = "Buff";

// Always up to date, as long as there is a hero.
template <std::string (*describeHero)(const HeroState&), const char* name>
class ReadOut final : public engine::Component {
 public:
  static void describe(engine::Describe<ReadOut>& type) {
    type.template base<engine::Component>()
        .required("details", &ReadOut::_details)
        .field("useDebugText", &ReadOut::_useDebugText);
  }

 protected:
  void onFrame(float) override {
    const HeroState* hero = ObjectMan::getHeroState();
    if (_useDebugText) {
      _details->setText(manyLines());
    } else if (hero && ObjectMan::getHeroActor()) {
      _details->setText(describeHero(*hero));
    }
  }

 private:
  static std::string manyLines() {
    std::string text;
    for (int i = 0; i < 1000; ++i) text += name + std::to_string(i) + "\n";
    return text;
  }

  engine::Ref<engine::TextRenderer> _details;
  bool _useDebugText = false;  // to try the layout
};
const engine::Registered<ReadOut<describeStats, statName>> registered{"UIDebugPanel_StatMods"};
const engine::Registered<ReadOut<describeBuffs, buffName>> registered{"UIDebugPanel_Buffs"};

}  // namespace
}  // namespace N_game
