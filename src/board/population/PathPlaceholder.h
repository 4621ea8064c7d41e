#pragma once

#include "app/Curve.h"
#include "board/population/PegPlaceholder.h"

namespace N_game {

// A path on a board, with places for those who travel it. The places stand in the order in which
// they follow one another. A line drawn along it is seen only while somebody travels there.
class PathPlaceholder final : public engine::Component {
 public:
  ENGINE_MEMBER_ENUM(E_Direction, int, Positive, Negative)
  static void describe(engine::Describe<PathPlaceholder>&);

  const std::vector<engine::Ref<PegPlaceholder>>& slots() const { return _pegSlots; }
  bool containsPegSlot(const PegPlaceholder& placeholder) const;
  bool containsPegSlot(const std::string& placeholderId) const;  // also when its place is gone

  // Sets the peg on its way; one that doesn't travel stays where it is.
  PegState& createPeg(PegPlaceholder& slot, const PegDefinition& definition, int pegIndex);
  void initializePath(const PegPlaceholder& slot, engine::SceneObject& peg) const;
  void initializePath(const std::string& slotName, engine::SceneObject& peg) const;
  void initializePath(int slotIndex, engine::SceneObject& peg) const;

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }
  void onFrame(float) override;

 private:
  void check(const engine::Value& where) const;
  void onPegRegistrationRequested();
  int indexOf(const PegPlaceholder& slot) const;  // 0 when it is none of them

  // Authored
  std::vector<engine::Ref<PegPlaceholder>> _pegSlots;
  float _baseOffset = 0;   // where on the curve the first one begins
  float _tSnapOffset = 0;  // from each to the next
  E_Direction _sign = E_Direction::Positive;

  std::vector<std::string> _slotNames;       // of the slots, which go when their pegs come
  mutable engine::Ref<PegState> _traveller;  // the last that was set on its way
  Subscriptions _events;
};

}  // namespace N_game
