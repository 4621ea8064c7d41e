#include "board/events/ContextEntry.h"

#include "board/BoardActor.h"
#include "board/events/ContextNamespace.h"
#include "board_generated.h"
#include "engine/system/Log.h"

namespace N_game {
namespace {

namespace saved = N_saveData;

template <class T>
T valueOr(const ContextValue& value, T otherwise) {
  const T* held = std::get_if<T>(&value);
  return held ? *held : otherwise;
}

bool isSaved(ContextEntry::E_Type type) {
  return type >= ContextEntry::E_Type::Bool && type <= ContextEntry::E_Type::BoardActor;
}

}  // namespace

SavedActorReference::SavedActorReference(const saved::BoardActorReferenceSaveData& saved)
    : type(static_cast<int>(saved.Type())), pegIndex(static_cast<int>(saved.PegIndex())) {}

// --- The value

ContextEntry::ContextEntry(ContextKey id, bool value)
    : _id(id), _type(E_Type::Bool), _value(value) {}
ContextEntry::ContextEntry(ContextKey id, int value) : _id(id), _type(E_Type::Int), _value(value) {}
ContextEntry::ContextEntry(ContextKey id, float value)
    : _id(id), _type(E_Type::Float), _value(value) {}
ContextEntry::ContextEntry(ContextKey id, std::string value)
    : _id(id), _type(E_Type::String), _value(std::move(value)) {}
ContextEntry::ContextEntry(ContextKey id, N_game::BoardActor* value)
    : _id(id), _type(E_Type::BoardActor), _value(engine::Ref(value)) {}
ContextEntry::ContextEntry(ContextKey id, engine::SceneObject* value)
    : _id(id), _type(E_Type::SceneObject), _value(engine::Ref(value)) {}
ContextEntry::ContextEntry(ContextKey id, engine::Component* value)
    : _id(id), _type(E_Type::Component), _value(engine::Ref(value)) {}
ContextEntry::ContextEntry(ContextKey id, std::optional<SavedActorReference> pending)
    : _id(id),
      _type(E_Type::BoardActor),
      _value(engine::Ref<N_game::BoardActor>()),
      _pendingBoardActor(pending) {}

bool ContextEntry::getBoolValue() const { return valueOr(_value, false); }
int ContextEntry::getIntValue() const { return valueOr(_value, 0); }
float ContextEntry::getFloatValue() const { return valueOr(_value, 0.0f); }
const std::string& ContextEntry::getStringValue() const {
  static const std::string none;
  const auto* text = std::get_if<std::string>(&_value);
  return text ? *text : none;
}
BoardActor* ContextEntry::getBoardActorValue() const {
  return valueOr(_value, engine::Ref<N_game::BoardActor>()).get();
}
engine::SceneObject* ContextEntry::getSceneObjectValue() const {
  return valueOr(_value, engine::Ref<engine::SceneObject>()).get();
}
engine::Component* ContextEntry::getComponentValue() const {
  return valueOr(_value, engine::Ref<engine::Component>()).get();
}

bool ContextEntry::hasValidValue() const { return _type == E_Type::INVALID || !isNothing(_value); }

std::string ContextEntry::ToString() const {
  const std::string start = _id.text() + " : ";
  return isNothing(_value) ? start : start + textOf(_value) + "(" + engine::enumName(_type) + ")";
}

// --- Saves

// The number of lightning bugs isn't saved, since the bugs themselves aren't.
bool ContextEntry::isSerializable() const {
  return isSaved(_type) && _id != ContextNamespace::KEY_LIGHTNING_BUG_COUNT;
}

void ContextEntry::fixUpReference() {
  _value = engine::Ref(N_game::BoardActor::getBoardActor(_pendingBoardActor));
}

flatbuffers::Offset<saved::ContextEntrySaveData> ContextEntry::serialize(
    flatbuffers::FlatBufferBuilder& builder) const {
  if (!isSaved(_type)) {
    engine::log().error("Can't serialize context entry " + _id.text() + "(" +
                        engine::enumName(_type) + ")");
  }
  const auto id = builder.CreateString(_id.text());
  const auto text = _type == E_Type::String ? builder.CreateString(getStringValue()) : 0;
  flatbuffers::Offset<saved::BoardActorReferenceSaveData> actor;
  if (_type == E_Type::BoardActor) {
    if (const N_game::BoardActor* target = getBoardActorValue()) {
      actor = target->serializeReference(builder);
    } else {
      engine::log().error("Invalid board actor stored in ContextEntry for " + _id.text());
    }
  }
  const auto value = saved::CreateContextEntryValueSaveData(
      builder, static_cast<saved::ContextEntryValueType>(_type), getBoolValue(), getIntValue(),
      getFloatValue(), text, actor);
  return saved::CreateContextEntrySaveData(builder, id, value);
}

ContextEntry ContextEntry::deserialize(const saved::ContextEntrySaveData& data) {
  const ContextKey id = flatbuffers::GetStringView(data.Id());
  const saved::ContextEntryValueSaveData& value = *data.Value();
  switch (value.Type()) {
    case saved::ContextEntryValueType::Bool:
      return {id, value.BoolValue()};
    case saved::ContextEntryValueType::Int:
      return {id, value.IntValue()};
    case saved::ContextEntryValueType::Float:
      return {id, value.FloatValue()};
    case saved::ContextEntryValueType::String:
      return {id, flatbuffers::GetString(value.StringValue())};
    case saved::ContextEntryValueType::BoardActor: {
      const auto* actor = value.BoardActorValue();
      return {id, actor ? std::optional(SavedActorReference(*actor)) : std::nullopt};
    }
    default:
      engine::log().error("Can't deserialize context entry " + id.text() + "(" +
                          engine::enumName(static_cast<E_Type>(value.Type())) + ")");
      return {};
  }
}

// --- Definitions

void ContextEntryDefinition::describe(engine::Describe<ContextEntryDefinition>& type) {
  using Self = ContextEntryDefinition;
  type.required("id", &Self::id)
      .required("type", &Self::type)
      .field("boolValue", &Self::boolValue)
      .field("intValue", &Self::intValue)
      .field("floatValue", &Self::floatValue)
      .field("stringValue", &Self::stringValue);
}

void ContextEntryDefinition::apply(BoardActor& actor) const {
  using Type = ContextEntry::E_Type;
  if (type == Type::Bool) actor.setBoolContextEntry(id, boolValue);
  if (type == Type::Int) actor.setIntContextEntry(id, intValue);
  if (type == Type::Float) actor.setFloatContextEntry(id, floatValue);
  if (type == Type::String) actor.setStringContextEntry(id, stringValue);
}

}  // namespace N_game
