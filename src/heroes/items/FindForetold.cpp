#include "heroes/items/FindForetold.h"

#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegState.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/SceneObject.h"
#include "heroes/HeroState.h"
#include "heroes/items/LootChest.h"

namespace N_game {
namespace {

// While the next shot may be the last one, what the chest holds hangs faintly above the ground
// where it will stand: one can aim for it.
class FindForetold final : public engine::Component {
 public:
  static void describe(engine::Describe<FindForetold>& type) {
    type.base<engine::Component>()
        .required("shelf", &FindForetold::_shelf)
        .required("edge", &FindForetold::_edge)
        .required("faintEdge", &FindForetold::_faintEdge)
        .required("height", &FindForetold::_height)
        .required("shade", &FindForetold::_shade);
  }

 protected:
  void onEnabled() override {
    _events.join<&FindForetold::onRoundBeginning>(E_GameEvent::EGE_RoundBeginning, this);
    _events.join<&FindForetold::putBack>(E_GameEvent::EGE_FinaleStarted, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  struct Look {
    engine::Ref<engine::SpriteRenderer> piece;
    engine::Color color;
    int order;
  };

  void onRoundBeginning() {
    putBack();
    if (!mayNextShotWin()) return;
    _place = _shelf->position();
    engine::Vec3 place = _shelf->worldPosition();
    place.y = _height;
    _shelf->setWorldPosition(place);
    constexpr int behindPegs = 90;  // and behind a lesson
    for (auto* piece : _shelf->getAllInChildren<engine::SpriteRenderer>(true)) {
      _looks.push_back({piece, piece->color(), piece->order()});
      piece->setColor(_shade);
      piece->setOrder(piece->order() - behindPegs);
    }
    setForetold(true);
  }

  void putBack() {
    if (_looks.empty()) return;
    for (const Look& look : _looks) {
      if (!look.piece) continue;
      look.piece->setColor(look.color);
      look.piece->setOrder(look.order);
    }
    _looks.clear();
    setForetold(false);
    _shelf->setPosition(_place);
  }

  void setForetold(bool isForetold) {
    _edge->setEnabled(!isForetold);
    _faintEdge->setEnabled(isForetold);
    if (auto* chest = object().get<LootChest>()) chest->setForetold(isForetold);
  }

  // Authored
  engine::Ref<engine::SceneObject> _shelf;
  engine::Ref<engine::Drawable> _edge, _faintEdge;  // of light, around what is dark itself
  float _height = 0;
  engine::Color _shade;

  // Running
  engine::Vec3 _place{0};
  std::vector<Look> _looks;  // of what lies there, as it was
  Subscriptions _events;
};
const engine::Registered<FindForetold> registered{"FindForetold"};

}  // namespace

bool mayNextShotWin() {
  constexpr float goodShot = 3;  // bumps
  float left = 0;
  for (const PegState* peg : ObjectMan::getPegs()) {
    if (peg->isDefeatRequiredToExit()) left += std::max(peg->health(), 0.0f);
  }
  return left > 0 && left <= goodShot * ObjectMan::getHeroState()->getMaxDamageThreat();
}

}  // namespace N_game
