#pragma once

#include <string>
#include <string_view>

namespace engine {

// What content may use, told from the types' own descriptions: all classes, by their families.
std::string tellClasses();

// A class, record or enumeration: its fields, what may be called, those that derive from it.
// If nothing has that name, tells the similar names. Throws if there are none of these either.
std::string tellClass(std::string_view name);

}  // namespace engine
