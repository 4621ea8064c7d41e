#include "app/events/UIEventDispatcher.h"
#include "board/ObjectMan.h"
#include "board/callouts/CalloutMan.h"
#include "heroes/HeroEvents.h"
#include "heroes/HeroState.h"
#include "presentation/shows/HeroCenteredPresentation.h"
#include "run/challenges/Challenge.h"
#include "run/challenges/ChallengeEvents.h"
#include "run/challenges/ChallengeMan.h"

namespace N_game {
namespace {

// Tells how a challenge has ended, and gives the hero what belongs to it.
class ChallengeCompletePresentation final : public HeroCenteredPresentation {
 public:
  static void describe(engine::Describe<ChallengeCompletePresentation>& type) {
    type.base<HeroCenteredPresentation>();
  }

  void init(const EventArgs& args) override {
    HeroCenteredPresentation::init(args);
    _end = args.get<ChallengeCompletedData>();
  }

  engine::Routine doSpecificPresent() override {
    CalloutMan::spawnChallengeCompletedCallout(_end.succeeded);
    UIEventDispatcher::fireEvent(E_UIEvent::ChallengeCompletePresentationRequested);
    settle();
    co_await HeroCenteredPresentation::doSpecificPresent();
  }

 private:
  void settle() const {
    const Challenge& challenge = *_end.challenge;
    ChallengeMan::singleton()->markChallengeReadyForCleanup(&challenge);
    HeroState* hero = ObjectMan::getHeroState();
    if (!hero) return;
    const ItemDefinition* item =
        _end.succeeded ? challenge.itemRewardOnSuccess() : challenge.itemOnFail();
    if (item) {
      const ItemInstance::BonusProperties none;
      hero->setItem(std::make_shared<ItemInstance>(item, none, 0), false, -1);
    }
    if (!_end.succeeded) return;
    if (challenge.itemToRemoveOnSuccess()) hero->removeTrinket(challenge.itemToRemoveOnSuccess());
    hero->modifyXp(challenge.xpReward(), E_Source::ES_ChallengeComplete, -1);
  }

  ChallengeCompletedData _end;
};
const engine::Registered<ChallengeCompletePresentation> registered{"ChallengeCompletePresentation"};

}  // namespace
}  // namespace N_game
