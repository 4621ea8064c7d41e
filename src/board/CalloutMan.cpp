#include "board/CalloutMan.h"

#include "board/BoardActor.h"
#include "board/Callout.h"
#include "engine/objects/Engine.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

Callout* CalloutMan::spawnCallout(const engine::Template* callout, BoardActor* actor,
                                  const std::string& message) {
  if (!callout || !actor) return nullptr;
  engine::SceneObject& shown =
      engine::current().instantiate(*callout, actor->object().worldPosition(), engine::noRotation);
  auto* text = shown.getInChildren<engine::TextRenderer>();
  if (text && !message.empty()) text->setText(message);
  return shown.get<Callout>();
}

}  // namespace N_game
