#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "board/ObjectMan.h"
#include "engine/animation/Animator.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"

namespace N_game {
namespace {

// Says what the hero has got with a new level.
class UILevelUpBanner final : public engine::Component {
 public:
  static void describe(engine::Describe<UILevelUpBanner>& type) {
    using Self = UILevelUpBanner;
    type.base<engine::Component>()
        .required("titleId", &Self::_titleId)
        .required("title", &Self::_title)
        .required("gains", &Self::_gains)
        .required("animator", &Self::_animator);
  }

 protected:
  void onCreated() override {
    using Self = UILevelUpBanner;
    _events.join<&Self::onHeroLevelModified>(E_GameEvent::EGE_HeroLevelModified, this);
  }

 private:
  void onHeroLevelModified(const HeroLevelModifiedData& change) {
    const HeroState* hero = ObjectMan::getHeroState();
    if (!hero || change.level < 1) return;
    const std::string title = sceneText(_titleId);
    _title->setText(StringProcessor::fill(title, std::to_string(change.level + 1)));
    std::string gains;
    for (const auto& [type, icon] : {std::pair(Stat::E_Type::AttackPower, "<q=attack>"),
                                     std::pair(Stat::E_Type::MaxHealth, "<q=health>"),
                                     std::pair(Stat::E_Type::MaxMana, "<q=mana>")}) {
      const Stat* stat = hero->getStat(type);
      const float gain = stat->getValue(change.level) - stat->getValue(change.level - 1);
      if (gain > 0) gains += std::string(icon) + "+" + StringProcessor::decimal(gain) + " ";
    }
    _gains->setText(gains);
    _animator->setTrigger("Show");
  }

  TextId _titleId;  // "^" is the level
  engine::Ref<engine::TextRenderer> _title, _gains;
  engine::Ref<engine::Animator> _animator;
  Subscriptions _events;
};
const engine::Registered<UILevelUpBanner> registered{"UILevelUpBanner"};

}  // namespace
}  // namespace N_game
