#include "save/SampleSave.h"

#include "app/random/StatefulRandom.h"
#include "slot_file_generated.h"

using namespace N_saveData;
using flatbuffers::FlatBufferBuilder;
using flatbuffers::Offset;

namespace {

Offset<StatSaveData> stat(FlatBufferBuilder& builder, std::uint32_t type, float value) {
  const Offset<StatModifierSaveData> modifier =
      CreateStatModifierSaveDataDirect(builder, "forge", 1, 1.25f, 2, false, -1);
  return CreateStatSaveData(builder, 0, type, value, builder.CreateVector(&modifier, 1), 3, 1.5f);
}

Offset<AbilityCasterSaveData> abilities(FlatBufferBuilder& builder) {
  const std::vector<Offset<AbilitySaveData>> slots{
      CreateAbilitySaveDataDirect(builder, "FireBreath", 2),
      CreateAbilitySaveDataDirect(builder, "Whirl", 1)};
  return CreateAbilityCasterSaveDataDirect(builder, &slots);
}

Offset<HeroSaveData> hero(FlatBufferBuilder& builder) {
  std::array<Offset<StatSaveData>, 21> stats;
  for (std::uint32_t i = 0; i < stats.size(); ++i) stats[i] = stat(builder, i + 1, 10.0f * i);
  const Offset<ItemSaveData> items[] = {CreateItemSaveDataDirect(builder, "Mail", 3),
                                        CreateItemSaveDataDirect(builder, "Sword", 4)};
  const auto itemList = builder.CreateVector(items, 2);
  const auto caster = abilities(builder);
  return CreateHeroSaveData(builder, 1, 5, 1234, stats[0], stats[1], stats[2], stats[3], stats[4],
                            stats[5], stats[6], stats[7], 81.5f, 40, itemList, 0, caster, stats[8],
                            stats[9], stats[10], stats[11], stats[12], stats[13], stats[14],
                            stats[15], stats[16], stats[17], stats[18], stats[19], stats[20]);
}

Offset<PegSaveData> peg(FlatBufferBuilder& builder, std::uint32_t index) {
  std::array<Offset<StatSaveData>, 7> stats;
  for (std::uint32_t i = 0; i < stats.size(); ++i) stats[i] = stat(builder, i + 1, 5.0f + i);
  const std::string place = "Peg" + std::to_string(index);
  return CreatePegSaveDataDirect(builder, index, "Candle", place.c_str(), 2, stats[0], stats[1],
                                 stats[2], stats[3], stats[4], stats[5], stats[6], 7.5f,
                                 abilities(builder), "");
}

Offset<BoardActorSaveData> actor(FlatBufferBuilder& builder, BoardActorType type) {
  const std::vector<Offset<flatbuffers::String>> actions{builder.CreateString("DealDamage"),
                                                         builder.CreateString("Wobble")};
  const std::vector<Offset<TriggerSaveData>> triggers{
      CreateTriggerSaveDataDirect(builder, 12, "IsHit", &actions, true)};
  const std::vector<Offset<TriggerBlockSaveData>> blocks{
      CreateTriggerBlockSaveDataDirect(builder, "OnHit", &triggers, 2)};
  const std::vector<Offset<ContextEntrySaveData>> entries{CreateContextEntrySaveDataDirect(
      builder, "HITS", CreateContextEntryValueSaveData(builder, ContextEntryValueType::Int, 0, 3))};
  const std::vector<Offset<ImmunityCountSaveData>> immunities{
      CreateImmunityCountSaveData(builder, 2, 1)};
  return CreateBoardActorSaveDataDirect(builder, type, &blocks, &entries, &immunities);
}

Offset<BuffInstanceSaveData> buff(FlatBufferBuilder& builder, std::uint32_t peg) {
  const std::vector<Offset<StackRecordSaveData>> stacks{
      CreateStackRecordSaveDataDirect(builder, "Poison", "dagger", 3, 2)};
  const auto hero = CreateBoardActorReferenceSaveData(builder, BoardActorType::Hero);
  const auto target = CreateBoardActorReferenceSaveData(builder, BoardActorType::Peg, peg);
  return CreateBuffInstanceSaveDataDirect(builder, "Poison", &stacks, 1, hero, hero, target);
}

Offset<BoardSaveData> board(FlatBufferBuilder& builder, int count) {
  std::vector<Offset<PegSaveData>> pegs;
  std::vector<Offset<BoardActorSaveData>> actors{actor(builder, BoardActorType::Hero)};
  for (int i = 0; i < count; ++i) {
    pegs.push_back(peg(builder, i));
    actors.push_back(actor(builder, BoardActorType::Peg));
  }
  const auto random = CreateStatefulRandomData(builder, 77);
  return CreateBoardSaveDataDirect(builder, hero(builder), &pegs, &actors, 0, nullptr, nullptr,
                                   random);
}

Offset<MapStateSaveData> map(FlatBufferBuilder& builder) {
  constexpr int rows = 15, columns = 5;
  std::vector<Offset<MapRoomSaveData>> rooms;
  for (int row = 0; row < rows; ++row) {
    const Vector2SaveData place(row, 2);
    const std::vector<Vector2SaveData> next{Vector2SaveData(std::min(row + 1, rows - 1), 2)};
    rooms.push_back(CreateMapRoomSaveDataDirect(builder, &place, &next, 0, row == rows - 1));
  }
  const std::vector<int> biomes(rows * columns, 1);
  const std::vector<Vector2SaveData> path{Vector2SaveData(0, 2), Vector2SaveData(1, 2)};
  return CreateMapStateSaveDataDirect(
      builder, CreateMapSaveDataDirect(builder, rows, columns, &rooms, &biomes), &path, 2, 2);
}

Offset<RunSaveData> run(FlatBufferBuilder& builder, int pegs) {
  std::vector<Offset<BuffInstanceSaveData>> buffs;
  for (int i = 0; i < pegs; ++i) buffs.push_back(buff(builder, i));
  const auto buffList = builder.CreateVector(buffs);
  const auto mapState = map(builder);
  const std::vector<int> categories{1, 0, 2, 0};
  const auto bag = CreateWeightedRandomBagSaveDataDirect(builder, &categories, 2);
  const auto details = CreateRunDetailsDataDirect(builder, HeroType::Rogue, RunType::Normal, 42,
                                                  false, "NormalRun", 1);
  const auto random = CreateStatefulRandomData(builder, 99);
  const auto node = builder.CreateString("Crypt");
  RunSaveDataBuilder run(builder);
  run.add_HeroType(HeroType::Rogue);
  run.add_Loot(345);
  run.add_LastNodeId(node);
  run.add_MapState(mapState);
  run.add_DialogCategoryBag(bag);
  run.add_Buffs(buffList);
  run.add_ActiveRunDetails(details);
  run.add_RoomRandom(random);
  run.add_SavedScarabPerchIndex(-1);
  return run.Finish();
}

Offset<ProfileSaveData> profile(FlatBufferBuilder& builder) {
  const auto guid = builder.CreateString("0b7e3d52-6a1c-4f0e-9d27-51c8a4e6f390");
  const auto name = builder.CreateString("Stranger");
  const auto relics = builder.CreateVector(std::vector<std::uint32_t>(24, 1));
  ProfileSaveDataBuilder profile(builder);
  profile.add_PlayerGuid(guid);
  profile.add_PlayerDisplayName(name);
  profile.add_SessionId(7);
  profile.add_HasActiveRun(true);
  profile.add_RelicUnlockStates(relics);
  return profile.Finish();
}

}  // namespace

Offset<DuskbannerSaveData> buildSampleSave(FlatBufferBuilder& builder, int pegs) {
  const auto profileTable = profile(builder);
  const auto runTable = run(builder, pegs);
  const auto boardTable = board(builder, pegs);
  return CreateDuskbannerSaveData(builder, profileTable, runTable, boardTable, 0, 4);
}

engine::Bytes sampleSave(int pegs) {
  FlatBufferBuilder builder(512 * 1024);
  FinishDuskbannerSaveDataBuffer(builder, buildSampleSave(builder, pegs));
  return {builder.GetBufferPointer(), builder.GetBufferPointer() + builder.GetSize()};
}
