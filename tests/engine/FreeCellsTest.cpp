#include <gmock/gmock.h>

#include <random>

#include "engine/draw/pictures/FreeCells.h"

using namespace engine;

TEST(FreeCells, GiveEachThingAPlaceOfItsOwnAndForgetNoRoom) {
  constexpr int side = 100;
  FreeCells sheet(side, side / 2);
  sheet.grow(side / 2);
  std::vector<int> owners(side * side);
  struct Thing {
    FreeCells::Place place;
    int owner;
  };
  const auto claim = [&](const Thing& thing, int from, int to) {
    for (int y = thing.place.y; y < thing.place.y + thing.place.height; ++y) {
      for (int x = thing.place.x; x < thing.place.x + thing.place.width; ++x) {
        ASSERT_EQ(std::exchange(owners.at(y * side + x), to), from) << x << " " << y;
      }
    }
  };
  std::vector<Thing> things;
  std::mt19937 random(1);
  const auto upTo = [&](int most) { return static_cast<int>(random() % most) + 1; };
  for (int i = 1; i <= 5000; ++i) {
    const int width = upTo(30), height = upTo(20);
    std::optional<FreeCells::Place> place = sheet.take(width, height);
    if (!place) {
      ASSERT_FALSE(things.empty());
      std::swap(things[random() % things.size()], things.back());
      const Thing freed = things.back();
      claim(freed, freed.owner, 0);
      sheet.giveBack(freed.place);
      things.pop_back();
      place = sheet.takeAt(freed.place, width, height);
      ASSERT_TRUE(place || !sheet.take(width, height));
    }
    if (!place) continue;
    things.push_back({*place, i});
    claim(things.back(), 0, i);
  }
  for (const Thing& thing : things) sheet.giveBack(thing.place);
  EXPECT_TRUE(sheet.take(side, side));
}
