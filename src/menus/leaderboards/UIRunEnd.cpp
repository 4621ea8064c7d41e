#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "board/pegs/PegDefinition.h"
#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "engine/text/TextRenderer.h"
#include "hud/cards/UIEnemyModel.h"
#include "run/dialogs/DialogFilter.h"
#include "run/profile/Profile.h"
#include "services/leaderboards/PlayerInfoSnapshot.h"

namespace N_game {
namespace {

// Says how far the last run came and what ended it, with its picture.
class UIRunEnd final : public engine::Component {
 public:
  static void describe(engine::Describe<UIRunEnd>& type) {
    type.base<engine::Component>()
        .required("place", &UIRunEnd::_place)
        .required("end", &UIRunEnd::_end)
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
    _monster->object().parent()->setActive(true);
    if (isVictory) return hideCauses();

    const std::string& world = _worldNames.at(profile.currentWorldIndexModEndless());
    _place->setText(sceneText(world) + " " + std::to_string(profile.getCurrentDepth()));
    const std::string name = showCause();
    _monster->object().parent()->setActive(!name.empty());  // else its frame would be empty
    _end->setText(name.empty() ? "" : StringProcessor::fill(sceneText("s_run_end_felled"), name));
  }

 private:
  void hideCauses() {
    _monster->object().setActive(false);
    for (const auto& cause : _causes) cause->setActive(false);
  }

  // Shows what ended the run, and tells its name.
  std::string showCause() {
    const PegDefinition* kind = whoFelledTheHero();
    _monster->object().setActive(kind && kind->isMonster);
    if (kind && kind->isMonster) _monster->showKind(*kind);
    std::string name = kind ? kind->displayName() : "";
    for (std::size_t i = 0; i < _causes.size(); ++i) {
      const bool isIt = wasFelledBy(_causes[i]->name());
      _causes[i]->setActive(isIt);
      if (isIt) name = sceneText(_causeNames.at(i));
    }
    return name;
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

  engine::Ref<engine::TextRenderer> _place, _end;
  engine::Ref<UIEnemyModel> _monster;
  std::vector<engine::Ref<engine::SceneObject>> _afterVictory, _afterDefeat;  // seen only then
  std::vector<engine::Ref<engine::SceneObject>> _causes;  // other than monsters, by name
  std::vector<TextId> _causeNames;                        // ids, one for each
  std::vector<TextId> _worldNames;                        // ids, by world
};
const engine::Registered<UIRunEnd> registered{"UIRunEnd"};

}  // namespace
}  // namespace N_game
