/*
 * Packs what a run was played with into 64 bits, and reads single details back out of either
 * 32-bit half. Writing and reading share SIZES and the order of E_Detail: the packer appends field
 * after field, and getDetail finds one by adding up the sizes behind it. A change to a size or to
 * the order would misread the numbers that were packed before.
 */
#include "services/leaderboards/LeaderboardDetails.h"

#include <algorithm>

namespace N_game {
namespace {

using Detail = LeaderboardDetails::E_Detail;

// The first six add up to 32 bits and so do the last three, so that each group fills its half
// exactly.
constexpr int SIZES[] = {4, 4, 4, 3, 3, 14, 4, 4, 24};  // bits, by E_Detail

// The first heroes stand in the details, the later ones in the extended details, from 1.
constexpr int lastOriginalHero = static_cast<int>(E_Hero::EH_Wizard);

constexpr std::uint32_t largest(Detail detail) {
  return (1u << SIZES[static_cast<int>(detail)]) - 1;
}

// Puts one detail behind another, the most significant first.
class Packer {
 public:
  Packer& number(Detail detail, int value) {
    return mask(detail, std::clamp(value, 0, static_cast<int>(largest(detail))));
  }
  Packer& mask(Detail detail, std::uint32_t bits) {
    // Bits beyond the size are cut off, or they would spill into the details in front.
    packed = packed << SIZES[static_cast<int>(detail)] | (bits & largest(detail));
    return *this;
  }

  std::uint64_t packed = 0;
};

}  // namespace

std::uint64_t LeaderboardDetails::getPackedDetails(const DatabaseEntry& run) {
  // Two places behind the last original hero packs as extended 2 and original 0. For an original
  // hero the difference is 0 or less and is held to 0.
  const int hero = static_cast<int>(run.heroType);
  // The extended details go first, as the 32 bits that follow push them into the high half. Armor
  // and weapon lose 1 here, which their getters add again, so that 16 still fits into 4 bits.
  return Packer()
      .number(Detail::ExtendedHeroType, hero - lastOriginalHero)
      .number(Detail::ExtendedEncoreRank, run.encoreRank)
      .mask(Detail::ExtendedRelicMask, run.extendedRelicMask)
      .number(Detail::HeroType, hero > lastOriginalHero ? 0 : hero)
      .number(Detail::ArmorIndex, run.armorIndex - 1)
      .number(Detail::WeaponIndex, run.weaponIndex - 1)
      .number(Detail::Skill1Index, run.skill1Index)
      .number(Detail::Skill2Index, run.skill2Index)
      .mask(Detail::RelicMask, static_cast<std::uint32_t>(run.relicMask))
      .packed;
}

std::uint32_t LeaderboardDetails::getDetail(E_Detail detail, std::uint32_t word) {
  const bool isOriginal = detail < E_Detail::ORIGINAL_COUNT;
  const int end = static_cast<int>(isOriginal ? E_Detail::ORIGINAL_COUNT : E_Detail::COUNT);
  // For WeaponIndex this comes to 3 + 3 + 14 = 20, so that bits 20 to 23 are read.
  int below = 0;
  for (int i = static_cast<int>(detail) + 1; i < end; ++i) below += SIZES[i];
  return word >> below & largest(detail);
}

E_Hero LeaderboardDetails::getHeroType(std::uint32_t details, std::uint32_t extendedDetails) {
  const auto later = static_cast<int>(getDetail(E_Detail::ExtendedHeroType, extendedDetails));
  return static_cast<E_Hero>(later > 0 ? lastOriginalHero + later
                                       : static_cast<int>(getDetail(E_Detail::HeroType, details)));
}

}  // namespace N_game
