#include "save/SaveFileBitReader.h"

#include <bit>
#include <sstream>
#include <stdexcept>

namespace N_game {
namespace {

void checkWidth(int numBits, int least, int most) {
  if (numBits < least || numBits > most)
    throw std::invalid_argument("numBits must be " + std::to_string(least) + " to " +
                                std::to_string(most));
}

// A scale of at most 28 digits and a sign are all that the last word may hold.
bool isDecimal(const DecimalWords& words) {
  const std::uint32_t flags = words[3];
  return (flags & 0x7F00FFFF) == 0 && (flags >> 16 & 0xFF) <= 28;
}

}  // namespace

SaveFileBitReader::SaveFileBitReader()
    : _ownStream(std::make_unique<std::stringstream>()), _stream(*_ownStream) {}

SaveFileBitReader::SaveFileBitReader(std::istream& stream, std::uint64_t bitsToSkip)
    : _stream(stream) {
  for (std::uint64_t i = 0; i < bitsToSkip; ++i) ReadBit();
}

SaveFileBitReader::~SaveFileBitReader() = default;

void SaveFileBitReader::refill() {
  _buffer.resize(_bufferSize);
  _stream.read(reinterpret_cast<char*>(_buffer.data()), _bufferSize);
  _buffer.resize(static_cast<std::size_t>(_stream.gcount()));
  _position = 0;
  if (_buffer.empty()) throw std::out_of_range("read past the end of the stream");
}

bool SaveFileBitReader::ReadBit() {
  if (_position == _buffer.size() * 8) refill();
  const bool bit = _buffer[_position / 8] >> _position % 8 & 1;
  ++_position;
  ++_bitsRead;
  return bit;
}

std::uint64_t SaveFileBitReader::readBits(int count) {
  std::uint64_t value = 0;
  for (int i = 0; i < count; ++i) value |= std::uint64_t{ReadBit()} << i;
  return value;
}

std::vector<std::uint8_t> SaveFileBitReader::ReadBits(std::size_t count) {
  std::vector<std::uint8_t> bytes;
  for (std::size_t done = 0; done < count; done += 8)
    bytes.push_back(static_cast<std::uint8_t>(
        readBits(static_cast<int>(std::min<std::size_t>(8, count - done)))));
  return bytes;
}

std::vector<std::uint8_t> SaveFileBitReader::ReadBytes(std::size_t count) {
  if (_position % 8 != 0) return ReadBits(count * 8);

  // Between whole bytes they come as they are: first the buffered ones, then the stream's.
  const std::size_t first = _position / 8;
  const std::size_t buffered = std::min(count, _buffer.size() - first);
  std::vector<std::uint8_t> bytes(_buffer.begin() + first, _buffer.begin() + first + buffered);
  bytes.resize(count);
  _stream.read(reinterpret_cast<char*>(bytes.data() + buffered),
               static_cast<std::streamsize>(count - buffered));
  if (static_cast<std::size_t>(_stream.gcount()) < count - buffered)
    throw std::out_of_range("read past the end of the stream");
  _position += buffered * 8;
  _bitsRead += count * 8;
  return bytes;
}

std::uint32_t SaveFileBitReader::ReadUInt(int numBits) {
  checkWidth(numBits, 1, 32);
  return static_cast<std::uint32_t>(readBits(numBits));
}

std::uint64_t SaveFileBitReader::ReadULong(int numBits) {
  checkWidth(numBits, 1, 64);
  return readBits(numBits);
}

std::int64_t SaveFileBitReader::readSigned(int numBits) {
  const bool isNegative = ReadBit();
  const std::uint64_t value = readBits(numBits - 1);
  return static_cast<std::int64_t>(isNegative ? value | ~std::uint64_t{0} << (numBits - 1) : value);
}

std::int32_t SaveFileBitReader::ReadInt(int numBits) {
  checkWidth(numBits, 2, 32);
  return static_cast<std::int32_t>(readSigned(numBits));
}

std::int64_t SaveFileBitReader::ReadLong(int numBits) {
  checkWidth(numBits, 2, 64);
  return readSigned(numBits);
}

DecimalWords SaveFileBitReader::ReadDecimal(int numBits) {
  checkWidth(numBits, 1, 128);
  DecimalWords words{};
  for (int i = 0; i < numBits; ++i) words[i / 32] |= std::uint32_t{ReadBit()} << i % 32;
  if (!isDecimal(words)) throw std::invalid_argument("not a decimal number");
  return words;
}

char16_t SaveFileBitReader::ReadChar() {
  static constexpr std::uint32_t leastOfLength[] = {0, 0x80, 0x800, 0x10000};
  const std::uint8_t first = ReadByte();
  if (first < 0x80) return first;

  const int more = std::countl_one(static_cast<std::uint8_t>(first << 1));
  if (more == 0 || more > 3) throw std::invalid_argument("Malformed unicode format.");
  std::uint32_t code = first & (0x3F >> more);
  for (int i = 0; i < more; ++i) {
    const std::uint8_t next = ReadByte();
    if (next >> 6 != 2) throw std::invalid_argument("Malformed unicode format.");
    code = code << 6 | (next & 0x3F);
  }
  const bool isHalfOfPair = code >= 0xD800 && code <= 0xDFFF;
  if (code < leastOfLength[more] || code > 0x10FFFF || isHalfOfPair)
    throw std::invalid_argument("Malformed unicode format.");
  if (code < 0x10000) return static_cast<char16_t>(code);
  return static_cast<char16_t>(0xD800 + ((code - 0x10000) >> 10));
}

std::u16string SaveFileBitReader::ReadChars(std::size_t count) {
  std::u16string text;
  while (text.size() < count) text += ReadChar();
  return text;
}

std::u16string SaveFileBitReader::ReadString() {
  const std::int32_t length = Read7BitEncodedInt();
  if (length < 0) throw std::invalid_argument("a text of negative length");
  return ReadChars(static_cast<std::size_t>(length));
}

std::int32_t SaveFileBitReader::Read7BitEncodedInt() {
  std::uint32_t value = 0;
  for (int shift = 0; shift < 35; shift += 7) {
    const std::uint8_t byte = ReadByte();
    value |= std::uint32_t{byte & 0x7Fu} << shift;
    if (byte < 0x80) return static_cast<std::int32_t>(value);
  }
  throw std::invalid_argument("a number of more than five bytes");
}

}  // namespace N_game
