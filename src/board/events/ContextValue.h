#pragma once

#include <string>
#include <variant>

#include "board/DamageTypes.h"
#include "engine/data/Asset.h"
#include "engine/objects/SceneObject.h"

namespace N_game {

class BoardActor;
class EnginePhysicsObject;

// A value of the board's events: of one kind, and never taken for another.
using ContextValue = std::variant<std::monostate, bool, int, float, std::string, engine::Vec2,
                                  engine::Ref<BoardActor>, engine::Ref<EnginePhysicsObject>,
                                  engine::Ref<engine::SceneObject>, engine::Ref<engine::Component>,
                                  const engine::Asset*, E_DamageType, engine::Vec3>;

bool isNothing(const ContextValue& value);            // no value, or a reference to what is gone
engine::Living* livingOf(const ContextValue& value);  // what a reference refers to
std::string textOf(const ContextValue& value);        // for logs

}  // namespace N_game
