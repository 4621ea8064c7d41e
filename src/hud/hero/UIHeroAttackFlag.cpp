#include <cmath>

#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/texts/StringProcessor.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroState.h"
#include "heroes/stats/StatEvents.h"
#include "hud/frame/FritzText.h"

namespace N_game {
namespace {

constexpr auto attack = Stat::E_Type::AttackPower;

// How hard the hero hits, in the colour of what helps or hinders.
class UIHeroAttackFlag final : public engine::Component {
 public:
  static void describe(engine::Describe<UIHeroAttackFlag>& type) {
    type.base<engine::Component>()
        .required("textMesh", &UIHeroAttackFlag::_textMesh)
        .field("replaceTag", &UIHeroAttackFlag::_replaceTag);
  }

 protected:
  void onCreated() override {
    _template = _textMesh->text();
    initializeDisplay();
  }
  void onEnabled() override {
    using Self = UIHeroAttackFlag;
    _events.join<&Self::onActorStatModified>(E_GameEvent::EGE_ActorStatModified, this);
    _events.join<&Self::onHeroLevelModified>(E_GameEvent::EGE_HeroLevelModified, this);
    _events.join<&Self::initializeDisplay>(E_GameEvent::EGE_HeroCreated, this);
    _events.join<&Self::initializeDisplay>(E_GameEvent::EGE_StringTablesLoaded, this);
    _events.join<&Self::initializeDisplay>(E_UIEvent::LeftWallEnterRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void initializeDisplay() {
    if (const HeroState* hero = ObjectMan::getHeroState()) show(*hero);
  }
  void onActorStatModified(const ActorStatModifiedData& change) {
    if (change.type == attack && change.target && change.target->hero()) {
      show(*change.target->hero());
    }
  }
  void onHeroLevelModified() {
    if (const HeroState* hero = ObjectMan::getHeroState()) updateNumberDisplay(numberOf(*hero));
  }

  static std::string numberOf(const HeroState& hero) {
    return std::to_string(std::lrint(hero.getStatValue(attack)));
  }

  void show(const HeroState& hero) {
    const Stat* power = hero.getStat(attack);
    const bool isUp = power->isStatBuffed(hero.level());
    const bool isDown = power->isStatDebuffed(hero.level());
    const char* color = isUp ? "<c=positive>" : isDown ? "<c=negative>" : "";
    updateNumberDisplay(color + numberOf(hero));
  }

  void updateNumberDisplay(const std::string& value) {
    _textMesh->setText(StringProcessor::fill(_template, value, _replaceTag));
    fritz(*_textMesh);
  }

  engine::Ref<engine::TextRenderer> _textMesh;
  std::string _replaceTag = "^";
  std::string _template;
  Subscriptions _events;
};
const engine::Registered<UIHeroAttackFlag> registered{"UIHeroAttackFlag"};

}  // namespace
}  // namespace N_game
