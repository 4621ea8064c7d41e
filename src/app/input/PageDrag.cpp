#include "app/input/PageDrag.h"

#include "engine/data/Calls.h"
#include "engine/objects/Component.h"

namespace N_game {
namespace {

// A button on a page that scrolls acts through this, so that dragging the page presses nothing.
template <const bool& isDragging>
class BlockActionIfDragging final : public engine::Component {
 public:
  static void describe(engine::Describe<BlockActionIfDragging>& type) {
    type.template base<engine::Component>()
        .field("TargetAction", &BlockActionIfDragging::_TargetAction)
        .method("TryFireAction", &BlockActionIfDragging::TryFireAction);
  }

 private:
  void TryFireAction() {
    if (!isDragging) _TargetAction();
  }

  engine::Calls<> _TargetAction;
};
const engine::Registered<BlockActionIfDragging<PageDrag::isOnTrinketScreen>> registered{
    "BlockMagnifyActionOnTrinetScreenIfDragging"};
const engine::Registered<BlockActionIfDragging<PageDrag::isOnRelicScreen>> registered{
    "BlockRelicSelectActionOnRelicScreenIfDragging"};

}  // namespace
}  // namespace N_game
