#pragma once

#include <map>
#include <string>

namespace engine {

class Files;

// A few small numbers that belong to this machine and to no profile.
class Preferences {
 public:
  explicit Preferences(Files& files);  // reads "preferences.txt" when it is there

  int get(const std::string& name, int otherwise = 0) const;
  void set(const std::string& name, int value);  // kept on disk at once

 private:
  Files& _files;
  std::map<std::string, int> _values;
};

}  // namespace engine
