#include "app/events/E_UIEvent.h"
#include "app/flow/run/RunReviewStartedData.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "engine/draw/Picture.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "run/dialogs/DialogSequenceDatabase.h"
#include "run/profile/Profile.h"
#include "run/review/CurtainShow.h"
#include "save/DuskbannerStorage.h"

namespace N_game {
namespace {

constexpr auto hasBeenReviewed = "REVIEWED";  // a filter that the first greeting adds

// What is talked about, of each world: below the first figure the house was bored, below the second
// it was content.
struct Applause {
  int bored, content;
};
constexpr Applause applauseOfWorld[] = {{120, 220}, {400, 650}, {800, 1100}};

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
      : CurtainShow(E_UIEvent::RunReviewStartRequested, E_ApplicationEvent::EAE_RunReviewComplete,
                    E_DialogCategory::RunReview, "REVIEW") {}

 protected:
  void prepare(const EventArgs& args) override {
    static constexpr const char* headlines[] = {"s_runreview_midrun", "s_runreview_defeat",
                                                "s_runreview_victory"};
    _data = args.get<RunReviewStartedData>();
    Profile& profile = *Profile::singleton();
    if (_data.runType == E_RunType::WeeklyChallenge &&
        _data.runReviewType != RunReviewType::MidRun) {
      profile.endWeeklyChallenge(_data.runReviewType == RunReviewType::Victory);
      DuskbannerStorage::saveGame(profile.getProfileSlot());
    }
    _isFirst = !profile.hasDialogFilter({hasBeenReviewed, ""});
    _headline->setText(DKStringTable::getEntry(E_StringTable::Scene,
                                               headlines[static_cast<int>(_data.runReviewType)]));
    _gold->setText(
        StringProcessor::fill(DKStringTable::getEntry(E_StringTable::Scene, "s_runreview_gold"),
                              "<c=gold-victory>" + std::to_string(profile.loot()) + "</c>"));
    _hero->setPicture(_heroPictures.at(static_cast<int>(profile.heroType())));
  }

  // Whoever lives to see the first one has earned the Applause.
  void conclude() override {
    if (_data.runReviewType == RunReviewType::MidRun) Profile::singleton()->unlockScarab();
  }

  std::vector<std::string> greetings() const override {
    const Profile& profile = *Profile::singleton();
    const bool isWeekly = _data.runType == E_RunType::WeeklyChallenge;
    const int world = profile.currentWorldIndexModEndless();
    switch (_data.runReviewType) {
      case RunReviewType::MidRun:
        return {_isFirst ? "MID_FIRST" : "MID_" + std::to_string(world + 1), applause()};
      case RunReviewType::Death:
        if (isWeekly) return {"WEEKLY_LOSS"};
        return {profile.runCount() == 1 ? "END_FIRST" : "END"};
      default:
        if (isWeekly) return {"WEEKLY_WIN"};
        return {profile.getFirstTimeFinalBossKill() ? "VICTORY_FIRST" : "VICTORY"};
    }
  }

  std::string farewell() const override {
    if (_data.runReviewType == RunReviewType::MidRun) return _isFirst ? "BYE_MID_FIRST" : "BYE_MID";
    if (_data.runType == E_RunType::WeeklyChallenge) return "BYE_WEEKLY";
    if (_data.runReviewType == RunReviewType::Death) return "BYE_END";
    return Profile::singleton()->getFirstTimeFinalBossKill() ? "BYE_VICTORY_FIRST" : "BYE_VICTORY";
  }

 private:
  std::string applause() const {
    const Profile& profile = *Profile::singleton();
    const Applause& expected = applauseOfWorld[profile.currentWorldIndexModEndless()];
    if (profile.loot() < expected.bored) return "GOLD_BAD";
    return profile.loot() < expected.content ? "GOLD_MEDIUM" : "GOLD_GOOD";
  }

  RunReviewStartedData _data;
  bool _isFirst = false;
  engine::Ref<engine::TextRenderer> _headline;
  engine::Ref<engine::TextRenderer> _gold;
  engine::Ref<engine::SpriteRenderer> _hero;
  std::vector<const engine::Picture*> _heroPictures;  // by E_Hero
};
const engine::Registered<RunReviewSequenceController> registered{"RunReviewSequenceController"};

}  // namespace
}  // namespace N_game
