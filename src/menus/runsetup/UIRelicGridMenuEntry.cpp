#include "menus/runsetup/UIRelicGridMenuEntry.h"

#include "run/definitions/GameParams.h"
#include "run/profile/Profile.h"
#include "run/profile/RelicDefinition.h"

namespace N_game {
namespace {

const engine::Registered<UIRelicGridMenuEntry> registered{"UIRelicGridMenuEntry"};

}  // namespace

void UIRelicGridMenuEntry::describe(engine::Describe<UIRelicGridMenuEntry>& type) {
  using Self = UIRelicGridMenuEntry;
  type.base<engine::Component>()
      .required("relic", &Self::_relic)
      .required("icon", &Self::_icon)
      .required("animatorHighlight", &Self::_animatorHighlight)
      .required("animatorRelicState", &Self::_animatorRelicState)
      .required("animatorRelicEquipped", &Self::_animatorRelicEquipped);
}

const RelicDefinition& UIRelicGridMenuEntry::getRelicDefinition() const {
  return *GameParams::getRelicDefinition(_relic);
}

bool UIRelicGridMenuEntry::isLocked() const {
  return Profile::singleton()->getRelicUnlockState(_relic) == E_RelicState::Locked;
}

void UIRelicGridMenuEntry::init() {
  const Profile& profile = *Profile::singleton();
  _icon->setText(getRelicDefinition().iconString);
  _equipped = profile.isRelicActive(_relic);
  showEquipped();
  const bool isMastered = profile.getRelicUnlockState(_relic) == E_RelicState::Mastered;
  _animatorRelicState->play(isMastered   ? "relic-completed"
                            : isLocked() ? "relic-locked"
                                         : "relic-unlocked");
}

void UIRelicGridMenuEntry::triggerEvent() {
  _equipped = !_equipped;
  showEquipped();
  Profile::singleton()->setRelicActive(_relic, _equipped);
}

void UIRelicGridMenuEntry::showEquipped() {
  _animatorRelicEquipped->play(_equipped ? "relic-equipped" : "relic-unequipped");
}

}  // namespace N_game
