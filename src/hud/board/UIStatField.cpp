#include "app/texts/StringProcessor.h"
#include "board/ObjectMan.h"
#include "heroes/HeroState.h"
#include "hud/frame/FritzText.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// One of the hero's numbers. "^" marks its place in the text.
class UIStatField final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_StatType, int, EST_INVALID = -1, EST_Health, EST_Mana, EST_Loot, EST_Xp,
                     EST_Level, EST_COUNT)

  static void describe(engine::Describe<UIStatField>& type) {
    type.base<engine::Component>().required("type", &UIStatField::_type);
  }

 protected:
  void onCreated() override {
    _textField = object().get<engine::TextRenderer>();
    _textAtStart = _textField->text();
  }

  void onFrame(float) override {
    const HeroState* hero = ObjectMan::getHeroState();
    const std::optional<int> value = hero ? std::optional(valueOf(*hero)) : std::nullopt;
    if (!value || value == std::exchange(_shown, value)) return;
    _textField->setText(StringProcessor::fill(_textAtStart, std::to_string(*value)));
    fritz(*_textField);
  }

 private:
  int valueOf(const HeroState& hero) const {
    switch (_type) {
      case E_StatType::EST_Health:
        return static_cast<int>(std::ceil(hero.health()));
      case E_StatType::EST_Mana:
        return static_cast<int>(hero.mana());
      case E_StatType::EST_Loot:
        return Profile::singleton()->loot();
      case E_StatType::EST_Xp:
        return hero.xpTowardNextLevel();
      default:
        return hero.level() + 1;
    }
  }

  E_StatType _type = E_StatType::EST_INVALID;
  engine::Ref<engine::TextRenderer> _textField;
  std::string _textAtStart;
  std::optional<int> _shown;
};
const engine::Registered<UIStatField> registered{"UIStatField"};

}  // namespace
}  // namespace N_game
