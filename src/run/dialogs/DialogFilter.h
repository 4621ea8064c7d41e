#pragma once

#include <string>
#include <vector>

#include "engine/data/Describe.h"

namespace N_game {

// A fact that dialogs ask for or shy away from: a key, perhaps with a value.
struct DialogFilter {
  static void describe(engine::Describe<DialogFilter>&);
  static auto savedFields();

  std::string key;
  std::string optionalValue;

  static DialogFilter parse(std::string_view text);  // "KEY" or "KEY=value"
  DialogFilter normalized() const;                   // in lower case, as the profile keeps them
  bool isAmong(const std::vector<DialogFilter>& normalized) const;
  friend bool operator==(const DialogFilter&, const DialogFilter&) = default;
};

// Whether two keys or values are the same, but for capitals.
bool isSameFilterText(std::string_view one, std::string_view other);

struct DialogFilterKeys {
  static constexpr auto ActiveControlDevice = "ACTIVECONTROLDEVICE";
  static constexpr auto NextNode = "NEXTNODE";
  static constexpr auto HasAbility = "HASABILITY";  // the name is appended, as below
  static constexpr auto HasArmor = "HASARMOR";
  static constexpr auto HasWeapon = "HASWEAPON";
  static constexpr auto HasTrinket = "HASTRINKET";
  static constexpr auto HasPeg = "HASPEG";
  static constexpr auto HasPegAnyMonster = "HASPEGANYMONSTER";
  static constexpr auto NoCushion = "NOCUSHION";  // whatever took it away
  static constexpr auto ActivateEliteRoom = "ACTIVATEELITEROOM";
  static constexpr auto FelledBy = "FELLEDBY";                  // the name of a monster, or Spikes
  static constexpr auto FelledLastTimeBy = "FELLEDLASTTIMEBY";  // in the run before
  static constexpr auto Depth = "DEPTH";
  static constexpr auto DepthAtLeast = "DEPTHATLEAST";
  static constexpr auto DepthNoMoreThan = "DEPTHNOMORETHAN";
  static constexpr auto TotalRunCountAtLeast = "TOTALRUNCOUNTATLEAST";
  static constexpr auto GiftGiver5Completed = "GiftGiver5Completed";
};

}  // namespace N_game
