#include "engine/text/TextRenderer.h"

namespace N_game {
namespace {

// A text among the developers' panels. What ails the hero is told by the foldout beside it.
class UIBuffList final : public engine::Component {
 public:
  static void describe(engine::Describe<UIBuffList>& type) {
    type.base<engine::Component>()
        .field("textField", &UIBuffList::_textField)
        .method("processBuffInstances", &UIBuffList::processBuffInstances);
  }

 private:
  void processBuffInstances() {}

  engine::Ref<engine::TextRenderer> _textField;
};
const engine::Registered<UIBuffList> registered{"UIBuffList"};

}  // namespace
}  // namespace N_game
