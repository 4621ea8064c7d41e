#include "board/population/PegWorkingSet.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "board/BoardActor.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegInitializer.h"
#include "board/pegs/PegState.h"
#include "board/population/CurvePegPlaceholder.h"
#include "board/population/PathPlaceholder.h"
#include "board_generated.h"
#include "engine/data/Content.h"
#include "engine/objects/Engine.h"
#include "engine/system/Log.h"
#include "heroes/buffs/BuffMan.h"
#include "run/dialogs/DialogFilter.h"
#include "run/profile/Profile.h"
#include "run/rules/RuleDefinition.h"
#include "run/rules/RuleMan.h"
#include "save/Each.h"

namespace N_game {
namespace {

const engine::Registered<PegWorkingSet> registered{"PegWorkingSet"};

using N_extensions::ListEx;
using N_saveData::PegSaveData;

template <class T>
std::vector<T*> alive(const std::vector<engine::Ref<T>>& references) {
  std::vector<T*> found;
  for (const auto& reference : references) {
    if (reference) found.push_back(reference.get());
  }
  return found;
}

// Pegs that stand in a scene from the start.
std::vector<PegInitializer*> findFixtures() {
  std::vector<PegInitializer*> fixtures = engine::current().findAll<PegInitializer>();
  std::erase_if(fixtures, [](const auto* fixture) { return !fixture->definition(); });
  return fixtures;
}

std::string nameInRow(const CurvePegPlaceholder& row, std::size_t index) {
  return row.object().name() + "/" + std::to_string(index);
}

// Rules may infect the first few monsters of a room.
class Infection {
 public:
  void reach(const PegState& peg) {
    if (!peg.isDefeatRequiredToExit() || !peg.isMonster()) return;
    RuleMan::forEachActiveRule([&](const RuleDefinition& rule) {
      if (rule.shouldAllEnemiesBeInfected || _count >= rule.numberOfInfectedEnemiesPerRoom) return;
      ++_count;
      if (ListEx::Contains(rule.pegsThatShouldIgnoreInfection, peg.definition())) return;
      BoardActor* actor = peg.boardActor();
      BuffMan::applyBuff(rule.infectionBuffDefintion, "", actor, actor, actor, 0, 1);
    });
  }

 private:
  int _count = 0;
};

void tellProfileOf(const std::vector<const PegDefinition*>& kinds) {
  Profile& profile = *Profile::singleton();
  for (const PegDefinition* kind : kinds) profile.setBoardDialogFilter("HASPEG" + kind->name());
  if (std::any_of(kinds.begin(), kinds.end(),
                  [](const auto* kind) { return kind->isDefeatRequiredToExit; })) {
    profile.setBoardDialogFilter("HASPEGANYMONSTER");
  }
  if (RuleMan::any(&RuleDefinition::noCushion, RuleMan::Here)) {
    profile.setBoardDialogFilter(DialogFilterKeys::NoCushion);
  }
  profile.cacheStartingPegDefinitions(kinds);
}

}  // namespace

void PegWorkingSet::onEnabled() {
  using Event = E_GameEvent;
  using Self = PegWorkingSet;
  _events.join<&Self::onRegisterPegPlaceholder>(Event::EGE_RegisterPegPlaceholder, this);
  _events.join<&Self::onRegisterPathPlaceholder>(Event::EGE_RegisterPathPlaceholder, this);
  _events.join<&Self::onPopulatePegsRequested>(Event::EGE_PopulatePegsRequested, this);
}

void PegWorkingSet::onRegisterPegPlaceholder(const engine::Ref<PegPlaceholder>& placeholder) {
  _pegRequests.push_back(placeholder);
}
void PegWorkingSet::onRegisterPathPlaceholder(const engine::Ref<PathPlaceholder>& path) {
  _pathRequests.push_back(path);
}

void PegWorkingSet::onPopulatePegsRequested(const PopulatePegsRequestedData& data) {
  nameApart();
  if (data.boardSaveData) {
    restore(*data.boardSaveData);
  } else {
    populate(data);
  }
  cleanUp();
  Profile::singleton()->letScarabPerchesKnow();
  GameEventDispatcher::fireEvent(
      E_GameEvent::EGE_PopulatePegsCompleted,
      PopulatePegsCompletedData{.wasPopulatedFromSaveData = data.boardSaveData != nullptr});
}

// A save knows a peg's place by its name, so those of one name are numbered.
void PegWorkingSet::nameApart() const {
  std::map<std::string, int> counts;
  const auto number = [&](engine::SceneObject& place) {
    const int count = ++counts[place.name()];
    if (count > 1) place.setName(place.name() + " " + std::to_string(count));
  };
  for (PegPlaceholder* placeholder : alive(_pegRequests)) number(placeholder->object());
  for (PegInitializer* fixture : findFixtures()) number(fixture->object());
  for (auto* row : engine::current().findAll<CurvePegPlaceholder>()) number(row->object());
}

// --- A fresh board

void PegWorkingSet::populate(const PopulatePegsRequestedData& data) {
  const std::vector<PegInitializer*> fixtures = findFixtures();
  std::vector<const PegDefinition*> kinds;
  Infection infection;
  int nextPegIndex = 0;
  const auto note = [&](const PegState& peg) {
    nextPegIndex = std::max(nextPegIndex, peg.index() + 1);
    ListEx::AddUnique(kinds, peg.definition());
    infection.reach(peg);
  };

  PegRequests pegRequests = alive(_pegRequests);
  PathRequests pathRequests = alive(_pathRequests);
  int onMonsters = 0, onOther = 0;
  for (const SpawnInfo& info :
       computePegSet(pegRequests, pathRequests, data, onMonsters, onOther)) {
    PegPlaceholder& place = *info.placeholder;
    note(info.path
             ? info.path->createPeg(place, *info.definition, info.pegIndex)
             : place.createPeg(*info.definition, info.pegIndex, place.startingContextEntry()));
  }
  for (PegInitializer* fixture : fixtures) {
    note(fixture->init(*fixture->definition(), nextPegIndex, fixture->object().name(), {}, {}));
  }
  for (const auto* row : engine::current().findAll<CurvePegPlaceholder>()) {
    const auto& choice = row->pegDefinitions();
    const CurvePegPlaceholder::Row places = row->row();
    for (std::size_t i = 0; i < places.positions.size(); ++i) {
      const PegDefinition& kind =
          *choice[data.statefulRandom->Range(0, static_cast<int>(choice.size()))];
      note(PegPlaceholder::createPegHelper(kind, nextPegIndex, row->object().parent(),
                                           places.positions[i], nameInRow(*row, i), {}, {},
                                           places.angle));
    }
  }
  tellProfileOf(kinds);
}

// --- A saved board

// Finds the places of saved pegs by their names.
class PegWorkingSet::Restorer {
 public:
  Restorer(const PegRequests& placeholders, const PathRequests& paths) : _paths(paths) {
    for (PegPlaceholder* placeholder : placeholders) add(placeholder->object());
    for (PegInitializer* fixture : findFixtures()) {
      add(fixture->object());
      _fixtures.push_back(fixture->object().name());
    }
    for (auto* row : engine::current().findAll<CurvePegPlaceholder>()) {
      const CurvePegPlaceholder::Row places = row->row();
      for (std::size_t i = 0; i < places.positions.size(); ++i) {
        _places[nameInRow(*row, i)] = {&row->object(), places.positions[i], places.angle};
      }
    }
  }

  void restore(const PegSaveData& saved) const {
    const std::string name = flatbuffers::GetString(saved.Definition());
    const auto* definition = engine::current().content().find<PegDefinition>(name);
    const auto found = _places.find(placeOf(saved));
    if (!definition || found == _places.end()) {
      return engine::log().error("A save has a \"" + name + "\" for which there is no place now");
    }
    const Place& place = found->second;
    auto* fixture = place.object->get<PegInitializer>();
    if (fixture && fixture->definition() == definition)
      return void(fixture->init(saved, *definition));
    PegState& peg = PegPlaceholder::createPegHelper(saved, *definition, place.object->parent(),
                                                    place.position, place.angle);
    const auto* slot = place.object->get<PegPlaceholder>();
    if (!slot || !slot->isPathBound()) return;
    for (const PathPlaceholder* path : _paths) {
      if (path->containsPegSlot(*slot)) return path->initializePath(*slot, peg.object());
    }
  }

 private:
  struct Place {
    engine::SceneObject* object = nullptr;
    engine::Vec3 position{0};
    float angle = 0;
  };

  // Saves of old name no places: their pegs stood in the order of the scene.
  std::string placeOf(const PegSaveData& saved) const {
    const std::string name = flatbuffers::GetString(saved.PlaceholderId());
    return name.empty() && saved.Index() < _fixtures.size() ? _fixtures[saved.Index()] : name;
  }

  void add(engine::SceneObject& object) {
    _places[object.name()] = {&object, object.worldPosition()};
  }

  const PathRequests& _paths;
  std::map<std::string, Place> _places;
  std::vector<std::string> _fixtures;  // in the order of the scene
};

void PegWorkingSet::restore(const N_saveData::BoardSaveData& board) {
  const PathRequests paths = alive(_pathRequests);
  const Restorer restorer(alive(_pegRequests), paths);
  for (const PegSaveData* saved : N_saveData::each(board.Pegs())) restorer.restore(*saved);
}

// Removes the places that stayed empty, and pegs of the scene that the save no longer has.
void PegWorkingSet::cleanUp() {
  for (PegPlaceholder* placeholder : alive(_pegRequests)) placeholder->cleanUpUnusedPlaceholder();
  _pegRequests.clear();
  for (PegInitializer* fixture : findFixtures()) fixture->object().destroyNow();
  for (auto* row : engine::current().findAll<CurvePegPlaceholder>()) row->object().destroyNow();
}

}  // namespace N_game
