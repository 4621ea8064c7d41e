#pragma once

#include "services/leaderboards/DatabaseEntry.h"

namespace N_game {

// What a run was played with, in a number that goes along with its score. The low half are the
// details; the high half the extended details, which came later.
class LeaderboardDetails {
 public:
  enum class E_Detail {
    HeroType,
    ArmorIndex,
    WeaponIndex,
    Skill1Index,
    Skill2Index,
    RelicMask,
    ORIGINAL_COUNT,
    ExtendedHeroType = ORIGINAL_COUNT,
    ExtendedEncoreRank,
    ExtendedRelicMask,
    COUNT
  };

  // Numbers that don't fit are held to the nearest that does.
  static std::uint64_t getPackedDetails(const DatabaseEntry& run);

  static std::uint32_t getDetail(E_Detail detail, std::uint32_t word);

  static E_Hero getHeroType(std::uint32_t details, std::uint32_t extendedDetails);
  static int getArmorIndex(std::uint32_t details) {
    return static_cast<int>(getDetail(E_Detail::ArmorIndex, details)) + 1;
  }
  static int getWeaponIndex(std::uint32_t details) {
    return static_cast<int>(getDetail(E_Detail::WeaponIndex, details)) + 1;
  }
  static int getSkill1Index(std::uint32_t details) {
    return static_cast<int>(getDetail(E_Detail::Skill1Index, details));
  }
  static int getSkill2Index(std::uint32_t details) {
    return static_cast<int>(getDetail(E_Detail::Skill2Index, details));
  }
  static std::uint32_t getRelicMask(std::uint32_t details) {
    return getDetail(E_Detail::RelicMask, details);
  }
  static int getExtendedEncoreRank(std::uint32_t extendedDetails) {
    return static_cast<int>(getDetail(E_Detail::ExtendedEncoreRank, extendedDetails));
  }
  static std::uint32_t getExtendedRelicMask(std::uint32_t extendedDetails) {
    return getDetail(E_Detail::ExtendedRelicMask, extendedDetails);
  }
};

}  // namespace N_game
