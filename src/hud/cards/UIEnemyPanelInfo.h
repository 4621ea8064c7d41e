#pragma once

#include "app/events/Subscriptions.h"
#include "engine/objects/SceneObject.h"

namespace engine {
class Animator;
class SpriteRenderer;
class TextRenderer;
}  // namespace engine

namespace N_game {

class PegDefinition;
class PegState;
class UIEnemyModel;
class UIEnemyPanelCountColorHelper;
struct ActorHealthModifiedData;
struct DestroyActorRequestedData;
struct PegCreatedData;
struct PegDefeatedData;
struct UpdateEnemyUIAttackDisplayData;

// One place of the list of enemies: what a kind of monster can take, what it does, and how many are
// left. The places go to the kinds in the order in which the board brings them.
class UIEnemyPanelInfo final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyPanelInfo>&);

  int index() const { return _index; }
  bool isTaken() const { return _firstDefinition != nullptr; }
  bool isAnyLeft() const { return _count > 0; }
  // While the player looks at a kind, those on the board show their health in numbers.
  void broadcastHover(bool active);
  bool isAskedFor() const { return _hoverGO->isActive(); }
  void ensureModelVisibility();
  void checkAbilityFlag();
  void setAbilityFlagDisplayed() { _abilityFlagDisplayed = true; }  // told by its clip

 protected:
  void onCreated() override;
  void onFrame(float) override;
  void onDestroyed() override;

 private:
  void onPegCreated(const PegCreatedData& creation);
  void onPegDefeated(const PegDefeatedData& defeat);
  void onDestroyActorRequested(const DestroyActorRequestedData& request);
  void onUpdateAttackDisplay(const UpdateEnemyUIAttackDisplayData& update);
  void onActorHealthModified(const ActorHealthModifiedData& change);
  void onStringTablesLoaded();
  void OnAllowInputChange(bool isAllowed);

  bool isMine(const std::string& id) const;
  bool isOriginal(const PegState& peg) const;
  bool isNextForm(const PegState& peg) const;
  void takeKind(PegState& peg);
  void showAttack(int attack, const std::string& color = "");
  void changeAttack(int attack);
  void populateLocStrings();
  void updateCountForDefeatedEnemy();
  void showCount();

  // Authored
  int _index = 0;
  engine::Ref<engine::Animator> _animator;
  engine::Ref<engine::TextRenderer> _levelText, _countText, _healthText, _attackText;
  engine::Ref<engine::TextRenderer> _abilityText, _hoverText;  // may be none
  engine::Ref<UIEnemyPanelCountColorHelper> _countColorHelper;
  engine::Ref<engine::SceneObject> _hoverGO;
  engine::Ref<UIEnemyModel> _UIEnemyModelScript;
  std::vector<engine::Ref<engine::SpriteRenderer>> _frameAnimators;  // by the monster's colour

  // Running
  std::vector<std::string> _monsterPegDefinitionIds;  // kinds, in the order in which they came
  int _count = 0;                                     // alive
  std::string _countTextInitial;                      // "^" is the number's place
  std::string _healthTextInitial, _attackTextInitial;
  const PegDefinition* _pegDefinition = nullptr;    // none until the kind is known
  const PegDefinition* _firstDefinition = nullptr;  // whose habit it tells, also once that is gone
  int _level = 0;
  int _attack = 0;  // of the hardest hitter
  bool _abilityFlagDisplayed = false;
  bool _isKeyHeld = false;
  Subscriptions _events;
};

}  // namespace N_game
