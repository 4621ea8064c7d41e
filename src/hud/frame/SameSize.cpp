#include "engine/objects/Component.h"
#include "engine/text/TextRenderer.h"

namespace N_game {
namespace {

// Texts side by side have letters of one size, the largest in which each of them finds its room.
class SameSize final : public engine::Component {
 public:
  static void describe(engine::Describe<SameSize>& type) {
    type.base<engine::Component>()
        .required("texts", &SameSize::_texts)
        .required("most", &SameSize::_most);
  }

 protected:
  void onLateFrame(float) override {
    std::string all;
    for (const auto& text : _texts) all += text->text() + "\n";
    if (std::exchange(_seen, all) == all) return;
    float size = _most;
    for (const auto& text : _texts) {
      text->setSize(_most);
      if (!text->text().empty()) size = std::min(size, text->shownSize());
    }
    for (const auto& text : _texts) text->setSize(size);
  }

 private:
  std::vector<engine::Ref<engine::TextRenderer>> _texts;  // each of them `shrinks`
  float _most = 0;                                        // the size if there is room
  std::string _seen;
};
const engine::Registered<SameSize> registered{"SameSize"};

}  // namespace
}  // namespace N_game
