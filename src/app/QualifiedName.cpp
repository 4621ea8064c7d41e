#include "app/QualifiedName.h"

#include <cxxabi.h>

namespace N_application {

std::string qualifiedName(std::type_index type) {
  char* text = abi::__cxa_demangle(type.name(), nullptr, nullptr, nullptr);
  std::string name = text ? text : type.name();
  std::free(text);
  for (std::size_t at; (at = name.find("::")) != std::string::npos;) name.replace(at, 2, ".");
  return name;
}

}  // namespace N_application
