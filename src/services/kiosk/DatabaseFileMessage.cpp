#include "services/kiosk/DatabaseFileMessage.h"

#include <algorithm>
#include <stdexcept>

#include "kiosk_generated.h"
#include "services/leaderboards/SavedRecords.h"

namespace N_game {
namespace {

constexpr std::size_t longestName = 100;  // bytes; the panel takes 20 letters

// A name goes onto everybody's leaderboard: it has a line there.
bool isName(const std::string& handle) {
  const auto isControl = [](unsigned char letter) { return letter < ' ' || letter == 127; };
  return handle.size() <= longestName && std::ranges::none_of(handle, isControl);
}

}  // namespace

engine::Bytes DatabaseFileMessage::write(const DatabaseFile& file) {
  flatbuffers::FlatBufferBuilder builder;
  const auto records = serializeRecords(builder, file);
  const auto last = serializeRecord(builder, "", file.lastSubmittedEntry());
  const auto key = builder.CreateString(file.localPlayerKey());
  builder.FinishSizePrefixed(N_saveData::CreateKioskData(builder, records, last, key));
  return {builder.GetBufferPointer(), builder.GetBufferPointer() + builder.GetSize()};
}

std::size_t DatabaseFileMessage::sizeOf(const std::uint8_t* head) {
  const std::size_t size = flatbuffers::ReadScalar<std::uint32_t>(head) + headSize;
  if (size > maxSize) throw std::runtime_error("the message is too long for a table");
  return size;
}

DatabaseFile DatabaseFileMessage::read(const engine::Bytes& message) {
  flatbuffers::Verifier verifier(message.data(), message.size());
  if (!verifier.VerifySizePrefixedBuffer<N_saveData::KioskData>(nullptr)) {
    throw std::runtime_error("the message is not a table");
  }
  const auto* saved = flatbuffers::GetSizePrefixedRoot<N_saveData::KioskData>(message.data());
  DatabaseFile file;
  if (saved->Records()) deserializeRecords(*saved->Records(), file);
  for (const auto& [key, record] : file.entries) {
    if (!isName(record.handle)) throw std::runtime_error("the table has a name that is none");
  }
  if (saved->LastSubmitted()) {
    file.restore(deserializeRecord(*saved->LastSubmitted()),
                 saved->LocalPlayerKey() ? saved->LocalPlayerKey()->str() : "");
  }
  return file;
}

}  // namespace N_game
