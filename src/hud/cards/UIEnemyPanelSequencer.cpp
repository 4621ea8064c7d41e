#include "app/events/E_GameEvent.h"
#include "app/events/E_UIEvent.h"
#include "app/events/Subscriptions.h"
#include "board/ObjectMan.h"
#include "board/pegs/PegEvents.h"
#include "board/pegs/PegState.h"
#include "hud/cards/UIEnemyPanelInfo.h"
#include "hud/frame/UIAnimatedPanel.h"

namespace N_game {
namespace {

// Brings in as many panels as there are kinds of monsters, and another one for each kind that comes
// later.
class UIEnemyPanelSequencer final : public engine::Component {
 public:
  static void describe(engine::Describe<UIEnemyPanelSequencer>& type) {
    type.base<engine::Component>()
        .required("panels", &UIEnemyPanelSequencer::_panels)
        .method("callEnemyPanelEnters", &UIEnemyPanelSequencer::callEnemyPanelEnters)
        .check<&UIEnemyPanelSequencer::check>();
  }

 protected:
  void onCreated() override {
    using Self = UIEnemyPanelSequencer;
    _events.join<&Self::onWallRequested>(E_UIEvent::RightWallEnterRequested, this);
    _events.join<&Self::onPegCreated>(E_GameEvent::EGE_PegCreated, this);
  }

 private:
  void check(const engine::Value& where) const {
    for (int i = 0; i < panelCount(); ++i) {
      const auto* panel = _panels[i]->object().get<UIEnemyPanelInfo>();
      if (!panel || panel->index() != i) {
        where.fail("the panel " + std::to_string(i) + " needs a UIEnemyPanelInfo of this index");
      }
    }
  }

  void onWallRequested() {
    setupMonsterIDs();
    _wallRequested = true;
  }

  void setupMonsterIDs() {
    if (!isRunning()) return;
    _monsterPegDefinitionIds.clear();
    for (const PegState* peg : ObjectMan::getPegs()) takeNewKind(*peg);
    for (int i = _countOfMonsters; i < panelCount(); ++i) _panels[i]->object().setActive(false);
  }

  bool takeNewKind(const PegState& peg) {
    std::vector<std::string>& known = _monsterPegDefinitionIds;
    const std::string& id = peg.getUIDefinitionID();
    if (!peg.definition()->requiresUIEnemyPanel) return false;
    if (std::find(known.begin(), known.end(), id) != known.end()) return false;
    known.push_back(id);
    ++_countOfMonsters;
    return true;
  }

  void onPegCreated(const PegCreatedData& creation) {
    if (!_wallRequested || _countOfMonsters >= panelCount()) return;
    if (!creation.pegState || !takeNewKind(*creation.pegState)) return;
    UIAnimatedPanel& panel = *_panels[_countOfMonsters - 1];
    panel.object().setActive(true);
    panel.enter();
    panel.object().get<UIEnemyPanelInfo>()->ensureModelVisibility();
  }

  // The last one in use; it waits for those before it.
  void callEnemyPanelEnters() {
    if (_countOfMonsters > 0 && _countOfMonsters <= panelCount()) {
      _panels[_countOfMonsters - 1]->enter();
    }
  }

  int panelCount() const { return static_cast<int>(_panels.size()); }

  std::vector<engine::Ref<UIAnimatedPanel>> _panels;  // each with its UIEnemyPanelInfo
  std::vector<std::string> _monsterPegDefinitionIds;
  int _countOfMonsters = 0;
  bool _wallRequested = false;
  Subscriptions _events;
};
const engine::Registered<UIEnemyPanelSequencer> registered{"UIEnemyPanelSequencer"};

}  // namespace
}  // namespace N_game
