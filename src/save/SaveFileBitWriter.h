#pragma once

#include <cstdint>
#include <iosfwd>
#include <memory>
#include <span>
#include <string_view>

namespace N_game {

// A decimal number as its four words: low, middle, high and flags.
using DecimalWords = std::array<std::uint32_t, 4>;

// Writes numbers of any width next to one another, the least significant bit first. A full byte
// goes to the stream when the next bit comes or at Flush.
class SaveFileBitWriter {
 public:
  SaveFileBitWriter();  // to a stream of its own
  explicit SaveFileBitWriter(std::iostream& stream);
  ~SaveFileBitWriter();  // loses what was not flushed

  std::iostream& BaseStream() { return _stream; }
  int BufferSize() const { return _bufferSize; }
  void setBufferSize(int bytes) { _bufferSize = std::max(1, bytes); }

  void WriteBit(bool value);
  void WriteBool(bool value) { WriteBit(value); }
  void WriteBits(std::span<const std::uint8_t> bits);  // one for each element
  void WriteByte(std::uint8_t value) { writeBits(value, 8); }
  void WriteBytes(std::span<const std::uint8_t> bytes);

  // Refuse a width that the value does not have.
  void WriteUInt(std::uint32_t value, int numBits);
  void WriteULong(std::uint64_t value, int numBits);
  void WriteLSB(std::uint32_t value, int length) { WriteUInt(value, length); }
  void WriteDecimal(const DecimalWords& value, int numBits);

  // As UTF-8, each unit for itself: half of a pair becomes the replacement character.
  void WriteChar(char16_t unit);
  void WriteChars(std::u16string_view units);
  void WriteString(std::u16string_view text);  // after its length
  void Write7BitEncodedInt(std::int32_t value);

  // Fills up the last byte with zeros. Later bits still go into it.
  void Flush();
  void Align() { Flush(); }

 private:
  void writeBits(std::uint64_t value, int count);
  void writeCurrentByte();

  std::unique_ptr<std::iostream> _ownStream;
  std::iostream& _stream;
  std::uint8_t _currentByte = 0;
  int _currentBit = 0;        // 8: the byte is full and waits
  bool _rewriteByte = false;  // the stream already ends with the first bits of the current byte
  int _newBytesWritten = 0;   // since the last flush
  int _bufferSize = 16;
};

}  // namespace N_game
