#pragma once

#include <fstream>
#include <regex>

#include "TestBed.h"

// The game's content, but every room is played on this board: for what a save brings back.
inline const std::filesystem::path& playOnlyOn(const std::string& board, ContentFolder& folder) {
  std::filesystem::copy(CONTENT_FOLDER, folder.path(), std::filesystem::copy_options::recursive);
  const std::filesystem::path rooms = folder.path() / "definitions/rooms/rooms.json";
  std::stringstream text;
  text << std::ifstream(rooms).rdbuf();
  const std::regex boards(R"re("boardSceneIds": \[[^\]]*\])re");
  std::ofstream(rooms) << std::regex_replace(text.str(), boards,
                                             "\"boardSceneIds\": [\"" + board + "\"]");
  return folder.path();
}
