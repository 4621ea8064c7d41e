#pragma once

#include <string>

#include "engine/system/Files.h"

namespace N_game {

// A file that no accident may cost. While it is written, what it held lies beside it as "TMP_" and
// its name; whoever comes after an interruption finds one of the two whole and goes on with that.
// What can't be read any more is never written over: it stays as "DAMAGED_" and the name.
//
// Every operation that fails throws a FileError and leaves the last good content.
class SaveFile {
 public:
  using Check = bool (*)(const engine::Bytes&);  // whether a content is whole

  SaveFile(engine::Files& files, const std::string& folder, const std::string& name, Check isWhole);

  bool exists();
  engine::Bytes read();  // as it lies there, whole or not
  void write(const engine::Bytes& bytes, bool keepsOld = false);
  void setAside(const engine::Bytes& damaged);  // such content that came from elsewhere
  void remove();

 private:
  void recover();
  bool isWhole(const std::string& path) const;
  std::string unusedPath() const;

  engine::Files& _files;
  std::string _folder, _name;
  std::string _path, _temporary;
  Check _check;
};

}  // namespace N_game
