#include "TestBed.h"
#include "app/ListEx.h"
#include "app/random/MRandom.h"
#include "app/random/RandomBag.h"
#include "app/random/RandomEx.h"
#include "app/random/WeightedRandomBag.h"
#include "values_generated.h"

using namespace N_application;
using namespace N_extensions;
using testing::Each;
using testing::ElementsAre;
using testing::UnorderedElementsAre;

// The expected numbers were worked out apart from this code. They must never change: players share
// seeds, and saved runs go on from their state.

TEST(SeededRandom, DrawsTheSameForEver) {
  struct Case {
    std::uint64_t seed, first, second, third;
  };
  for (const Case& c :
       std::vector<Case>{{0, 0x47e4ce4b896cdd1d, 0xabcfa6a8e079651d, 0xb9d10d8feb731f57},
                         {1, 0x35179db9677bdd16, 0xdea5f7f93d89ed5a, 0xefacf7aff49d840f},
                         {20260623, 0x646036cef4cd8c74, 0x3d7e67e3562e3360, 0x602c8bdf09b425f7},
                         {UINT64_MAX, 0x697ca21169b22211, 0x7764e0f9a30757c, 0x17dbbde3db2335fd}}) {
    MRandom random(c.seed);
    EXPECT_EQ(random.Next(), c.first) << c.seed;
    EXPECT_EQ(random.Next(), c.second) << c.seed;
    EXPECT_EQ(random.Next(), c.third) << c.seed;
  }
  SplitMix mix;
  mix.Init(5);
  EXPECT_EQ(mix.Next(), 0xb6bf613dbebb45dc);
  EXPECT_EQ(mix.Next(), 0x63033b0ca389c35a);
}

TEST(SeededRandom, RangesKeepEvenTheirOddities) {
  MRandom whole(7);
  std::vector<int> drawn;
  for (int i = 0; i < 10; ++i) drawn.push_back(whole.Range(0, 6));
  EXPECT_THAT(drawn, ElementsAre(2, 1, 4, 3, 2, 0, 2, 5, 2, 0));
  EXPECT_EQ(whole.Range(-5, 5), 0);
  EXPECT_EQ(whole.Range(5, 5), 5);
  EXPECT_EQ(whole.Range(10, 0), 1632994043);
  EXPECT_EQ(whole.Range(INT_MIN, INT_MAX), -1140112753);
  EXPECT_EQ(whole.Next(), 0x2bf92581ec8dedf9);  // each of them took one draw

  MRandom parts(7);
  std::vector<float> points;
  for (int i = 0; i < 6; ++i) points.push_back(parts.Range(0.0f, 10.0f));
  points.push_back(parts.Range(0.0f, 1.0f));
  points.push_back(parts.Range(2.0f, 2.000001f));
  for (int i = 0; i < 4; ++i) points.push_back(parts.Range(-3.5f, 1000.3f));
  EXPECT_THAT(points, ElementsAre(4, 0, 8, 6, 0, 6, 0, 2, 808.5875854492188f, 13.82537841796875f,
                                  965.7708129882812f, 420.779296875f));
  EXPECT_EQ(parts.Next(), 0x5ce6fdd615582f1);
}

TEST(SeededRandom, ShufflesAndWeighsTheSameForEver) {
  MRandom random(42);
  std::vector<int> list{0, 1, 2, 3, 4, 5, 6, 7};
  ListEx::Shuffle(list, &random);
  EXPECT_THAT(list, ElementsAre(2, 6, 1, 5, 0, 4, 7, 3));
  EXPECT_EQ(random.Next(), 0xb7df1f1b8bcb3254);  // the last place took a draw too

  MRandom weigher(3);
  std::vector<int> indexes;
  for (int i = 0; i < 16; ++i) {
    indexes.push_back(RandomEx::RandomWeightedValue({1, 3, 0, 6}, &weigher));
  }
  EXPECT_THAT(indexes, ElementsAre(3, 3, 3, 0, 3, 3, 3, 0, 3, 3, 1, 3, 3, 3, 3, 3));
  EXPECT_EQ(RandomEx::RandomWeightedValue({0, 0, 0}, &weigher), 2);
  EXPECT_EQ(RandomEx::RandomWeightedValue({}, &weigher), -1);

  WeightedRandomBag bag({{7, 2}, {9, 1}, {4, 0}, {5, 3}}, std::make_shared<MRandom>(42));
  std::vector<int> handed;
  for (int i = 0; i < 12; ++i) handed.push_back(bag.getNext());
  EXPECT_THAT(handed, ElementsAre(9, 7, 7, 5, 5, 5, 7, 5, 7, 5, 5, 9));
}

namespace {

template <class Saved, class Source>
const Saved* saved(flatbuffers::FlatBufferBuilder& builder, const Source& source) {
  builder.Clear();
  builder.Finish(source.serialize(builder));
  return flatbuffers::GetRoot<Saved>(builder.GetBufferPointer());
}

struct UnseededRandom : testing::Test {
  ContentFolder folder;
  TestBed bed{folder.path()};
  flatbuffers::FlatBufferBuilder builder;
};

}  // namespace

TEST_F(UnseededRandom, ARestoredGeneratorGoesOnWhereItStopped) {
  MRandom random(11);
  random.Next();
  MRandom restored;
  restored.deserialize(nullptr);
  restored.deserialize(saved<N_saveData::StatefulRandomData>(builder, random));
  EXPECT_EQ(restored.Next(), random.Next());

  builder.Clear();
  builder.Finish(N_saveData::CreateStatefulRandomData(builder, 0));
  EXPECT_THROW(restored.deserialize(flatbuffers::GetRoot<N_saveData::StatefulRandomData>(
                   builder.GetBufferPointer())),
               std::runtime_error);
}

TEST_F(UnseededRandom, ARestoredBagGoesOnInItsOrder) {
  WeightedRandomBag bag({{7, 2}, {9, 1}}, std::make_shared<MRandom>(1));
  bag.getNext();
  bag.getNext();
  WeightedRandomBag restored =
      WeightedRandomBag::deserialize(*saved<N_saveData::WeightedRandomBagSaveData>(builder, bag));
  EXPECT_EQ(restored.getValuesLength(), 3);
  EXPECT_EQ(restored.getNext(), bag.getNext());
  std::vector<int> next;
  for (int i = 0; i < 3; ++i) next.push_back(restored.getNext());
  EXPECT_THAT(next, UnorderedElementsAre(7, 7, 9));

  const std::vector<int> values{1, 2, 3};
  builder.Clear();
  builder.Finish(N_saveData::CreateWeightedRandomBagSaveDataDirect(builder, &values, 3));
  EXPECT_THROW(
      WeightedRandomBag::deserialize(
          *flatbuffers::GetRoot<N_saveData::WeightedRandomBagSaveData>(builder.GetBufferPointer())),
      std::runtime_error);
}

TEST_F(UnseededRandom, ABagHandsOutEverythingBeforeAnythingComesAgain) {
  RandomBag bag({1, 2, 3});
  for (int round = 0; round < 20; ++round) {
    std::vector<int> drawn{bag.pop(), bag.pop(), bag.pop()};
    EXPECT_THAT(drawn, UnorderedElementsAre(1, 2, 3));
  }
  RandomBag single({4});
  EXPECT_EQ(single.pop(), 4);
  EXPECT_EQ(single.pop(), 4);
  EXPECT_EQ(RandomBag({}).pop(), -1);
}
