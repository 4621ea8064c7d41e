#include "app/QualifiedName.h"

#include <cxxabi.h>

namespace N_application {

std::string qualifiedName(std::type_index type) {
  char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
  std::string name;
  for (const char* letter = text ? text : type.name(); *letter; ++letter) {
    if (letter[0] == ':' && letter[1] == ':') continue;
    name += *letter == ':' ? '.' : *letter;
  }
  std::free(text);
  return name;
}

}  // namespace N_application
