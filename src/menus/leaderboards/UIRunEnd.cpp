#include <cmath>

#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "board/pegs/PegDefinition.h"
#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "engine/text/TextRenderer.h"
#include "hud/board/UIEnemyModel.h"
#include "run/dialogs/DialogFilter.h"
#include "run/dialogs/LastShot.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

// Says how far the last run came and what ended it, with its picture.
class UIRunEnd final : public engine::Component {
 public:
  static void describe(engine::Describe<UIRunEnd>& type) {
    type.base<engine::Component>()
        .required("place", &UIRunEnd::_place)
        .required("end", &UIRunEnd::_end)
        .required("lastShot", &UIRunEnd::_lastShot)
        .required("monster", &UIRunEnd::_monster)
        .required("causes", &UIRunEnd::_causes)
        .required("causeNames", &UIRunEnd::_causeNames)
        .required("afterVictory", &UIRunEnd::_afterVictory)
        .required("afterDefeat", &UIRunEnd::_afterDefeat)
        .required("worldNames", &UIRunEnd::_worldNames);
  }

 protected:
  void onEnabled() override {
    const Profile& profile = *Profile::singleton();
    const bool isVictory = profile.lastRunSnapshot().isVictory;
    for (const auto& part : _afterVictory) part->setActive(isVictory);
    for (const auto& part : _afterDefeat) part->setActive(!isVictory);
    if (isVictory) return hideCauses();

    const std::string& world = _worldNames.at(profile.currentWorldIndexModEndless());
    _place->setText(text(world) + " " + std::to_string(profile.getCurrentDepth()));
    const std::string name = showCause();
    _end->setText(name.empty() ? "" : StringProcessor::fill(text("s_run_end_felled"), name));
    _lastShot->setText(lastShot());
  }

 private:
  static std::string text(const std::string& id) {
    return DKStringTable::getEntry(E_StringTable::Scene, id);
  }

  void hideCauses() {
    _monster->object().setActive(false);
    for (const auto& cause : _causes) cause->setActive(false);
  }

  // Shows what ended the run, and tells its name.
  std::string showCause() {
    const PegDefinition* kind = whoFelledTheHero();
    _monster->object().setActive(kind && kind->isMonster);
    if (kind && kind->isMonster) _monster->showKind(*kind);
    std::string name = kind ? nameOf(kind->name()) : "";
    for (const auto& cause : _causes) {
      const bool isIt = wasFelledBy(cause->name());
      cause->setActive(isIt);
      if (isIt) name = nameOf(cause->name());
    }
    return name;
  }

  // "Last shot: Drum -12, the spikes -5". Lines end between two of them.
  std::string lastShot() const {
    std::string list;
    const auto costs = LastShot::costsByName([this](const auto& cause) { return nameOf(cause); });
    for (const auto& [name, cost] : costs) {
      const std::string one = name + " <c=blood>-" + std::to_string(std::lround(cost)) + "</c>";
      list += (list.empty() ? "" : ", ") + inOneLine(one);
    }
    return list.empty() ? "" : StringProcessor::fill(text("s_run_end_last_shot"), list);
  }

  static std::string inOneLine(const std::string& words) {
    std::string joined;
    for (const char letter : words) {
      joined += letter == ' ' ? "\u00a0" : std::string(1, letter);
      if (letter == '-') joined += "\u2060";  // nor does it end behind a hyphen
    }
    return joined;
  }

  std::string nameOf(const std::string& cause) const {
    for (std::size_t i = 0; i < _causes.size(); ++i) {
      if (_causes[i]->name() == cause) return text(_causeNames.at(i));
    }
    const auto* kind = engine::current().content().find<PegDefinition>(cause);
    return kind ? kind->displayName() : "";
  }

  static bool wasFelledBy(const std::string& name) {
    return Profile::singleton()->hasDialogFilter({DialogFilterKeys::FelledBy, name});
  }
  static const PegDefinition* whoFelledTheHero() {
    for (const auto* kind : engine::current().content().all<PegDefinition>()) {
      if (wasFelledBy(kind->name())) return kind;
    }
    return nullptr;
  }

  engine::Ref<engine::TextRenderer> _place, _end, _lastShot;
  engine::Ref<UIEnemyModel> _monster;
  std::vector<engine::Ref<engine::SceneObject>> _afterVictory, _afterDefeat;  // seen only then
  std::vector<engine::Ref<engine::SceneObject>> _causes;  // what is no monster, each named after it
  std::vector<TextId> _causeNames;                        // ids, one for each
  std::vector<TextId> _worldNames;                        // ids, by world
};
const engine::Registered<UIRunEnd> registered{"UIRunEnd"};

}  // namespace
}  // namespace N_game
