#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "app/flow/board/StateResolution.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ContactEvents.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/Standing.h"
#include "engine/animation/Animator.h"

namespace N_game {
namespace {

// What is painted behind a daily puzzle follows the play: its face has moods, and the fewer
// monsters are left, the more of its pieces are seen.
class PuzzlePoster final : public engine::Component {
 public:
  using Self = PuzzlePoster;

  static void describe(engine::Describe<Self>& type) {
    type.base<engine::Component>()
        .required("moods", &Self::_moods)
        .required("pieces", &Self::_pieces);
  }

 protected:
  void onEnabled() override {
    _events.join<&Self::onContact>(E_GameEvent::EGE_ActorCollisionPostOnEnter, this);
    _events.join<&Self::onPegDefeated>(E_GameEvent::EGE_PegDefeated, this);
    _events.join<&Self::onWon>(E_GameEvent::EGE_FinaleStarted, this);
    _events.join<&Self::despairWhenLost>(E_GameEvent::EGE_RoundEnding, this);
    _events.join<&Self::despairWhenLost>(E_UIEvent::WallsExitRequested, this);
  }
  void onDisabled() override { _events.leave(); }

 private:
  void onContact(const ActorCollisionOnEnterData& contact) {
    const BoardActor *one = contact.actor0.get(), *other = contact.actor1.get();
    if (!one || !other) return;
    const PegState* met = one->hero() ? other->peg() : other->hero() ? one->peg() : nullptr;
    if (met && met->isMonster()) feel("Hit");
  }
  void onPegDefeated(const PegDefeatedData& defeat) {
    if (!defeat.wasDefeatRequiredToExit) return;
    ++_fallen;
    feel("Fell");
  }
  void onWon() {
    _isOver = false;  // an effect may still fell the last one after the last shot
    feel("Won");
    _isOver = true;
  }
  void despairWhenLost() {
    if (!StateResolution::isLost()) return;
    feel("Lost");
    _isOver = true;
  }

  void feel(const std::string& mood) {
    if (_isOver) return;
    _moods->setTrigger(mood);
    showPieces();
  }

  // Everybody counts alike, however strong.
  void showPieces() {
    float beaten = float(_fallen), all = beaten;
    for (const PegState* peg : ObjectMan::getPegs()) {
      if (!stands(*peg)) continue;
      beaten += 1 - std::min(peg->health() / peg->maxHealth(), 1.0f);
      ++all;
    }
    const std::vector<engine::SceneObject*> pieces = _pieces->children();
    const float seen = all > 0 ? float(pieces.size()) * beaten / all : 0;
    for (std::size_t i = 0; i < pieces.size(); ++i) pieces[i]->setActive(float(i) + 0.5f < seen);
  }

  engine::Ref<engine::Animator> _moods;
  engine::Ref<engine::SceneObject> _pieces;
  int _fallen = 0;
  bool _isOver = false;
  Subscriptions _events;
};
const engine::Registered<PuzzlePoster> registered{"PuzzlePoster"};

}  // namespace
}  // namespace N_game
