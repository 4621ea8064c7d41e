#pragma once

#include <cstdint>
#include <string>
#include <variant>
#include <vector>

#include "engine/system/Clock.h"

namespace N_application {

// An event as a flat list of named numbers and texts, for a service that counts such things. None
// does: nothing is sent.
struct WebEvent {
  struct Property {
    std::string key;
    std::variant<std::uint32_t, std::string> value;
    friend bool operator==(const Property&, const Property&) = default;
  };

  void addUintProperty(std::string key, std::uint32_t value) {
    properties.push_back({std::move(key), value});
  }
  void addStringProperty(std::string key, std::string value) {
    properties.push_back({std::move(key), std::move(value)});
  }

  std::string id;
  engine::UtcTime time;
  std::vector<Property> properties;
};

}  // namespace N_application
