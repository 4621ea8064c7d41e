#include "services/kiosk/DatabaseFileMessage.h"

#include <stdexcept>

#include "kiosk_generated.h"
#include "services/leaderboards/SavedRecords.h"

namespace N_game {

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
  if (saved->LastSubmitted()) {
    file.restore(deserializeRecord(*saved->LastSubmitted()),
                 saved->LocalPlayerKey() ? saved->LocalPlayerKey()->str() : "");
  }
  return file;
}

}  // namespace N_game
