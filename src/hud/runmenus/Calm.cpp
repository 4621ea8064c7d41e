#include "hud/runmenus/Calm.h"

#include <algorithm>

#include "engine/input/InputSource.h"
#include "engine/objects/Engine.h"

namespace N_game {
namespace {

// In seconds
constexpr float pause = 0.4f;         // between two presses of a player in a hurry there is less
constexpr float longestHurry = 1.5f;  // after that, the player has seen what came up and means it

// The keys that take an offer, and also hurry the count before it.
bool isPressing() {
  const engine::InputSource& hands = engine::services().input;
  const auto confirms = [](const auto& pad) { return pad.isHeld(engine::PadButton::South); };
  return hands.isHeld(engine::Key::Enter) || hands.isHeld(engine::Key::Space) ||
         hands.isHeld(engine::MouseButton::Left) || !hands.touches().empty() ||
         std::ranges::any_of(hands.pads(), confirms);
}

}  // namespace

void Calm::await() {
  _untilPause = pause;
  _sinceAwaited = 0;
}

void Calm::onFrame(float time) {
  if (isHere()) return;
  _sinceAwaited += time;
  _untilPause = isPressing() && _sinceAwaited < longestHurry ? pause : _untilPause - time;
}

}  // namespace N_game
