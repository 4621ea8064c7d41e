// How the garden is saved with its board.

#include "app/random/MRandom.h"
#include "board/ObjectMan.h"
#include "board/events/BoardEventContext.h"
#include "board/events/ContextNamespace.h"
#include "board_generated.h"
#include "heroes/HeroState.h"
#include "heroes/actions/spawning/SpawnBoardActorAction.h"
#include "heroes/dryad/Places.h"
#include "heroes/dryad/SproutManager.h"
#include "heroes/items/ItemInstance.h"

namespace N_game {
namespace {

using Keys = ContextNamespace;
using namespace N_saveData;
using flatbuffers::FlatBufferBuilder;
using flatbuffers::Offset;

Vector2SaveData savedPlace(const engine::Vec3& place) { return {place.x, place.y}; }
engine::Vec3 placeOf(const Vector2SaveData& saved) { return {saved.X(), saved.Y(), 0}; }

int armorLevel() {
  const ItemInstance* armor = ObjectMan::getHeroState()->getCurrentArmor();
  return armor ? armor->level() : 0;
}

}  // namespace

std::vector<Offset<SproutSaveData>> SproutManager::serializeSprouts(
    FlatBufferBuilder& builder) const {
  std::vector<Offset<SproutSaveData>> saved;
  for (std::size_t i = 0; i < _sprouts.size(); ++i) {
    if (!_sprouts[i]) continue;
    const Vector2SaveData place = savedPlace(_sprouts[i]->object().worldPosition());
    saved.push_back(CreateSproutSaveData(builder, &place, _sproutBloomsAttempted[i]));
  }
  return saved;
}

std::vector<Offset<BloomSaveData>> SproutManager::serializeBlooms(
    FlatBufferBuilder& builder) const {
  std::vector<Offset<BloomSaveData>> saved;
  for (const BloomData& bloom : _blooms) {
    if (isNowhere(bloom.position)) continue;
    const std::string action = getAddTriggerActionForBloomType(bloom.type);
    const auto id = action.empty() ? Offset<flatbuffers::String>() : builder.CreateString(action);
    const Vector2SaveData place = savedPlace(bloom.position);
    saved.push_back(CreateBloomSaveData(builder, &place, id));
  }
  return saved;
}

Offset<StatefulRandomData> SproutManager::serializeBloomRandom(FlatBufferBuilder& builder) const {
  return _bloomStatefulRandom->serialize(builder);
}

// Its mark comes first, so that the new sprout finds it.
void SproutManager::deserializeSprout(const SproutSaveData& saved) {
  const engine::Ref<BoardActor> hero = ObjectMan::getHeroActor();
  _sproutBloomsAttempted.push_back(saved.AlreadyBloomed());
  BoardEventContext context;
  context.set(Keys::KEY_DIRECTION, engine::Vec2(0));
  context.set(Keys::KEY_SPROUT_LOAD_POS, placeOf(*saved.Position()));
  context.set(Keys::KEY_INSTIGATOR, hero);
  context.set(Keys::KEY_SOURCE, hero);
  context.set(Keys::KEY_LEVEL, armorLevel());
  _sproutSpawnAction->trigger(context);
}

// It blooms anew, for the armour that is worn now.
void SproutManager::deserializeBloom(const BloomSaveData& saved) {
  if (const ItemInstance* armor = ObjectMan::getHeroState()->getCurrentArmor()) {
    const auto& chance = armor->definition()->bloomData;
    if (chance) _bloomSproutFrameIndex = chance->sproutFrameIndex;
  }
  tryBloom(getClosestSproutActorToPoint(placeOf(*saved.Position())));
}

void SproutManager::deserializeBloomRandom(const StatefulRandomData* saved) {
  _bloomStatefulRandom = makeBloomRandom();
  if (saved) _bloomStatefulRandom->deserialize(saved);
}

}  // namespace N_game
