#include "app/events/GameEventDispatcher.h"
#include "app/events/Subscriptions.h"
#include "board/BoardActor.h"
#include "board/ObjectMan.h"
#include "board/events/ActorEvents.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/Standing.h"
#include "engine/objects/Component.h"
#include "heroes/HeroState.h"
#include "heroes/buffs/BuffMan.h"
#include "monsters/elites/GutWormBitSpawner.h"
#include "run/dialogs/DialogFilter.h"
#include "run/profile/Profile.h"
#include "run/profile/RunDetails.h"

namespace N_game {
namespace {

constexpr auto lastBoard = "LASTBOARD";    // UNHURT, CLOSE, QUICK or LONG
constexpr auto encoreRank = "ENCORERANK";  // its number
constexpr auto story = "STORY";            // DUE, until a run's talk of a story makes it TOLD

constexpr float closeHealth = 0.12f;  // of all
constexpr int quickRounds = 3;
constexpr int longRounds = 12;

// Notes what was remarkable about a board and the night, for those who talk about it afterwards.
class BoardGossip final : public engine::Component {
 public:
  static void describe(engine::Describe<BoardGossip>& type) { type.base<engine::Component>(); }

 protected:
  void onStart() override {
    _events.join<&BoardGossip::onHealthModified>(E_GameEvent::EGE_ActorHealthModified, this);
    _events.join<&BoardGossip::onFinaleStarted>(E_GameEvent::EGE_FinaleStarted, this);
  }

 private:
  void onHealthModified(const ActorHealthModifiedData& change) {
    if (!change.target || !change.target->hero() || change.delta >= 0) return;
    _isUnhurt = false;
    const float most = ObjectMan::getHeroState()->maxHealth();
    _isClose |= change.finalHealth <= most * closeHealth;
    // A hero without health flies on. What hits it then has no part in its fall.
    if (change.prevHealthPercent <= 0 || change.finalHealth > 0) return;
    Profile::singleton()->setRunDialogFilter({DialogFilterKeys::FelledBy, nameOfCause(change)});
  }

  // A status is named by its own name, since whoever gave it may be gone.
  static std::string nameOfCause(const ActorHealthModifiedData& change) {
    switch (change.damageType) {
      case E_DamageType::Poison:
        return "Queasy";
      case E_DamageType::Bleed:
        return "Frayed";
      case E_DamageType::Shock:
        return "Sparkling";
      default:
        break;
    }
    // The damage of Frayed looks like a blow that the hero has dealt itself.
    const bool isOwnBlow =
        change.reason == E_HealthModificationReason::Buff && change.source == change.target;
    if (isOwnBlow && BuffMan::hasBuffApplied(change.target.get(), BuffDefinition::E_Type::Bleed)) {
      return "Frayed";
    }
    for (const auto& actor : {change.source, change.instigator}) {
      if (!actor) continue;
      const auto* hoop = actor->object().get<GutWormBitSpawner>();  // part of a dragon's body
      const BoardActor* owner = hoop && hoop->rootActor() ? hoop->rootActor() : actor.get();
      if (owner->peg()) return owner->peg()->definition()->name();
    }
    return change.reason == E_HealthModificationReason::Spikes ? "Spikes" : "Yourself";
  }

  void onFinaleStarted() {
    noteTheNight();
    noteTheBoard();
  }

  static void noteTheNight() {
    Profile& profile = *Profile::singleton();
    if (const RunDetails* run = profile.activeRunDetails()) {
      profile.setRunDialogFilter({encoreRank, std::to_string(run->encoreRank())});
    }
    if (!profile.hasDialogFilter({story, "TOLD"})) profile.setRunDialogFilter({story, "DUE"});
  }

  void noteTheBoard() const {
    const int rounds = Profile::singleton()->getCurrentRoundIndex() + 1;
    const char* gossip = _isClose                ? "CLOSE"
                         : _isUnhurt             ? "UNHURT"
                         : rounds <= quickRounds ? "QUICK"
                         : rounds >= longRounds  ? "LONG"
                                                 : nullptr;
    if (!gossip) return Profile::singleton()->removeRunDialogFilter(lastBoard);
    Profile::singleton()->setRunDialogFilter({lastBoard, gossip});
  }

  bool _isUnhurt = true;
  bool _isClose = false;
  Subscriptions _events;
};
const engine::Registered<BoardGossip> registered{"BoardGossip"};

}  // namespace
}  // namespace N_game
