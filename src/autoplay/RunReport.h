#pragma once

#include <iosfwd>
#include <string>
#include <vector>

namespace N_game {

// What a simulated run has shown.
struct RunReport {
  struct Amount {
    std::string by;
    double amount = 0;
  };
  struct Board {
    std::string scene, room;
    int world = 0;  // the first is 0, like the floor
    int floor = 0;
    int isBoss = 0;
    int rounds = 0;
    double leastHealth = 1;           // that the hero had on it, as a share of all
    std::vector<Amount> costs;        // of health, by E_HealthModificationReason
    double flight = 0;                // seconds of play that the hero was in the air
    std::vector<double> flights;      // of each shot
    double toDoor = 0;                // of the last flight
    double untilNext = 0;             // from the door to the next board's first aim
    std::vector<Amount> waits;        // what filled that time, in seconds
    std::vector<std::string> boosts;  // between which pegs, each time that the hero was stuck
    std::string longestLeft;          // who still stood when a board should long have been won
  };
  std::vector<Board> boards;
  std::vector<Amount> losses, gains;
  std::vector<std::string> carried;  // in any shot: "trinket DarningEgg", "relic ThickInk"
  std::string felledBy;
  int isWon = 0;
  int gold = 0;
  int level = 0;
  int skillsUsed = 0;
  double seconds = 0;                 // of play
  double slowestFrame = 0;            // of play, in real milliseconds: different each time
  std::string slowestMoment;          // when that was
  std::vector<std::string> mistakes;  // of the game, not of the player

  static void add(std::vector<Amount>& list, const std::string& by, double amount);

  // Reports come from other processes as text.
  void write(std::ostream& out);
  bool read(std::istream& in);
};

}  // namespace N_game
