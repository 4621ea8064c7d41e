#include "app/events/E_GameEvent.h"
#include "app/events/Subscriptions.h"
#include "app/events/UIEventDispatcher.h"
#include "board/callouts/CalloutMan.h"
#include "heroes/items/ItemDefinition.h"
#include "heroes/items/ItemInstance.h"
#include "heroes/items/LootEvents.h"
#include "presentation/shows/HeroCenteredPresentation.h"
#include "run/challenges/Challenge.h"
#include "run/challenges/ChallengeEvents.h"

namespace N_game {
namespace {

// Tells how a challenge has ended. The list of challenges then hands out what belongs to it, and
// the trinket has a presentation of its own, right behind this one.
class ChallengeCompletePresentation final : public HeroCenteredPresentation {
 public:
  static void describe(engine::Describe<ChallengeCompletePresentation>& type) {
    type.base<HeroCenteredPresentation>();
  }

  void init(const EventArgs& args) override {
    HeroCenteredPresentation::init(args);
    const auto& end = args.get<ChallengeCompletedData>();
    _succeeded = end.succeeded;
    _hasTrinketForSuccess = isTrinket(end.challenge->itemRewardOnSuccess());
    _hasTrinketForFail = isTrinket(end.challenge->itemOnFail());
  }

  engine::Routine doSpecificPresent() override {
    CalloutMan::spawnChallengeCompletedCallout(_succeeded);
    UIEventDispatcher::fireEvent(E_UIEvent::ChallengeCompletePresentationRequested);
    if (_succeeded ? _hasTrinketForSuccess : _hasTrinketForFail) {
      while (!_trinketPresentEnqueued) co_await engine::nextFrame();
      _trinketPresentEnqueued = false;
    }
    co_await HeroCenteredPresentation::doSpecificPresent();
  }

 protected:
  void onCreated() override {
    _events.join<&ChallengeCompletePresentation::onLootReceived>(E_GameEvent::EGE_LootRecieved,
                                                                 this);
  }
  void onDestroyed() override { _events.leave(); }

 private:
  static bool isTrinket(const ItemDefinition* item) {
    return item && item->type == ItemDefinition::E_Type::Trinket;
  }

  void onLootReceived(const LootRecievedData& loot) {
    const bool isReward = loot.source == E_LootReceivedSources::ChallengeReward;
    if (isReward && loot.item && isTrinket(loot.item->definition())) _trinketPresentEnqueued = true;
  }

  bool _succeeded = false;
  bool _hasTrinketForSuccess = false;
  bool _hasTrinketForFail = false;
  bool _trinketPresentEnqueued = false;  // and not yet waited for
  Subscriptions _events;
};
const engine::Registered<ChallengeCompletePresentation> registered{"ChallengeCompletePresentation"};

}  // namespace
}  // namespace N_game
