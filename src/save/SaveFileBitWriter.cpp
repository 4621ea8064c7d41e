#include "save/SaveFileBitWriter.h"

#include <sstream>
#include <stdexcept>

namespace N_game {
namespace {

void checkWidth(int numBits, int most) {
  if (numBits < 1 || numBits > most)
    throw std::invalid_argument("numBits must be 1 to " + std::to_string(most));
}

}  // namespace

SaveFileBitWriter::SaveFileBitWriter()
    : _ownStream(std::make_unique<std::stringstream>()), _stream(*_ownStream) {}

SaveFileBitWriter::SaveFileBitWriter(std::iostream& stream) : _stream(stream) {}

SaveFileBitWriter::~SaveFileBitWriter() { _stream.flush(); }

void SaveFileBitWriter::WriteBit(bool value) {
  if (_currentBit == 8) {
    writeCurrentByte();
    _currentByte = 0;
    _currentBit = 0;
  }
  if (_newBytesWritten >= _bufferSize) _stream.flush();
  _currentByte |= value << _currentBit++;
}

void SaveFileBitWriter::writeCurrentByte() {
  if (_rewriteByte) _stream.seekp(-1, std::ios::cur);
  _rewriteByte = false;
  _stream.put(static_cast<char>(_currentByte));
  ++_newBytesWritten;
}

void SaveFileBitWriter::writeBits(std::uint64_t value, int count) {
  for (int i = 0; i < count; ++i) WriteBit(value >> i & 1);
}

void SaveFileBitWriter::WriteBits(std::span<const std::uint8_t> bits) {
  for (const std::uint8_t bit : bits) WriteBit(bit != 0);
}

void SaveFileBitWriter::WriteBytes(std::span<const std::uint8_t> bytes) {
  if (bytes.size() > 1 && _currentBit == 8) {
    // Between whole bytes they go as they are. The last one waits, as a full byte does.
    writeCurrentByte();
    _stream.write(reinterpret_cast<const char*>(bytes.data()),
                  static_cast<std::streamsize>(bytes.size() - 1));
    _newBytesWritten += static_cast<int>(bytes.size() - 1);
    _currentByte = bytes.back();
    return;
  }
  for (const std::uint8_t byte : bytes) WriteByte(byte);
}

void SaveFileBitWriter::WriteUInt(std::uint32_t value, int numBits) {
  checkWidth(numBits, 32);
  writeBits(value, numBits);
}

void SaveFileBitWriter::WriteULong(std::uint64_t value, int numBits) {
  checkWidth(numBits, 64);
  writeBits(value, numBits);
}

void SaveFileBitWriter::WriteDecimal(const DecimalWords& value, int numBits) {
  checkWidth(numBits, 128);
  for (int i = 0; i < numBits; ++i) WriteBit(value[i / 32] >> i % 32 & 1);
}

void SaveFileBitWriter::WriteChar(char16_t unit) {
  const bool isHalfOfPair = unit >= 0xD800 && unit <= 0xDFFF;
  const unsigned code = isHalfOfPair ? 0xFFFD : unit;
  if (code < 0x80) {
    WriteByte(static_cast<std::uint8_t>(code));
  } else if (code < 0x800) {
    WriteByte(static_cast<std::uint8_t>(0xC0 | code >> 6));
    WriteByte(static_cast<std::uint8_t>(0x80 | (code & 0x3F)));
  } else {
    WriteByte(static_cast<std::uint8_t>(0xE0 | code >> 12));
    WriteByte(static_cast<std::uint8_t>(0x80 | (code >> 6 & 0x3F)));
    WriteByte(static_cast<std::uint8_t>(0x80 | (code & 0x3F)));
  }
}

void SaveFileBitWriter::WriteChars(std::u16string_view units) {
  for (const char16_t unit : units) WriteChar(unit);
}

void SaveFileBitWriter::WriteString(std::u16string_view text) {
  Write7BitEncodedInt(static_cast<std::int32_t>(text.size()));
  WriteChars(text);
}

void SaveFileBitWriter::Write7BitEncodedInt(std::int32_t value) {
  auto rest = static_cast<std::uint32_t>(value);
  for (; rest >= 0x80; rest >>= 7) WriteByte(static_cast<std::uint8_t>((rest & 0x7F) | 0x80));
  WriteByte(static_cast<std::uint8_t>(rest));
}

void SaveFileBitWriter::Flush() {
  writeCurrentByte();
  _stream.flush();
  _rewriteByte = _currentBit != 8;
  if (!_rewriteByte) {
    _currentByte = 0;
    _currentBit = 0;
  }
  _newBytesWritten = 0;
}

}  // namespace N_game
