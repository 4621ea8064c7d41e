#include "app/DKStringTable.h"
#include "app/Subscriptions.h"
#include "engine/text/TextRenderer.h"
#include "menus/UIListMenu.h"

namespace N_game {
namespace {

// Tells the player what could not be loaded, as soon as the title is there to go back to.
class LoadFailureNotice final : public engine::Component {
 public:
  static void describe(engine::Describe<LoadFailureNotice>& type) {
    type.base<engine::Component>()
        .required("menu", &LoadFailureNotice::_menu)
        .required("text", &LoadFailureNotice::_text);
  }

 protected:
  // The buses come with the application, after this object.
  void onStart() override {
    using Self = LoadFailureNotice;
    _events.join<&Self::onProfileFailed>(E_GameEvent::EGE_FailedToLoadProfile, this);
    _events.join<&Self::onRunFailed>(E_GameEvent::EGE_FailedToLoadRun, this);
    _events.join<&Self::onBoardFailed>(E_GameEvent::EGE_FailedToLoadBoard, this);
    _events.join<&Self::show>(E_UIEvent::TitleScreenOpenComplete, this);
  }
  void onDestroyed() override { _events.leave(); }

 private:
  void onProfileFailed() { _messageId = "s_error_profile"; }
  void onRunFailed() { _messageId = "s_error_run"; }
  void onBoardFailed() { _messageId = "s_error_board"; }

  void show() {
    if (_messageId.empty()) return;
    _text->setText(DKStringTable::getEntry(E_StringTable::Scene, _messageId));
    _messageId.clear();
    _menu->openMenu();
  }

  engine::Ref<UIListMenu> _menu;
  engine::Ref<engine::TextRenderer> _text;
  std::string _messageId;
  Subscriptions _events;
};
const engine::Registered<LoadFailureNotice> registered{"LoadFailureNotice"};

}  // namespace
}  // namespace N_game
