#include "engine/draw/Drawable.h"

namespace N_game {
namespace {

// Puts the drawable beside it on a sorting layer whenever it is enabled.
class SortingHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<SortingHelper>& type) {
    type.base<engine::Component>().required("sortingLayer", &SortingHelper::_sortingLayer);
  }

 protected:
  void onEnabled() override {
    if (auto* drawable = object().get<engine::Drawable>()) drawable->setSortingLayer(_sortingLayer);
  }

 private:
  std::string _sortingLayer;
};
const engine::Registered<SortingHelper> registered{"SortingHelper"};

}  // namespace
}  // namespace N_game
