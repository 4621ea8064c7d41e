#include <gmock/gmock.h>

#include <sstream>

#include "save/SaveFileBitReader.h"
#include "save/SaveFileBitWriter.h"

using namespace N_game;
using testing::ElementsAre;

namespace {

using Bytes = std::vector<std::uint8_t>;

// What lies in the stream after these writes and a flush.
Bytes written(const std::function<void(SaveFileBitWriter&)>& write) {
  std::stringstream stream;
  SaveFileBitWriter writer(stream);
  write(writer);
  writer.Flush();
  const std::string text = stream.str();
  return Bytes(text.begin(), text.end());
}

template <class Read>
auto read(const Bytes& bytes, Read read) {
  std::stringstream stream(std::string(bytes.begin(), bytes.end()));
  SaveFileBitReader reader(stream);
  return read(reader);
}

}  // namespace

TEST(SaveFileBits, FillsBytesFromTheLeastSignificantBitUp) {
  EXPECT_THAT(written([](auto& to) {
                to.WriteUInt(0b101, 3);
                to.WriteUInt(0b1100110011, 10);
                to.WriteByte(0xFF);
              }),
              ElementsAre(0b10011101, 0b11111001, 0b00011111));
  EXPECT_THAT(written([](auto& to) { to.WriteDecimal({1, 0, 0, 0x80000000}, 128); }),
              ElementsAre(1, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0, 0x80));
  EXPECT_THAT(written([](auto& to) { to.Write7BitEncodedInt(300); }), ElementsAre(0xAC, 0x02));
  EXPECT_THAT(written([](auto& to) { to.Write7BitEncodedInt(-1); }),
              ElementsAre(0xFF, 0xFF, 0xFF, 0xFF, 0x0F));
  EXPECT_THAT(written([](auto& to) { to.WriteString(u"é😀"); }),
              ElementsAre(3, 0xC3, 0xA9, 0xEF, 0xBF, 0xBD, 0xEF, 0xBF, 0xBD));
}

TEST(SaveFileBits, AByteWaitsForTheNextBitAndAFlushedPartIsCompletedInPlace) {
  std::stringstream stream;
  SaveFileBitWriter writer(stream);
  writer.WriteByte(0x11);
  EXPECT_EQ(stream.str(), "");
  writer.WriteBit(true);
  EXPECT_EQ(stream.str(), "\x11");
  writer.Flush();
  EXPECT_EQ(stream.str(), "\x11\x01");
  writer.WriteUInt(0b0100000, 7);
  writer.Flush();
  EXPECT_EQ(stream.str(), "\x11\x41");
  writer.WriteByte(0x22);
  writer.Flush();
  EXPECT_EQ(stream.str(), "\x11\x41\x22");
}

TEST(SaveFileBits, BytesComeThroughWhereverTheyLie) {
  Bytes many(100);
  for (std::size_t i = 0; i < many.size(); ++i) many[i] = static_cast<std::uint8_t>(i * 37);
  for (int shift = 0; shift < 9; ++shift) {
    const Bytes bytes = written([&](auto& to) {
      for (int i = 0; i < shift; ++i) to.WriteBit(true);
      to.WriteBytes(many);
      to.WriteBytes(many);
      to.WriteULong(0x1234'5678'9ABC, 48);
    });
    read(bytes, [&](auto& from) {
      for (int i = 0; i < shift; ++i) EXPECT_TRUE(from.ReadBit());
      EXPECT_EQ(from.ReadBytes(100), many) << shift;
      EXPECT_EQ(from.ReadBytes(100), many) << shift;
      EXPECT_EQ(from.ReadULong(48), 0x1234'5678'9ABCu) << shift;
      EXPECT_EQ(from.BitsRead(), shift + 1648u);
      return 0;
    });
  }
}

TEST(SaveFileBits, ReadsSignedNumbersWithTheSignFirst) {
  EXPECT_EQ(read({0b00101}, [](auto& from) { return from.ReadInt(5); }), -14);
  EXPECT_EQ(read({0b00100}, [](auto& from) { return from.ReadInt(5); }), 2);
  EXPECT_EQ(read(Bytes(8, 0xFF), [](auto& from) { return from.ReadLong(64); }), -1);
}

TEST(SaveFileBits, ReadsTextUnitByUnit) {
  const auto text = [](auto& from) { return from.ReadString(); };
  EXPECT_EQ(read({3, 'a', 0xC3, 0xA9, 0xE2, 0x82, 0xAC}, text), u"aé€");
  EXPECT_EQ(read({1, 0xF0, 0x9F, 0x98, 0x80}, text), std::u16string(1, 0xD83D));
  for (const Bytes& bad : {Bytes{1, 0x80}, Bytes{1, 0xC3, 'a'}, Bytes{1, 0xC0, 0x80},
                           Bytes{1, 0xED, 0xA0, 0x80}, Bytes{1, 0xFF}, Bytes(6, 0xFF)})
    EXPECT_THROW(read(bad, text), std::invalid_argument) << testing::PrintToString(bad);
}

TEST(SaveFileBits, RefusesWidthsThatTheValueDoesNotHaveAndReadsPastTheEnd) {
  SaveFileBitWriter writer;
  EXPECT_THROW(writer.WriteUInt(1, 33), std::invalid_argument);
  EXPECT_THROW(writer.WriteULong(1, 0), std::invalid_argument);
  EXPECT_THROW(writer.WriteDecimal({}, 129), std::invalid_argument);
  const Bytes some(16, 0xFF);
  EXPECT_THROW(read(some, [](auto& from) { return from.ReadInt(1); }), std::invalid_argument);
  EXPECT_THROW(read(some, [](auto& from) { return from.ReadDecimal(128); }), std::invalid_argument);
  EXPECT_THROW(read(some, [](auto& from) { return from.ReadBytes(17); }), std::out_of_range);
  EXPECT_THROW(SaveFileBitReader().ReadBit(), std::out_of_range);
}
