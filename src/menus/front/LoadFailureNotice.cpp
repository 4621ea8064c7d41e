#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/texts/StringTableUITextHelper.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "menus/front/UIListMenu.h"
#include "save/DuskbannerStorage.h"
#include "save/OlderSave.h"

namespace N_game {
namespace {

// A text that the player has to read, and a button.
class UIMessage final : public engine::Component {
 public:
  static void describe(engine::Describe<UIMessage>& type) {
    type.base<engine::Component>()
        .required("menu", &UIMessage::_menu)
        .required("text", &UIMessage::_text);
  }

  void show(const std::string& textId) {
    _text->setStringId(textId);
    _menu->openMenu();
  }

 private:
  engine::Ref<UIListMenu> _menu;
  engine::Ref<StringTableUITextHelper> _text;
};
const engine::Registered<UIMessage> registered{"UIMessage"};

// Tells the player what could not be loaded, as soon as the title is there to go back to; and there
// or before the next shot, that an older save is played on, that the game can't be saved, and when
// it can be again.
class LoadFailureNotice final : public engine::Component {
 public:
  static void describe(engine::Describe<LoadFailureNotice>& type) {
    type.base<engine::Component>().required("message", &LoadFailureNotice::_message);
  }

 protected:
  // The buses come when the application starts, before this.
  void onStart() override {
    using Self = LoadFailureNotice;
    _events.join<&Self::onProfileFailed>(E_GameEvent::EGE_FailedToLoadProfile, this);
    _events.join<&Self::onRunFailed>(E_GameEvent::EGE_FailedToLoadRun, this);
    _events.join<&Self::onBoardFailed>(E_GameEvent::EGE_FailedToLoadBoard, this);
    _events.join<&Self::show>(E_UIEvent::TitleScreenOpenComplete, this);
    _events.join<&Self::lookAtSaves>(E_GameEvent::EGE_RoundBeginning, this);
  }

 private:
  void onProfileFailed() { _textId = "s_error_profile"; }
  void onRunFailed() { _textId = "s_error_run"; }
  void onBoardFailed() { _textId = "s_error_board"; }

  void show() {
    if (_textId.empty()) return lookAtSaves();
    tell(std::exchange(_textId, ""));
  }

  void lookAtSaves() {
    if (tellOlderSave()) return tell("s_error_older_save");
    const bool isFine = DuskbannerStorage::isSavingFine();
    if (std::exchange(_wasSavingFine, isFine) == isFine) return;
    tell(isFine ? "s_saving_works" : "s_error_saving");
  }

  void tell(const std::string& textId) {
    engine::SceneObject& message = engine::current().instantiate(*_message, &object());
    message.get<UIMessage>()->show(textId);
  }

  const engine::Template* _message = nullptr;
  std::string _textId;
  bool _wasSavingFine = true;
  Subscriptions _events;
};
const engine::Registered<LoadFailureNotice> registered{"LoadFailureNotice"};

}  // namespace
}  // namespace N_game
