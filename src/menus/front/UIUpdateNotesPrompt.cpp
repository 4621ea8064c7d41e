#include <numeric>

#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "engine/objects/Engine.h"
#include "menus/front/UIListMenu.h"
#include "run/profile/Profile.h"
#include "save/DuskbannerStorage.h"

namespace N_game {
namespace {

// Tells those who have played before what is new. Whoever never did has nothing to catch up on.
class UIUpdateNotesPrompt final : public engine::Component {
 public:
  using Self = UIUpdateNotesPrompt;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>().required("prompt", &Self::_prompt).method("close", &Self::close);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::onTitleScreenOpenComplete>(E_UIEvent::TitleScreenOpenComplete, this);
  }
  void onDisabled() override { _events.leave(); }
  void onFrame(float) override {
    if (!_isUnread || isAsked()) return;
    _isUnread = false;
    _prompt->openMenu();
  }

 private:
  void onTitleScreenOpenComplete() {
    const Profile& profile = *Profile::singleton();
    const PerHero<int>& attempts = profile.classAttempts();
    const bool hasPlayed = std::accumulate(attempts.begin(), attempts.end(), 0) > 0;
    // Notes between the first ones and those of the encores are never shown any more. They count as
    // read, since others wait until all are.
    const bool areSomeLeft =
        profile.wereUpdateNotesDisplayed() && !profile.allUpdateNotesAlreadyViewed();
    if (!hasPlayed || areSomeLeft) setRead();
    _isUnread = !profile.wereUpdateNotesDisplayed();
  }

  // Something more urgent, such as that a run was lost.
  static bool isAsked() {
    const auto menus = engine::current().findAll<UIListMenu>();
    return std::any_of(menus.begin(), menus.end(),
                       [](const UIListMenu* menu) { return menu->isAsking(); });
  }

  void close() {
    _prompt->closeMenu();
    setRead();
    DuskbannerStorage::saveProfile();
  }

  static void setRead() {
    Profile::singleton()->setUpdateNotesRead();
    UIEventDispatcher::fireEvent(E_UIEvent::UpdateNotesClosed);
  }

  engine::Ref<UIListMenu> _prompt;
  bool _isUnread = false;
  Subscriptions _events;
};
const engine::Registered<UIUpdateNotesPrompt> registered{"UIUpdateNotesPrompt"};

}  // namespace
}  // namespace N_game
