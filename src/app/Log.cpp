#include "app/Log.h"

#include "engine/data/OrderedMap.h"
#include "engine/system/Log.h"

namespace N_application {
namespace {

engine::OrderedMap<std::string, E_Level>& channels() {
  static engine::OrderedMap<std::string, E_Level> map;
  return map;
}

E_Level levelOfOthers = E_Level::EL_None;

bool isHeard(const std::string& channel, E_Level level) {
  const E_Level* admitted = channels().find(channel);
  return (admitted ? *admitted : levelOfOthers) >= level;
}

}  // namespace

void Log::setLevelOfOthers(E_Level level) { levelOfOthers = level; }

void Log::registerChannel(const std::string& channel, E_Level level) {
  channels()[channel] = level;
}

void Log::getChannelLists(std::vector<std::string>& channelNames,
                          std::vector<E_Level>& channelLevels) {
  channelNames.clear();
  channelLevels.clear();
  for (const auto& [name, level] : channels()) {
    channelNames.push_back(name);
    channelLevels.push_back(level);
  }
}

void Log::log(const std::string& channel, const std::string& message) {
  if (isHeard(channel, E_Level::EL_Verbose)) engine::log().info(channel + ": " + message);
}

void Log::warn(const std::string& channel, const std::string& message) {
  if (isHeard(channel, E_Level::EL_Warn)) engine::log().warning(channel + ": " + message);
}

void Log::error(const std::string& channel, const std::string& message) {
  if (isHeard(channel, E_Level::EL_Error)) engine::log().error(channel + ": " + message);
}

}  // namespace N_application
