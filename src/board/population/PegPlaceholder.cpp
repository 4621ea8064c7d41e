#include "board/population/PegPlaceholder.h"

#include "app/ListEx.h"
#include "app/events/E_GameEvent.h"
#include "app/events/GameEventDispatcher.h"
#include "board/pegs/PegDefinition.h"
#include "board/pegs/PegInitializer.h"
#include "board/pegs/PegState.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "run/profile/Profile.h"

namespace N_game {
namespace {

const engine::Registered<PegPlaceholder> registered{"PegPlaceholder"};

const engine::Template* templateOf(const PegDefinition& definition) {
  const engine::Template* bottle =
      definition.needsRandomPotionModelPrefab
          ? Profile::singleton()->getModelPrefabForRandomPotion(&definition)
          : nullptr;
  return bottle ? bottle : definition.prefab;
}

PegInitializer& initializerOf(engine::SceneObject& object) {
  PegInitializer* initializer = object.get<PegInitializer>();
  return initializer ? *initializer : object.add<PegInitializer>();
}

}  // namespace

void PegPlaceholder::describe(engine::Describe<PegPlaceholder>& type) {
  using Self = PegPlaceholder;
  type.base<engine::Component>()
      .field("sizes", &Self::_sizes)
      .field("pegOverride", &Self::_pegOverride)
      .field("startingContextEntry", &Self::_startingContextEntry)
      .check<&Self::check>();
}

void PegPlaceholder::check(const engine::Value& where) const {
  if (_sizes.empty() && !_pegOverride) where.fail("nothing fits here: give sizes or a pegOverride");
  if (_pegOverride && !_pegOverride->prefab && !_pegOverride->needsRandomPotionModelPrefab) {
    where.fail("the pegOverride has no prefab");
  }
}

void PegPlaceholder::onEnabled() {
  _events.join<&PegPlaceholder::onPegRegistrationRequested>(
      E_GameEvent::EGE_PegRegistrationRequested, this);
}

void PegPlaceholder::onPegRegistrationRequested() {
  GameEventDispatcher::fireEvent(E_GameEvent::EGE_RegisterPegPlaceholder,
                                 engine::Ref<PegPlaceholder>(this));
}

bool PegPlaceholder::containsSize(E_PegSize query) const {
  return N_extensions::ListEx::Contains(_sizes, query);
}

PegState& PegPlaceholder::createPeg(const PegDefinition& definition, int pegIndex,
                                    const ContextEntryDefinition& startingContext) {
  PegState& peg = createPegHelper(definition, pegIndex, object().parent(), object().worldPosition(),
                                  object().name(), startingContext, {});
  object().destroyNow();
  return peg;
}

PegState& PegPlaceholder::createPegHelper(const PegDefinition& definition, int pegIndex,
                                          engine::SceneObject* anchor, const engine::Vec3& position,
                                          const std::string& placeholderId,
                                          const ContextEntryDefinition& startingContext,
                                          const PegReplacePassThroughData& pegReplaceData,
                                          float angle) {
  return initializerOf(createPegSceneObject(definition, anchor, position, angle))
      .init(definition, pegIndex, placeholderId, startingContext, pegReplaceData);
}

PegState& PegPlaceholder::createPegHelper(const N_saveData::PegSaveData& saved,
                                          const PegDefinition& definition,
                                          engine::SceneObject* anchor, const engine::Vec3& position,
                                          float angle) {
  return initializerOf(createPegSceneObject(definition, anchor, position, angle))
      .init(saved, definition);
}

engine::SceneObject& PegPlaceholder::createPegSceneObject(const PegDefinition& definition,
                                                          engine::SceneObject* anchor,
                                                          const engine::Vec3& position,
                                                          float angle) {
  const engine::Template* made = templateOf(definition);
  if (!made) throw std::runtime_error("the peg \"" + definition.name() + "\" has no prefab");
  return engine::current().instantiate(*made, anchor ? anchor->toLocal(position) : position,
                                       engine::turned(angle), anchor);
}

}  // namespace N_game
