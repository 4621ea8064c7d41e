#include "board/CalloutMan.h"

#include "board/BoardActor.h"
#include "engine/objects/Engine.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

void CalloutMan::spawnCallout(const engine::Template* callout, BoardActor* actor,
                              const std::string& message) {
  if (!callout || !actor) return;
  engine::SceneObject& shown =
      engine::current().instantiate(*callout, actor->object().worldPosition(), engine::noRotation);
  auto* text = shown.getInChildren<engine::TextRenderer>();
  if (text && !message.empty()) text->setText(message);
}

}  // namespace N_game
