#include "app/input/PageDrag.h"

#include "engine/data/Calls.h"
#include "engine/objects/Component.h"

namespace N_game {
namespace {

// Stands between a button on such a page and what it does.
class BlockActionIfDragging : public engine::Component {
 public:
  static void describe(engine::Describe<BlockActionIfDragging>& type) {
    type.base<Component>()
        .field("TargetAction", &BlockActionIfDragging::_TargetAction)
        .method("TryFireAction", &BlockActionIfDragging::TryFireAction);
  }

  void TryFireAction() {
    if (!_isDragging) _TargetAction();
  }

 protected:
  explicit BlockActionIfDragging(const bool& isDragging) : _isDragging(isDragging) {}

 private:
  const bool& _isDragging;
  engine::Calls<> _TargetAction;
};

struct BlockMagnifyActionOnTrinetScreenIfDragging final : BlockActionIfDragging {
  BlockMagnifyActionOnTrinetScreenIfDragging()
      : BlockActionIfDragging(PageDrag::isOnTrinketScreen) {}
  static void describe(engine::Describe<BlockMagnifyActionOnTrinetScreenIfDragging>& type) {
    type.base<BlockActionIfDragging>();
  }
};
const engine::Registered<BlockMagnifyActionOnTrinetScreenIfDragging> registered{
    "BlockMagnifyActionOnTrinetScreenIfDragging"};

}  // namespace
}  // namespace N_game
