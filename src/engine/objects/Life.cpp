#include "engine/objects/Life.h"

#include <cstdlib>

namespace engine {
namespace {

// The table is never given back: objects with a static life end after everything else.
constinit std::uint32_t firstGeneration = 1;
constinit std::uint32_t* nextFree = nullptr;
constinit std::uint32_t capacity = 0;
constinit std::uint32_t used = 1;
constinit std::uint32_t freeHead = 0;

void grow() {
  const std::uint32_t larger = capacity ? capacity * 2 : 4096;
  auto* generations = static_cast<std::uint32_t*>(std::malloc(larger * sizeof(std::uint32_t)));
  auto* links = static_cast<std::uint32_t*>(std::malloc(larger * sizeof(std::uint32_t)));
  if (!generations || !links) std::abort();
  for (std::uint32_t i = 0; i < larger; ++i) {
    generations[i] = i < capacity ? LifeKey::generations[i] : 1;
    links[i] = i < capacity ? nextFree[i] : 0;
  }
  if (capacity) std::free(LifeKey::generations);
  std::free(nextFree);
  LifeKey::generations = generations;
  nextFree = links;
  capacity = larger;
}

}  // namespace

constinit std::uint32_t* LifeKey::generations = &firstGeneration;

Living::Living() {
  if (freeHead) {
    _key.place = freeHead;
    freeHead = nextFree[freeHead];
  } else {
    if (used >= capacity) grow();
    _key.place = used++;
  }
  _key.generation = LifeKey::generations[_key.place];
}

void Living::endLife() {
  if (!_key.isAlive()) return;
  // Generation 0 stands for "none", so a place that has counted that far is retired.
  if (++LifeKey::generations[_key.place] == 0) return;
  nextFree[_key.place] = freeHead;
  freeHead = _key.place;
}

}  // namespace engine
