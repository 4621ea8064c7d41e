#pragma once

#include <cstdint>
#include <iosfwd>
#include <memory>
#include <string>
#include <vector>

#include "save/SaveFileBitWriter.h"

namespace N_game {

// Reads what a SaveFileBitWriter wrote. Every read past the end throws.
class SaveFileBitReader {
 public:
  SaveFileBitReader();  // of nothing
  explicit SaveFileBitReader(std::istream& stream, std::uint64_t bitsToSkip = 0);
  ~SaveFileBitReader();

  std::istream& BaseStream() { return _stream; }
  std::uint64_t BitsRead() const { return _bitsRead; }
  std::uint32_t BytesRead() const { return static_cast<std::uint32_t>(_bitsRead / 8); }
  int BufferSize() const { return _bufferSize; }
  void setBufferSize(int bytes) { _bufferSize = std::max(1, bytes); }

  bool ReadBit();
  bool ReadBool() { return ReadBit(); }
  std::uint8_t ReadOneBit() { return ReadBit(); }
  std::uint8_t ReadByte() { return static_cast<std::uint8_t>(readBits(8)); }
  std::vector<std::uint8_t> ReadBits(std::size_t count);  // filled up to whole bytes
  std::vector<std::uint8_t> ReadBytes(std::size_t count);

  // Refuse a width that the value does not have.
  std::uint32_t ReadUInt(int numBits);
  std::uint64_t ReadULong(int numBits);
  std::uint32_t ReadLSB(int length) { return ReadUInt(length); }
  std::int32_t ReadInt(int numBits);  // the sign comes first
  std::int64_t ReadLong(int numBits);
  DecimalWords ReadDecimal(int numBits);  // refuses words that are no decimal

  char16_t ReadChar();  // of a pair only the first half
  std::u16string ReadChars(std::size_t count);
  std::u16string ReadString();
  std::int32_t Read7BitEncodedInt();

 private:
  std::uint64_t readBits(int count);
  std::int64_t readSigned(int numBits);
  void refill();

  std::unique_ptr<std::istream> _ownStream;
  std::istream& _stream;
  std::vector<std::uint8_t> _buffer;
  std::size_t _position = 0;  // of the next bit in the buffer
  std::uint64_t _bitsRead = 0;
  int _bufferSize = 16;
};

}  // namespace N_game
