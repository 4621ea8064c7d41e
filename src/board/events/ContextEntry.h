#pragma once

#include <flatbuffers/flatbuffers.h>

#include <optional>

#include "board/events/ContextKey.h"
#include "board/events/ContextValue.h"

namespace N_saveData {
struct BoardActorReferenceSaveData;
struct ContextEntrySaveData;
}  // namespace N_saveData

namespace N_game {

// Points to an actor in a save: the hero, or a peg by its index.
struct SavedActorReference {
  SavedActorReference() = default;
  explicit SavedActorReference(const N_saveData::BoardActorReferenceSaveData& saved);

  int type = 0;
  int pegIndex = 0;
};

// One named value that an actor remembers.
class ContextEntry {
 public:
  // Save files hold the numbers up to BoardActor's.
  ENGINE_MEMBER_ENUM(E_Type, int, INVALID, Bool, Int, Float, String, BoardActor, SceneObject,
                     Component, COUNT)

  ContextEntry() = default;
  ContextEntry(ContextKey id, bool value);
  ContextEntry(ContextKey id, int value);
  ContextEntry(ContextKey id, float value);
  ContextEntry(ContextKey id, std::string value);
  ContextEntry(ContextKey id, N_game::BoardActor* value);
  ContextEntry(ContextKey id, engine::SceneObject* value);
  ContextEntry(ContextKey id, engine::Component* value);
  // An actor that is found when all of them are loaded.
  ContextEntry(ContextKey id, std::optional<SavedActorReference> pending);

  const ContextKey& id() const { return _id; }
  E_Type type() const { return _type; }

  // Zero or none when the entry is of another type
  bool getBoolValue() const;
  int getIntValue() const;
  float getFloatValue() const;
  const std::string& getStringValue() const;
  N_game::BoardActor* getBoardActorValue() const;
  engine::SceneObject* getSceneObjectValue() const;
  engine::Component* getComponentValue() const;

  bool hasValidValue() const;  // what it refers to, if anything, is there
  const ContextValue& getBoxedValue() const { return _value; }
  std::string ToString() const;

  bool isSerializable() const;
  bool needsReferenceFixUp() const { return _pendingBoardActor.has_value(); }
  void fixUpReference();
  flatbuffers::Offset<N_saveData::ContextEntrySaveData> serialize(
      flatbuffers::FlatBufferBuilder& builder) const;
  static ContextEntry deserialize(const N_saveData::ContextEntrySaveData& saved);

 private:
  ContextKey _id;
  E_Type _type = E_Type::INVALID;
  ContextValue _value;
  std::optional<SavedActorReference> _pendingBoardActor;
};

// An entry that an actor begins with.
struct ContextEntryDefinition {
  static void describe(engine::Describe<ContextEntryDefinition>&);
  void apply(BoardActor& actor) const;

  ContextKey id;
  ContextEntry::E_Type type = ContextEntry::E_Type::INVALID;
  bool boolValue = false;
  int intValue = 0;
  float floatValue = 0;
  std::string stringValue;
};

}  // namespace N_game
