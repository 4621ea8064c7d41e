#pragma once

#include "hud/frame/PageScroll.h"
#include "hud/map/UIMapLegend.h"

namespace N_game {

// Moves its object, which holds the act map: as wide as the window has room for, and scrolled from
// row to row.
class MapView final : public engine::Component {
 public:
  static void describe(engine::Describe<MapView>&);

  struct Map {
    float rows = 0;
    float apart = 0;        // from row to row
    bool hasLegend = true;  // a puzzle has two boards, and nothing to choose
  };
  void fit(const Map& map);
  bool fitsWindow() const { return _isWide == hasRoomBeside(); }  // which may have changed since
  bool isWide() const { return _isWide; }                         // the legend hangs beside it
  float width() const { return _isWide ? _widthBesideLegend : 1; }

  void setShown(bool isShown);
  // The row at the top of the view. One above it stays in sight, and the map's end at the bottom.
  void scrollTo(float row);
  void goTo(float row) { _wantedRow = row; }
  void stay() { _wantedRow = _shownRow + 1; }
  void goOn(float time);
  void scrollByHand(float time);

 private:
  bool hasRoomBeside() const { return _map.hasLegend && _legend->isBeside(); }

  // Authored
  PageScroll _scroll;
  engine::Ref<UIMapLegend> _legend;
  float _widthBesideLegend = 1;                            // of the cloth: so many times as wide
  std::vector<engine::Ref<engine::SceneObject>> _widened;  // what hangs as far out as the cloth
  float _asideBesideLegend = 0;                            // where the cloth hangs then
  std::vector<engine::Ref<engine::SceneObject>> _aside;    // what hangs there with it
  float _fromTop = 0;                                      // of the view to the first row shown
  float _fromBottom = 0;                                   // or from the legend, to the last one
  float _easing = 0;                                       // how fast the map follows, a second

  // Running
  Map _map;
  bool _isWide = false;
  float _shownRow = 0;
  float _wantedRow = 0;
};

}  // namespace N_game
