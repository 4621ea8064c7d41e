#include <cmath>

#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegDefinition.h"
#include "engine/data/Content.h"
#include "engine/draw/Camera.h"
#include "engine/draw/SpriteRenderer.h"
#include "engine/objects/Engine.h"
#include "engine/text/TextRenderer.h"
#include "heroes/HeroModel.h"
#include "hud/frame/PanelPlace.h"
#include "run/dialogs/LastShot.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Names who has taken health from the hero while the player aims the next shot: down in the wing,
// where nothing else stands. Where a run's odd rule hangs there, it stays up below the hero's
// panel. Without room for it in the wing, it stands below that panel in flight.
class UIShotCosts final : public engine::Component {
 public:
  static void describe(engine::Describe<UIShotCosts>& type) {
    type.base<engine::Component>()
        .required("text", &UIShotCosts::_text)
        .required("ground", &UIShotCosts::_ground)
        .required("causes", &UIShotCosts::_causes)
        .required("causeNames", &UIShotCosts::_causeNames)
        .required("saved", &UIShotCosts::_savedText)
        .field("boardSize", &UIShotCosts::_boardSize)
        .field("cornerAtRest", &UIShotCosts::_cornerAtRest)
        .field("topAboveRule", &UIShotCosts::_topAboveRule);
  }

 protected:
  void onFrame(float) override {
    std::string list;
    const auto costs = LastShot::costsByName([this](const auto& cause) { return nameOf(cause); });
    for (const auto& [name, cost] : costs) {
      const long amount = std::lround(cost);
      if (amount <= 0) continue;
      list += name + " <c=negative>-" + std::to_string(amount) + "</c><q=health>\n";
    }
    const int saved = LastShot::savedByCardboard;
    if (saved > 0) list += StringProcessor::fill(scene(_savedText), std::to_string(saved));
    if (!list.empty() && list.back() == '\n') list.pop_back();
    if (_text->text() != list) _text->setText(list);
    const engine::Camera* camera = engine::Camera::showing(object());
    if (camera) place(camera->view());
    layGround();
  }

 private:
  static std::string scene(const std::string& id) {
    return DKStringTable::getEntry(E_StringTable::Scene, id);
  }

  std::string nameOf(const std::string& cause) const {
    for (std::size_t i = 0; i < _causes.size(); ++i) {
      if (_causes[i] == cause) return scene(_causeNames.at(i));
    }
    const auto* kind = engine::current().content().find<PegDefinition>(cause);
    return kind ? kind->displayName() : "";
  }

  // A narrow window has no wing: there it would lie on the board at rest. A wide one keeps it for
  // then, so that the flight has one report less.
  void place(const engine::Rect& view) {
    const HeroModel* hero = ObjectMan::getHeroModel();
    const bool isAtRest = hero && hero->isInBallista();
    const float wing = roomAroundBoard(view, _boardSize).x / 2;
    const bool isAboveRule = hasRuleInWing();
    const float sizeAtRest = isAboveRule ? 1 : 1.25F;  // there is time to read it
    const engine::Vec2 words = _text->measure() * sizeAtRest;
    const bool hasRoom = wing > _cornerAtRest.x + words.x;
    const float low = view.least.y + _cornerAtRest.y + words.y - object().worldPosition().y;
    const float top = isAboveRule ? _topAboveRule : low;
    _text->object().setPosition({0, isAtRest ? top : 0, 0});
    const float size = hasRoom == isAtRest ? (isAtRest ? sizeAtRest : 1) : 0;
    _text->object().setScale(engine::Vec3(size));
  }

  // A daily puzzle's or weekly challenge's, and the calendar of its shots.
  static bool hasRuleInWing() {
    const E_RunType run = Profile::singleton()->activeRunType();
    return run == E_RunType::DailyPuzzle || run == E_RunType::WeeklyChallenge;
  }

  // As large as the words need it, whatever hangs behind them.
  void layGround() {
    constexpr float margin = 1.7F;
    const bool hasWords = _text->isEnabled() && !_text->text().empty();
    _ground->setEnabled(hasWords);
    if (!hasWords) return;
    const engine::Vec2 words = _text->measure();
    _ground->setSize(words + 2 * margin);
    _ground->object().setPosition({words.x / 2, -words.y / 2, 0});
  }

  // Authored
  engine::Ref<engine::TextRenderer> _text;
  engine::Ref<engine::SpriteRenderer> _ground;
  std::vector<std::string> _causes;  // that are no peg, by the names that LastShot has
  std::vector<TextId> _causeNames;   // ids, one for each
  TextId _savedText;                 // what Cardboard has kept off
  engine::Vec2 _boardSize{1};     // what the board's own camera always shows; only its shape counts
  engine::Vec2 _cornerAtRest{0};  // the list's lower left one, from that of the window
  float _topAboveRule = 0;        // of the list at rest, from here
};
const engine::Registered<UIShotCosts> registeredCosts{"UIShotCosts"};

}  // namespace
}  // namespace N_game
