#pragma once

#include <string>
#include <vector>

#include "app/events/GameEventDispatcher.h"

// Writes down every game event, or only those asked for.
class GameEventDiary : public engine::Living {
 public:
  explicit GameEventDiary(std::initializer_list<N_game::E_GameEvent> only = {}) {
    for (const auto& member : engine::enumMembers<N_game::E_GameEvent>()) {
      const auto event = static_cast<N_game::E_GameEvent>(member.second);
      if (member.second < 0 || event == N_game::E_GameEvent::EGE_COUNT) continue;
      if (only.size() && std::find(only.begin(), only.end(), event) == only.end()) continue;
      N_game::GameEventDispatcher::singleton()->addListener(
          event, N_application::EventHandler(
                     this, lifeKey(), &member.first,
                     [](void* diary, const void* name, const N_application::EventArgs&) {
                       static_cast<GameEventDiary*>(diary)->write(name);
                     }));
    }
  }
  std::vector<std::string> take() { return std::exchange(_events, {}); }

 private:
  void write(const void* name) {
    _events.emplace_back(static_cast<const std::string_view*>(name)->substr(4));  // without EGE_
  }
  std::vector<std::string> _events;
};
