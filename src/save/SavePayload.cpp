#include "save/SavePayload.h"

#include <sstream>
#include <stdexcept>

#include "save/SaveFileBitReader.h"
#include "save/SaveFileBitWriter.h"

namespace N_game {
namespace {

using engine::Bytes;

constexpr std::array<Bytes SavePayload::Slot::*, 3> blocks{
    &SavePayload::Slot::save, &SavePayload::Slot::settings, &SavePayload::Slot::leaderboards};

void writeLength(SaveFileBitWriter& writer, const Bytes& block) {
  writer.WriteUInt(static_cast<std::uint32_t>(block.size()), 32);
}

std::size_t readLength(SaveFileBitReader& reader) {
  const auto length = static_cast<std::int32_t>(reader.ReadUInt(32));
  return static_cast<std::size_t>(std::max(0, length));  // below 0 it stands for no block
}

// The length is tested before anything of that size is made.
Bytes readBlock(SaveFileBitReader& reader, std::size_t length, const Bytes& payload) {
  const std::uint64_t bitsLeft = payload.size() * 8 - reader.BitsRead();
  if (length * 8 > bitsLeft) throw std::runtime_error("a save in the payload is cut off");
  return reader.ReadBytes(length);
}

std::optional<SavePayload::Summary> readSummary(SaveFileBitReader& reader) {
  if (!reader.ReadBit()) return std::nullopt;
  SavePayload::Summary summary;
  summary.lastPlayedTime = reader.ReadULong(64);
  summary.topScore = reader.ReadUInt(32);
  return summary;
}

void writeSummary(SaveFileBitWriter& writer, const std::optional<SavePayload::Summary>& summary) {
  writer.WriteBit(summary.has_value());
  if (!summary) return;
  writer.WriteULong(summary->lastPlayedTime, 64);
  writer.WriteUInt(summary->topScore, 32);
}

template <class Slots>
auto chosen(Slots& slots, int slot) {
  return slot == SavePayload::allSlots ? std::span(slots.data(), slots.size())
                                       : std::span(&slots.at(static_cast<std::size_t>(slot)), 1);
}

}  // namespace

Bytes SavePayload::write(int slot) const {
  std::stringstream stream;
  SaveFileBitWriter writer(stream);
  writer.WriteByte(version);
  if (slot == allSlots) {
    writeLength(writer, meta);
    writer.WriteBytes(meta);
  } else {
    writeSummary(writer, summary);
  }
  for (const Slot& one : chosen(slots, slot)) {
    for (const auto block : blocks) writeLength(writer, one.*block);
    for (const auto block : blocks) writer.WriteBytes(one.*block);
  }
  writer.Flush();
  const std::string bytes = std::move(stream).str();
  return {bytes.begin(), bytes.end()};
}

SavePayload SavePayload::read(const Bytes& bytes, int slot) {
  std::stringstream stream(std::string(bytes.begin(), bytes.end()));
  SaveFileBitReader reader(stream);
  SavePayload payload;
  payload.version = reader.ReadByte();
  if (slot == allSlots) {
    payload.meta = readBlock(reader, readLength(reader), bytes);
  } else {
    payload.summary = readSummary(reader);
  }
  for (Slot& one : chosen(payload.slots, slot)) {
    std::array<std::size_t, 3> lengths;
    for (std::size_t& length : lengths) length = readLength(reader);
    for (std::size_t i = 0; i < blocks.size(); ++i)
      one.*blocks[i] = readBlock(reader, lengths[i], bytes);
  }
  return payload;
}

}  // namespace N_game
