#include "engine/system/Preferences.h"

#include <sstream>

#include "engine/system/Files.h"
#include "engine/system/Log.h"

namespace engine {
namespace {
constexpr auto fileName = "preferences.txt";
}

Preferences::Preferences(Files& files) : _files(files) {
  if (!files.exists(fileName)) return;
  try {
    const Bytes bytes = files.read(fileName);
    std::istringstream lines(std::string(bytes.begin(), bytes.end()));
    std::string name;
    int value = 0;
    while (lines >> name >> value) _values[name] = value;
  } catch (const FileError& error) {
    log().warning(error.what());
  }
}

int Preferences::get(const std::string& name, int otherwise) const {
  const auto found = _values.find(name);
  return found == _values.end() ? otherwise : found->second;
}

void Preferences::set(const std::string& name, int value) {
  _values[name] = value;
  std::string lines;
  for (const auto& [key, number] : _values) lines += key + " " + std::to_string(number) + "\n";
  try {
    _files.write(fileName, Bytes(lines.begin(), lines.end()));
  } catch (const FileError& error) {
    log().warning(error.what());
  }
}

}  // namespace engine
