#include "autoplay/RunReport.h"

#include <algorithm>
#include <iomanip>
#include <iostream>

namespace N_game {
namespace {

// Writes all that it is given, or reads it.
class ReportText {
 public:
  explicit ReportText(std::ostream& out) : _out(&out) {}
  explicit ReportText(std::istream& in) : _in(&in) {}

  template <class... Fields>
  void pass(Fields&... fields) {
    (one(fields), ...);
  }

 private:
  void one(std::string& text) { _in ? void(*_in >> std::quoted(text)) : put(std::quoted(text)); }
  void one(int& number) { _in ? void(*_in >> number) : put(number); }
  void one(double& number) { _in ? void(*_in >> number) : put(number); }
  void one(RunReport::Amount& amount) { pass(amount.by, amount.amount); }
  void one(RunReport::Board& board) {
    pass(board.scene, board.room, board.world, board.floor, board.isBoss, board.rounds,
         board.leastHealth, board.costs, board.flight, board.flights, board.toDoor, board.untilNext,
         board.waits, board.boosts, board.longestLeft);
  }
  template <class Entry>
  void one(std::vector<Entry>& list) {
    int size = static_cast<int>(list.size());
    one(size);
    if (_in) list.resize(*_in ? size : 0);
    for (Entry& entry : list) one(entry);
  }
  template <class Value>
  void put(const Value& value) {
    *_out << value << ' ';
  }

  std::ostream* _out = nullptr;
  std::istream* _in = nullptr;
};

void passAll(ReportText text, RunReport& run) {
  text.pass(run.boards, run.losses, run.gains, run.carried, run.felledBy, run.isWon, run.gold,
            run.level, run.skillsUsed, run.seconds, run.slowestFrame, run.slowestMoment,
            run.mistakes);
}

}  // namespace

void RunReport::add(std::vector<Amount>& list, const std::string& by, double amount) {
  const auto found = std::ranges::find(list, by, &Amount::by);
  if (found == list.end()) {
    list.push_back({by, amount});
  } else {
    found->amount += amount;
  }
}

void RunReport::write(std::ostream& out) {
  passAll(ReportText(out), *this);
  out << std::endl;
}
bool RunReport::read(std::istream& in) {
  passAll(ReportText(in), *this);
  return bool(in);
}

}  // namespace N_game
