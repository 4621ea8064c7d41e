/*
 * Decides for each swap in a list whether its season is on, whenever the component is enabled. A
 * swap that applies switches objects on and off and may give a peg other hit effects; for the
 * rest, the drawables that stay unused are marked as unlikely. Swaps run in the order of the list,
 * so for an object named twice the later one wins. Nothing is put back on disabling or when a
 * season ends.
 */
#include "board/pegs/PegModel.h"
#include "engine/draw/DrawList.h"
#include "engine/objects/Engine.h"
#include "engine/objects/Template.h"
#include "hud/cards/StaysOnPanel.h"
#include "run/profile/Profile.h"
#include "run/rules/SeasonalEventDefinition.h"

namespace N_game {
namespace {

// What a season puts up and takes down.
struct SeasonalSwapData {
  static void describe(engine::Describe<SeasonalSwapData>& type) {
    using Self = SeasonalSwapData;
    type.field("seasonalEventDef", &Self::seasonalEventDef)
        .field("objectsToEnable", &Self::objectsToEnable)
        .field("objectsToDisable", &Self::objectsToDisable)
        .field("pegToOverrideHitVFXOn", &Self::pegToOverrideHitVFXOn)
        .field("pegHitVFXPrefabOverrides", &Self::pegHitVFXPrefabOverrides)
        .field("pegHitScarabVFXPrefabOverrides", &Self::pegHitScarabVFXPrefabOverrides)
        .field("forceDateCheckOnEnable", &Self::forceDateCheckOnEnable)
        .field("forceDateCheckStartMonth", &Self::forceDateCheckStartMonth)
        .field("forceDateCheckStartDay", &Self::forceDateCheckStartDay)
        .field("forceDateCheckEndMonth", &Self::forceDateCheckEndMonth)
        .field("forceDateCheckEndDay", &Self::forceDateCheckEndDay)
        .check<&Self::check>();
  }

  // `applies` uses `seasonalEventDef` without a test when no dates are forced, and this check is
  // what guarantees that it is there.
  void check(const engine::Value& where) const {
    if (seasonalEventDef || forceDateCheckOnEnable) return;
    where.fail("names neither a season nor dates of its own");
  }

  bool applies() const {
    // Dates of its own come first: with them set, neither the named season nor the profile is
    // asked.
    if (forceDateCheckOnEnable) {
      // A throwaway definition that carries just the four dates, so that they go through the same
      // window calculation as a real season's.
      SeasonalEventDefinition dates;
      dates.startMonth = forceDateCheckStartMonth;
      dates.startDay = forceDateCheckStartDay;
      dates.endMonth = forceDateCheckEndMonth;
      dates.endDay = forceDateCheckEndDay;
      // The player's local time decides, and the same moment serves to find the window and to test
      // it.
      const engine::LocalTime now = engine::services().clock.localNow();
      return dates.windowAt(now).contains(now);
    }
    const Profile* profile = Profile::singleton();
    const std::string& tag = seasonalEventDef->eventTag;
    // Without a profile no season is on.
    return profile && std::ranges::count(profile->seasonalEventTags(), tag) > 0;
  }

  const SeasonalEventDefinition* seasonalEventDef = nullptr;  // on while the run is of that season
  std::vector<engine::Ref<engine::SceneObject>> objectsToEnable, objectsToDisable;
  engine::Ref<PegModel> pegToOverrideHitVFXOn;
  std::vector<const engine::Template*> pegHitVFXPrefabOverrides, pegHitScarabVFXPrefabOverrides;
  bool forceDateCheckOnEnable = false;  // today's date decides, by the window below
  int forceDateCheckStartMonth = 1, forceDateCheckStartDay = 1;
  int forceDateCheckEndMonth = 1, forceDateCheckEndDay = 1;
};

// Dresses the theatre for the season.
class SeasonalArtSwapHelper final : public engine::Component, public StaysOnPanel {
 public:
  static void describe(engine::Describe<SeasonalArtSwapHelper>& type) {
    type.base<engine::Component>().required("swapDatas", &SeasonalArtSwapHelper::_swapDatas);
  }

 protected:
  void onEnabled() override {
    for (const SeasonalSwapData& swap : _swapDatas) {
      if (swap.applies()) {
        perform(swap);
      } else {
        leaveInBox(swap);
      }
    }
  }

 private:
  static void perform(const SeasonalSwapData& swap) {
    for (const auto& object : swap.objectsToEnable) object->setActive(true);
    // Comes second, so an object in both lists ends up off.
    for (const auto& object : swap.objectsToDisable) object->setActive(false);
    // The peg is optional; without one the two lists of effects go unused.
    if (swap.pegToOverrideHitVFXOn) {
      swap.pegToOverrideHitVFXOn->overrideHitVFX(swap.pegHitVFXPrefabOverrides,
                                                 swap.pegHitScarabVFXPrefabOverrides);
    }
  }

  // Leaves the objects' active state alone and gives the draw list a hint about everything
  // drawable beneath them. `objectsToDisable` needs none, as those objects stay in use when the
  // swap doesn't apply.
  static void leaveInBox(const SeasonalSwapData& swap) {
    for (const auto& object : swap.objectsToEnable) {
      if (!object) continue;
      for (const auto* drawable : object->getAllInChildren<engine::Drawable>(true)) {
        engine::DrawList::all().setUnlikely(*drawable);
      }
    }
  }

  std::vector<SeasonalSwapData> _swapDatas;
};
const engine::Registered<SeasonalArtSwapHelper> registered{"SeasonalArtSwapHelper"};

}  // namespace
}  // namespace N_game
