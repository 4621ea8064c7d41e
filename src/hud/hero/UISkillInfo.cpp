#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/TextId.h"
#include "board/ObjectMan.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroBase.h"
#include "heroes/HeroState.h"
#include "heroes/abilities/AbilityEvents.h"
#include "heroes/buffs/BuffInstance.h"
#include "heroes/buffs/BuffMan.h"
#include "hud/board/UIBuffIndicator.h"
#include "hud/cards/SilentCopy.h"
#include "hud/frame/CardText.h"
#include "hud/frame/FritzText.h"
#include "hud/frame/HoverOnData.h"
#include "hud/frame/SkillCost.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

constexpr engine::Color resting{0.09f, 0.07f, 0.11f, 0.22f};
constexpr engine::Color hindered{0.3f, 0.29f, 0.33f, 0.78f};

// Names one of the hero's two skills, with its picture and what it costs.
class UISkillInfo final : public engine::Component {
 public:
  static void describe(engine::Describe<UISkillInfo>& type) {
    using Self = UISkillInfo;
    type.base<engine::Component>()
        .required("index", &Self::_index)
        .required("iconRoot", &Self::_iconRoot)
        .required("nameLabel", &Self::_nameLabel)
        .required("costLabel", &Self::_costLabel)
        .field("shade", &Self::_shade)
        .field("costStringID", &Self::_costStringID)
        .method("setHoverText", &Self::setHoverText);
  }

 protected:
  void onCreated() override { onRefreshNeeded(); }
  void onEnabled() override {
    using Self = UISkillInfo;
    using Event = E_GameEvent;
    _events.join<&Self::onAbilitySlotted>(Event::EGE_AbilitySlotted, this);
    for (const Event event : {Event::EGE_AbilityButtonsSwapped, Event::EGE_StringTablesLoaded,
                              Event::EGE_HeroCreated}) {
      _events.join<&Self::onRefreshNeeded>(event, this);
    }
    _events.join<&Self::onRefreshNeeded>(E_UIEvent::LeftWallEnterRequested, this);
  }
  // A cost that the hero can't pay is red. Before the shot, a skill for the flight is just a little
  // darker. In flight, where there is no time to read, all that can't be used is grey.
  void onFrame(float) override {
    const HeroState* hero = ObjectMan::getHeroState();
    const AbilityInstance* ability = hero ? hero->getAbility(_index) : nullptr;
    if (!ability) return;
    const bool isPoor = !ability->definition()->isEmptySlot() && isOutOfReach(*ability);
    if (std::exchange(_isPoor, isPoor) != isPoor) initializeAbility(ability, _index);
    const bool isInFlight = ObjectMan::getHeroBase() && ObjectMan::getHeroBase()->isActive();
    const bool isForbidden = BuffMan::areAbilitiesBlocked(ObjectMan::getHeroActor());
    if (_shade) _shade->setColor(isPoor || isForbidden || isInFlight ? hindered : resting);
  }
  void onDisabled() override {
    setHoverText(false);
    _events.leave();
  }

 private:
  // Says what the skill does while the mouse rests on it. Not for fingers: a touch uses the skill.
  void setHoverText(bool isShown) {
    if (isShown) {
      const HeroState* hero = ObjectMan::getHeroState();
      const AbilityInstance* ability = hero ? hero->getAbility(_index) : nullptr;
      const bool isAsked = ability && !ability->definition()->isEmptySlot() &&
                           Control::getLastActiveDevice() == E_Device::KeyboardMouse;
      if (!isAsked || GameParams::disableHoverText()) return;
      _caption = {.text = captionOf(*ability), .position = engine::Vec2(object().worldPosition())};
    }
    UIEventDispatcher::fireEvent(isShown ? E_UIEvent::HoverTextOn : E_UIEvent::HoverTextOff,
                                 _caption);
  }

  // Like its card, and why it can't be used now.
  static std::string captionOf(const AbilityInstance& ability) {
    const Ability& definition = *ability.definition();
    const std::string description = ability.getDescription();
    std::string text = withCues(description, "cue");
    for (const std::string& effect :
         effectsNamedIn(description, definition.playerFacingFlavorText())) {
      text += "\n<c=dusk>" + effect + "</c>";
    }
    const std::string ban = whatForbidsSkills();
    if (!ban.empty()) return text + "\n" + ban;
    const char* window =
        definition.activationWindow == Ability::E_ActivationWindow::Falling
            ? "s_skill_only_in_flight"
        : definition.activationWindow == Ability::E_ActivationWindow::LoadedInBallista
            ? "s_skill_only_before"
            : "";
    const char* hindrance = isOutOfReach(ability) ? "s_skill_needs_mana" : window;
    if (*hindrance == 0) return text;
    const char* color = isOutOfReach(ability) ? "worse" : "dusk";
    return text + "\n<c=" + color + ">" + sceneText(hindrance) + "</c>";
  }

  // The caption of the status that keeps the hero from using skills.
  static std::string whatForbidsSkills() {
    for (const auto& buff : BuffMan::getBuffInstancesOnTarget(ObjectMan::getHeroActor())) {
      const bool forbids = buff->isActive() && buff->definition()->blocksAbilities;
      if (forbids && buff->sign()) return buff->sign()->caption();
    }
    return "";
  }

  static bool isOutOfReach(const AbilityInstance& ability) {
    const HeroState* hero = ObjectMan::getHeroState();
    return hero && !ability.shouldUseHealthInsteadOfMana() &&
           static_cast<float>(ability.calculateCost()) > hero->mana();
  }

  void onAbilitySlotted(const AbilitySlottedData& slotted) {
    initializeAbility(slotted.ability.get(), slotted.slotIndex);
  }
  void onRefreshNeeded() {
    const HeroState* hero = ObjectMan::getHeroState();
    if (hero) initializeAbility(hero->getAbility(_index), _index);
  }

  void initializeAbility(const AbilityInstance* ability, int slotIndex) {
    if (slotIndex != _index || !ability) return;
    _nameLabel->setText(ability->definition()->playerFacingName());
    _costLabel->setText(costOf(*ability));
    fritz(*_nameLabel);
    fritz(*_costLabel);
    showIcon(ability->definition()->iconPrefab);
  }

  std::string costOf(const AbilityInstance& ability) const {
    std::string cost = costTextOf(ability);
    if (_isPoor) cost = "<c=red>" + cost + "</c>";
    if (cost.empty() || _costStringID.empty()) return cost;
    return sceneText(_costStringID) + " " + cost;
  }

  void showIcon(const engine::Template* icon) {
    if (_iconGO) _iconGO->destroy();
    _iconGO = nullptr;
    if (!icon) return;
    engine::SceneObject& copy = engine::current().instantiate(*icon, &*_iconRoot);
    copy.setPosition(engine::Vec3(0));
    showOnPanel(copy);
    _iconGO = &copy;
  }

  // Authored
  int _index = 0;
  engine::Ref<engine::SceneObject> _iconRoot;
  engine::Ref<engine::TextRenderer> _nameLabel;
  engine::Ref<engine::TextRenderer> _costLabel;
  TextId _costStringID;                        // stands before the cost
  engine::Ref<engine::SpriteRenderer> _shade;  // darker where it can't be used

  // Running
  engine::Ref<engine::SceneObject> _iconGO;
  HoverOnData _caption;
  bool _isPoor = false;
  Subscriptions _events;
};
const engine::Registered<UISkillInfo> registered{"UISkillInfo"};

}  // namespace
}  // namespace N_game
