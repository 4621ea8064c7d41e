#pragma once

#include "app/texts/TextId.h"
#include "engine/text/TextRenderer.h"
#include "heroes/E_Hero.h"
#include "services/leaderboards/LeaderboardProvider.h"

namespace engine {
class Template;
}

namespace N_game {
class ItemDefinition;

// What the run of a row was played with: the hero in armour with the weapon, both skills, the
// relics and the encore rank.
class UILeaderboardLoadoutDetailsHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UILeaderboardLoadoutDetailsHelper>&);

  void populateDetails(LeaderboardProvider::E_Leaderboard scoreType, const LeaderboardEntry& entry);
  void reset();

 private:
  static void showSkill(E_Hero hero, int index, engine::SceneObject& anchor,
                        engine::TextRenderer* name);

  // Authored
  engine::Ref<engine::TextRenderer> _handle;
  engine::Ref<engine::TextRenderer> _score;
  engine::Ref<engine::TextRenderer> _relics;
  engine::Ref<engine::TextRenderer> _encoreRank;
  std::vector<TextId> _encoreRankNames;  // from the first rank above the plain one
  engine::Ref<engine::SceneObject> _skill1Anchor;
  engine::Ref<engine::SceneObject> _skill2Anchor;
  engine::Ref<engine::TextRenderer> _skill1Name, _skill2Name;
  engine::Ref<engine::SceneObject> _heroAnchor;
  const ItemDefinition* _druidSideshowWeapon = nullptr;  // hers at the sideshow's rank
};

}  // namespace N_game
