#pragma once

#include <optional>
#include <string>

#include "engine/system/Files.h"

namespace N_game {

// A file that no accident may cost. While it is written, what it held lies beside it as "TMP_" and
// its name, and from then on as "LAST_" and the name. Whoever finds the file damaged goes on with
// the newest of these that is whole. What can't be read any more is never written over: it stays as
// "DAMAGED_" and the name.
//
// Every operation that fails throws a FileError and leaves the last good content.
class SaveFile {
 public:
  using Check = bool (*)(const engine::Bytes&);  // whether a content is whole

  SaveFile(engine::Files& files, const std::string& folder, const std::string& name, Check isWhole);

  bool exists();
  engine::Bytes read();  // as it lies there, whole or not
  void write(const engine::Bytes& bytes, bool keepsOld = false);
  void setAside(const engine::Bytes& damaged);  // keeps damaged content beside the file
  void remove();

  // What it held before, where that is whole, and the way back to it.
  std::optional<engine::Bytes> last() const;
  void takeBackLast() { takeBack(_last); }
  bool hasTakenBack() const { return _hasTakenBack; }  // also by itself, from a damaged file

 private:
  void recover();
  void takeBack(const std::string& good);
  bool isWhole(const std::string& path) const;
  std::string unusedPath() const;

  engine::Files& _files;
  std::string _folder, _name;
  std::string _path, _temporary, _last;
  Check _check;
  bool _hasTakenBack = false;
};

}  // namespace N_game
