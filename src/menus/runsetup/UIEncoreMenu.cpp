#include "menus/runsetup/UIEncoreMenu.h"

#include "app/events/E_UIEvent.h"
#include "app/flow/ApplicationStateMachine.h"

namespace N_game {
namespace {

const engine::Registered<UIEncoreMenu> registered{"UIEncoreMenu"};

constexpr float timeToCelebrate = 0.2f;  // seconds

}  // namespace

void UIEncoreMenu::onEnabled() {
  _events.join<&UIEncoreMenu::onEncoreOpenRequested>(E_UIEvent::EncoreMenuOpenRequested, this);
}

void UIEncoreMenu::onEncoreOpenRequested(const EncoreMenuOpenRequestedData& request) {
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_CharacterSelected, request.heroType);
  callLater(timeToCelebrate, engine::Delegate<>::to<&UIEncoreMenu::onExitComplete>(this));
}

void UIEncoreMenu::onExitComplete() {
  ApplicationStateMachine::fireEvent(E_ApplicationEvent::EAE_CharacterPresentationCompleted);
}

}  // namespace N_game
