#pragma once

#include <string>

namespace engine {

// Something authored that is shared and never changes while the game runs: definitions, templates,
// pictures, sounds. There is one object for each, so that two can be compared by address.
class Asset {
 public:
  Asset() = default;
  Asset(const Asset&) = delete;
  Asset& operator=(const Asset&) = delete;
  virtual ~Asset() = default;

  const std::string& name() const { return _name; }

 private:
  friend class Content;
  std::string _name;
};

}  // namespace engine
