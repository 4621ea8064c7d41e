#pragma once

#include <map>
#include <string>

// A table of the save files as text, with something in every field that the schema has: texts and
// numbers that occur only once. `parts` says what else has to stand in a field ("Level"), or in one
// of a certain table only ("HeroSaveData.Level"); nothing leaves it out. "* 3" makes a list longer.
std::string filledTable(const std::string& table, const std::map<std::string, std::string>& parts);
