#pragma once

#include <string>

namespace engine {
class Template;
}

namespace N_game {

class BoardActor;

// Shows short words that float up from an actor.
class CalloutMan {
 public:
  static void spawnCallout(const engine::Template* callout, BoardActor* actor,
                           const std::string& message);
};

}  // namespace N_game
