#include "hud/cards/SilentCopy.h"

#include "board/pegs/PegModel.h"
#include "engine/animation/AnimationPlayer.h"
#include "engine/animation/Animator.h"
#include "engine/draw/Drawable.h"
#include "engine/objects/Engine.h"
#include "engine/objects/NowAndThen.h"
#include "heroes/HeroModel.h"
#include "hud/board/UIPegHealthBar.h"
#include "hud/cards/StaysOnPanel.h"

namespace N_game {
namespace {

// On an object that is seen on the board only, such as where a monster aims.
class StaysOnBoard final : public engine::Component {
 public:
  static void describe(engine::Describe<StaysOnBoard>& type) { type.base<engine::Component>(); }
};
const engine::Registered<StaysOnBoard> registered{"StaysOnBoard"};

template <class... Types>
bool isAnyOf(const engine::Component& component) {
  return (dynamic_cast<const Types*>(&component) || ...);
}

void silence(engine::SceneObject& object) {
  if (object.get<UIPegHealthBar>() || object.get<StaysOnBoard>()) return object.destroyNow();
  for (engine::Component* component : object.getAll<engine::Component>()) {
    if (isAnyOf<PegModel, HeroModel>(*component)) {
      component->setEnabled(false);
    } else if (!isAnyOf<engine::Drawable, engine::AnimationPlayer, engine::Animator,
                        engine::NowAndThen, StaysOnPanel>(*component)) {
      component->destroyNow();
    }
  }
  for (engine::SceneObject* child : object.children()) silence(*child);
}

}  // namespace

engine::SceneObject& makeSilentCopy(const engine::Template& from, engine::SceneObject& parent) {
  engine::SceneObject& holder = engine::SceneObject::make("Copy", &parent);
  holder.setActive(false);  // nothing of the copy runs before it is silent
  engine::SceneObject& copy = engine::current().instantiate(from, &holder);
  silence(copy);
  const auto* behind = parent.getInParents<engine::Drawable>();
  for (auto* drawable : copy.getAllInChildren<engine::Drawable>(true)) {
    drawable->setOrder(drawable->order() + (behind ? behind->order() + 1 : 0));
  }
  showOnPanel(holder);
  holder.setActive(true);
  return copy;
}

void showOnPanel(engine::SceneObject& object, const engine::Drawable* behind) {
  if (!object.parent()) return;
  object.setLayerOfAll(object.parent()->layer());
  if (!behind) behind = object.parent()->getInParents<engine::Drawable>();
  if (!behind) return;
  for (auto* drawable : object.getAllInChildren<engine::Drawable>(true)) {
    drawable->setSortingLayer(behind->sortingLayer());
  }
}

}  // namespace N_game
