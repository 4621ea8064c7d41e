#pragma once

#include "board/events/Condition.h"
#include "heroes/actions/Action.h"

// Conditions and actions for triggers of a test's own.

class Ask final : public N_game::Condition {
 public:
  explicit Ask(bool answer) : _answer(answer) {}
  bool evaluate(const N_game::BoardEventContext&) const override { return _answer; }

 private:
  bool _answer;
};
inline const Ask yes(true), no(false);

class Do final : public N_game::Action {
 public:
  using Deed = std::function<void(N_game::BoardEventContext&)>;
  explicit Do(Deed deed) : _deed(std::move(deed)) {}
  void trigger(N_game::BoardEventContext& context) const override { _deed(context); }

 private:
  Deed _deed;
};
