#pragma once

namespace engine {

// To be told as soon as something can be drawn: whether Mesa does so without a graphics card.
void noteSoftwareRenderer();

}  // namespace engine
