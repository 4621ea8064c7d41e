#include "app/events/E_UIEvent.h"
#include "app/flow/run/RunReviewStartedData.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/Profile.h"
#include "run/review/CurtainShow.h"
#include "save/DuskbannerStorage.h"

namespace N_game {
namespace {

// The run's review: how it went and what it earned.
class RunReviewSequenceController final : public CurtainShow {
 public:
  using Self = RunReviewSequenceController;

  static void describe(engine::Describe<Self>& type) {
    type.base<CurtainShow>()
        .required("headline", &Self::_headline)
        .required("gold", &Self::_gold)
        .required("hero", &Self::_hero)
        .required("heroPictures", &Self::_heroPictures);
  }

  RunReviewSequenceController()
      : CurtainShow(E_UIEvent::RunReviewStartRequested, E_ApplicationEvent::EAE_RunReviewComplete) {
  }

 protected:
  void prepare(const EventArgs& args) override {
    static constexpr const char* headlines[] = {"s_runreview_midrun", "s_runreview_defeat",
                                                "s_runreview_victory"};
    const auto& review = args.get<RunReviewStartedData>();
    const auto type = static_cast<int>(review.runReviewType);
    Profile& profile = *Profile::singleton();
    if (review.runType == E_RunType::WeeklyChallenge &&
        review.runReviewType != RunReviewType::MidRun) {
      profile.endWeeklyChallenge(review.runReviewType == RunReviewType::Victory);
      DuskbannerStorage::saveGame(profile.getProfileSlot());
    }
    _headline->setText(DKStringTable::getEntry(E_StringTable::Scene, headlines[type]));
    _gold->setText(
        StringProcessor::fill(DKStringTable::getEntry(E_StringTable::Scene, "s_runreview_gold"),
                              "<c=gold-victory>" + std::to_string(profile.loot()) + "</c>"));
    _hero->setPicture(_heroPictures.at(static_cast<int>(profile.heroType())));
  }

 private:
  engine::Ref<engine::TextRenderer> _headline;
  engine::Ref<engine::TextRenderer> _gold;
  engine::Ref<engine::SpriteRenderer> _hero;
  std::vector<const engine::Picture*> _heroPictures;  // by E_Hero
};
const engine::Registered<RunReviewSequenceController> registered{"RunReviewSequenceController"};

}  // namespace
}  // namespace N_game
