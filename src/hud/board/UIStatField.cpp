#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "board/ObjectMan.h"
#include "heroes/HeroState.h"
#include "hud/frame/FritzText.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// One of the hero's numbers. Health, mana and experience stand beside the most that they can reach:
// 37/50. Gold takes the place of the text's "^".
class UIStatField final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_StatType, int, EST_INVALID = -1, EST_Health, EST_Mana, EST_Loot, EST_Xp,
                     EST_Level, EST_COUNT)

  static void describe(engine::Describe<UIStatField>& type) {
    type.base<engine::Component>()
        .required("type", &UIStatField::_type)
        .field("healthIcon", &UIStatField::_healthIcon)
        .field("manaIcon", &UIStatField::_manaIcon);
  }

 protected:
  void onCreated() override {
    _textField = object().get<engine::TextRenderer>();
    _textAtStart = _textField->text();
  }
  void onEnabled() override {
    _events.join<&UIStatField::refresh>(E_GameEvent::EGE_StringTablesLoaded, this);
    _events.join<&UIStatField::refresh>(E_UIEvent::LeftWallEnterRequested, this);
  }
  void onDisabled() override { _events.leave(); }

  void onFrame(float) override {
    const HeroState* hero = ObjectMan::getHeroState();
    const std::optional<Figures> figures = hero ? std::optional(read(*hero)) : std::nullopt;
    if (!figures || figures == std::exchange(_shown, figures)) return;
    _textField->setText(tell(*figures));
    fritz(*_textField);
  }

 private:
  using Figures = std::pair<int, int>;  // as it is, and its most

  void refresh() { _shown.reset(); }

  Figures read(const HeroState& hero) const {
    switch (_type) {
      case E_StatType::EST_Health:
        return {static_cast<int>(hero.health()), static_cast<int>(hero.maxHealth())};
      case E_StatType::EST_Mana:
        return {static_cast<int>(hero.mana()), static_cast<int>(hero.maxMana())};
      case E_StatType::EST_Loot:
        return {Profile::singleton()->loot(), 0};
      case E_StatType::EST_Xp:
        return {hero.xpTowardNextLevel(), hero.requiredXpForNextLevel()};
      default:
        return {hero.level() + 1, 0};
    }
  }

  std::string tell(const Figures& figures) const {
    const std::string number = std::to_string(figures.first);
    const std::string both = number + "/" + std::to_string(figures.second);
    switch (_type) {
      case E_StatType::EST_Health:
        return both + _healthIcon;
      case E_StatType::EST_Mana:
        return both + _manaIcon;
      case E_StatType::EST_Loot:
        return StringProcessor::fill(_textAtStart, "$" + number);
      case E_StatType::EST_Xp:
        return both + " <s=.8>" + sceneText("s_gameui_xpsuffix");
      default:
        return sceneText("s_gameui_levelprefix") + " " + number;
    }
  }

  // Authored
  E_StatType _type = E_StatType::EST_INVALID;
  std::string _healthIcon = " <q=health>";
  std::string _manaIcon = " <q=mana>";

  // Running
  engine::Ref<engine::TextRenderer> _textField;
  std::string _textAtStart;
  std::optional<Figures> _shown;
  Subscriptions _events;
};
const engine::Registered<UIStatField> registered{"UIStatField"};

}  // namespace
}  // namespace N_game
