#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "engine/objects/Component.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/Wishes.h"

namespace N_game {
namespace {

// Says what the player could reach next, a line for each.
class UIWishes final : public engine::Component {
 public:
  static void describe(engine::Describe<UIWishes>& type) {
    type.base<engine::Component>()
        .required("text", &UIWishes::_text)
        .field("most", &UIWishes::_most)
        .field("isAfterRun", &UIWishes::_isAfterRun);
  }

 protected:
  void onEnabled() override {
    _events.join<&UIWishes::refresh>(E_GameEvent::EGE_StringTablesLoaded, this);
    refresh();
  }
  void onDisabled() override { _events.leave(); }

 private:
  void refresh() {
    std::string lines;
    for (const std::string& wish : wishes()) {
      lines += (lines.empty() ? "<q=star> " : "<br><q=star> ") + wish;
    }
    _text->setText(lines);
  }

  std::vector<std::string> wishes() const {
    if (_isAfterRun) return {Wishes::afterRun()};
    return Wishes::nearest(static_cast<std::size_t>(_most));
  }

  engine::Ref<engine::TextRenderer> _text;
  int _most = 1;
  bool _isAfterRun = false;  // then it speaks of that run
  Subscriptions _events;
};
const engine::Registered<UIWishes> registered{"UIWishes"};

}  // namespace
}  // namespace N_game
