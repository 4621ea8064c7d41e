/*
 * Packs a table into a size-prefixed FlatBuffer and unpacks it again. The receiver first asks
 * sizeOf how many bytes belong together, then gives exactly those to read. read verifies the
 * structure before it follows any offset, and looks at the names and addresses of the records
 * before it copies them. What doesn't fit ends in an exception, not in half a table.
 */
#include "services/kiosk/DatabaseFileMessage.h"

#include <algorithm>
#include <stdexcept>

#include "kiosk_generated.h"
#include "save/Each.h"
#include "services/leaderboards/SavedRecords.h"

namespace N_game {
namespace {

// In bytes; the panel takes 20 and 60 letters.
constexpr std::size_t longestName = 100;
constexpr std::size_t longestAddress = 1000;

std::string_view viewOf(const flatbuffers::String* text) {
  return text ? text->string_view() : std::string_view{};
}

// A name goes onto everybody's leaderboard: it has a line there.
bool isName(std::string_view handle) {
  // Taken as unsigned: as a signed char, a UTF-8 byte above 127 would be negative and count as a
  // control character.
  const auto isControl = [](unsigned char letter) { return letter < ' ' || letter == 127; };
  return handle.size() <= longestName && std::ranges::none_of(handle, isControl);
}

// Asked before anything is copied: all records of a message may share one long text.
void check(const N_saveData::EntrySaveData& record) {
  if (!isName(viewOf(record.Handle()))) {
    throw std::runtime_error("the table has a name that is none");
  }
  // The longer of the two decides, so one comparison covers both.
  if (std::max(viewOf(record.Key()).size(), viewOf(record.Email()).size()) > longestAddress) {
    throw std::runtime_error("the table has an address that is none");
  }
}

}  // namespace

engine::Bytes DatabaseFileMessage::write(const DatabaseFile& file) {
  flatbuffers::FlatBufferBuilder builder;
  // FlatBuffers can't nest: records, entry and key must be finished before the table that refers
  // to them is begun.
  const auto records = serializeRecords(builder, file);
  const auto last = serializeRecord(builder, "", file.lastSubmittedEntry());
  const auto key = builder.CreateString(file.localPlayerKey());
  builder.FinishSizePrefixed(N_saveData::CreateKioskData(builder, records, last, key));
  return {builder.GetBufferPointer(), builder.GetBufferPointer() + builder.GetSize()};
}

std::size_t DatabaseFileMessage::sizeOf(const std::uint8_t* head) {
  // The prefix doesn't count itself: a head that says 100 means a message of 104 bytes. The limit
  // holds before the rest is gathered, so a wrong head can't make the receiver collect gigabytes.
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
  if (saved->Records()) {
    for (const auto* record : N_saveData::each(saved->Records()->Entries())) check(*record);
    deserializeRecords(*saved->Records(), file);
  }
  if (saved->LastSubmitted()) {
    // The player key is taken over only together with a last entry; without one, both stay as in a
    // new table.
    file.restore(deserializeRecord(*saved->LastSubmitted()),
                 saved->LocalPlayerKey() ? saved->LocalPlayerKey()->str() : "");
  }
  return file;
}

}  // namespace N_game
