#include "app/texts/StringProcessor.h"
#include "engine/objects/Engine.h"
#include "engine/system/Random.h"
#include "engine/text/TextRenderer.h"
#include "run/profile/Profile.h"
#include "services/leaderboards/PlayerInfoDatabase.h"

namespace N_game {
namespace {

struct Guest {
  E_Hero hero;
  const char* name;
  const char* className;
};
constexpr Guest guests[] = {{E_Hero::EH_Warrior, "Flagon", "Warrior"},
                            {E_Hero::EH_Rogue, "Shade", "Rogue"},
                            {E_Hero::EH_Wizard, "Fizz", "Wizard"}};

// What visitors of a fair take home from their run.
class UIReportCard final : public engine::Component {
 public:
  static void describe(engine::Describe<UIReportCard>& type) {
    using Self = UIReportCard;
    type.base<engine::Component>()
        .required("name", &Self::_name)
        .required("class", &Self::_class)
        .required("gamertag", &Self::_gamertag)
        .required("attempt", &Self::_attempt)
        .required("score", &Self::_score)
        .required("depth", &Self::_depth)
        .required("time", &Self::_time)
        .required("comments", &Self::_comments)
        .method("setTextVariables", &Self::setTextVariables);
  }

  void setTextVariables() {
    const Profile& profile = *Profile::singleton();
    const E_Hero hero = PlayerInfoDatabase::singleton()->dbFile().lastSubmittedEntry().heroType;
    const auto* guest = std::ranges::find(guests, hero, &Guest::hero);
    const bool isKnown = guest != std::end(guests);
    const auto index = static_cast<std::size_t>(hero);
    const PerHero<int>& attempts = profile.classAttempts();
    fill(_name, isKnown ? guest->name : "");
    fill(_class, isKnown ? guest->className : "");
    fill(_gamertag, "A-" + std::to_string(engine::services().random.range(0, 1'000'000)));
    fill(_attempt, std::to_string(index < attempts.size() ? attempts[index] : 0));
    fill(_score, std::to_string(profile.loot()));
    fill(_depth, std::to_string(profile.getCurrentDepth()));
    fill(_time, "1:43");
    _comments->setText("Outstandingly Spherical!");
  }

 private:
  using Text = engine::Ref<engine::TextRenderer>;
  static void fill(const Text& text, const std::string& value) {
    text->setText(StringProcessor::fill(text->text(), value));
  }

  Text _name, _class, _gamertag, _attempt, _score, _depth, _time, _comments;
};
const engine::Registered<UIReportCard> registered{"UIReportCard"};

}  // namespace
}  // namespace N_game
