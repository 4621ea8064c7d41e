#pragma once

#include "app/events/Subscriptions.h"
#include "engine/text/TextRenderer.h"
#include "menus/town/UITownHeroModel.h"
#include "menus/town/UITownShopMenu.h"

namespace N_game {

// The street of the town. It passes by behind the hero, who stops before a shop or at the gate.
class UITownMenu final : public engine::Component {
 public:
  struct PanningObject {
    static void describe(engine::Describe<PanningObject>&);

    engine::Ref<engine::SceneObject> panningObject;
    float speed = 0;  // sixty times a second
  };

  static void describe(engine::Describe<UITownMenu>&);

  void setSelectionActive(int index, bool active);  // as the hero comes and goes
  void giveFocusToTownMenu();                       // from a shop
  void select();                                    // goes in, or out of the town
  void walk(float way) { _heldWay = way; }          // while a button is held: -1, 1, or 0

 protected:
  void onCreated() override;
  void onFrame(float time) override;

 private:
  void check(const engine::Value& where) const;
  void refreshGoldDisplay();
  void bringInTheHero() { setHeroTrigger("TownArrive"); }
  bool walk(float way, float time);
  void slide(float time);
  void leave();
  bool isGate(int index) const { return index == std::ssize(_shops); }
  void setHeroTrigger(const std::string& name) const;
  void setHeroWalking(bool isWalking) const;

  // Authored
  std::vector<PanningObject> _panningObjects;  // this one among them
  engine::Ref<UITownHeroModel> _hero;
  std::vector<engine::Ref<UITownShopMenu>> _shops;
  std::vector<float> _shopXPosTargets;  // where this object stands while the hero is in that shop
  engine::Ref<engine::SceneObject> _startRunPrompt;
  engine::Ref<engine::TextRenderer> _goldDisplayText;
  float _leftBounds = 0;
  float _rightBounds = 0;
  float _enteringLerpTime = 0.4f;  // seconds

  // Running
  int _selectionIndex = 0;  // a shop, or the gate after the last one
  bool _selectionActive = false;
  bool _hasFocus = true;
  bool _enteringLerpActive = false;
  float _enteringLerpTimer = 0;
  float _heldWay = 0;
  Subscriptions _events;
};

}  // namespace N_game
