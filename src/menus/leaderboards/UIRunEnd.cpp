#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "board/pegs/PegDefinition.h"
#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "engine/text/TextRenderer.h"
#include "hud/board/UIEnemyModel.h"
#include "run/dialogs/DialogFilter.h"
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
        .required("monster", &UIRunEnd::_monster)
        .required("spikes", &UIRunEnd::_spikes)
        .required("victory", &UIRunEnd::_victory)
        .required("worldNames", &UIRunEnd::_worldNames);
  }

 protected:
  void onEnabled() override {
    const Profile& profile = *Profile::singleton();
    const std::string& world = _worldNames.at(profile.currentWorldIndexModEndless());
    _place->setText(text(world) + " " + std::to_string(profile.getCurrentDepth()));

    const bool isVictory = profile.lastRunSnapshot().isVictory;
    const bool isBySpikes = !isVictory && wasFelledBy("Spikes");
    const PegDefinition* monster = isVictory || isBySpikes ? nullptr : whoFelledTheHero();
    _victory->setActive(isVictory);
    _spikes->setActive(isBySpikes);
    _monster->object().setActive(monster);
    if (monster) _monster->showKind(*monster);

    const std::string name = monster ? monster->displayName() : text("s_run_end_spikes");
    _end->setText(isVictory               ? text("s_run_end_victory")
                  : monster || isBySpikes ? StringProcessor::fill(text("s_run_end_felled"), name)
                                          : "");
  }

 private:
  static std::string text(const std::string& id) {
    return DKStringTable::getEntry(E_StringTable::Scene, id);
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
  engine::Ref<engine::SceneObject> _spikes, _victory;
  std::vector<TextId> _worldNames;  // ids, by world
};
const engine::Registered<UIRunEnd> registered{"UIRunEnd"};

}  // namespace
}  // namespace N_game
