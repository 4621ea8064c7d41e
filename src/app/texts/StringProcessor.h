#pragma once

#include <optional>
#include <string>

#include "app/Names.h"
#include "engine/system/Clock.h"

namespace N_game {

struct StringProcessor {
  // Puts the keys of actions in their places: "Press ##Launch## to fly". They are those of the
  // device last used, or of the one that the text begins with: "$$$KBM", "$$$CON" or "$$$TCH".
  static std::string process(std::string text);

  // Puts a number or a name where the text has "^", or another mark.
  static std::string fill(std::string text, std::string_view value, std::string_view mark = "^");
  static void fillNext(std::string& text, std::string_view value);  // only in the first place

  // With the decimal mark of the language: 10, -2.5. Or with so many decimal places: 2.50
  static std::string decimal(float number, std::optional<int> places = {});

  static std::string grouped(std::int64_t number);      // as the language writes thousands: 12,500
  static std::string clockTime(std::uint32_t seconds);  // within a day: 01:02:03

  // A name with the colon before its explanation: "Glued:", in French with a blank between
  static std::string withColon(const std::string& name);

  // As the language writes it: 6/23/2026 5:08 PM
  static std::string moment(engine::LocalTime time);

  static std::string concatenateLanguageAware(const std::string& s1, const std::string& s2,
                                              const std::string& s3, const std::string& s4) {
    return s1 + s2 + s3 + s4;
  }
};

}  // namespace N_game
