#include "save/SaveFile.h"

#include "engine/system/Log.h"

namespace N_game {

using engine::Bytes;
using engine::FileError;

SaveFile::SaveFile(engine::Files& files, const std::string& folder, const std::string& name,
                   Check isWhole)
    : _files(files),
      _folder(folder),
      _name(name),
      _path(folder + name),
      _temporary(folder + "TMP_" + name),
      _last(folder + "LAST_" + name),
      _check(isWhole) {}

bool SaveFile::isWhole(const std::string& path) const {
  try {
    return _files.exists(path) && _check(_files.read(path));
  } catch (const FileError&) {
    return false;
  }
}

// Only a write that was cut off leaves a temporary file without a whole one.
void SaveFile::recover() {
  if (isWhole(_path)) return;
  if (isWhole(_temporary)) {
    takeBack(_temporary);
  } else if ((_files.exists(_path) || _files.exists(_temporary)) && isWhole(_last)) {
    takeBack(_last);
  }
}

void SaveFile::takeBack(const std::string& good) {
  if (_files.exists(_path)) _files.move(_path, unusedPath());
  _files.move(good, _path);
  _hasTakenBack = true;
  engine::log().warning("Took back the last good " + _name);
}

std::optional<Bytes> SaveFile::last() const {
  return isWhole(_last) ? std::optional(_files.read(_last)) : std::nullopt;
}

std::string SaveFile::unusedPath() const {
  std::string path = _folder + "DAMAGED_" + _name;
  for (int i = 2; _files.exists(path); ++i)
    path = _folder + "DAMAGED" + std::to_string(i) + "_" + _name;
  return path;
}

bool SaveFile::exists() {
  recover();
  return _files.exists(_path);
}

Bytes SaveFile::read() {
  recover();
  return _files.read(_path);
}

void SaveFile::write(const Bytes& bytes, bool keepsOld) {
  recover();
  _files.createFolder(_folder);
  const bool hasOld = _files.exists(_path);
  keepsOld |= hasOld && !isWhole(_path);
  const std::string old = keepsOld ? unusedPath() : _temporary;
  if (hasOld) _files.move(_path, old);
  try {
    _files.write(_path, bytes);
  } catch (const FileError&) {
    if (hasOld) {
      _files.move(old, _path);
    } else {
      _files.remove(_path);
    }
    throw;
  }
  if (hasOld && !keepsOld) return _files.move(_temporary, _last);
  _files.remove(_temporary);
}

void SaveFile::setAside(const Bytes& damaged) {
  _files.createFolder(_folder);
  _files.write(unusedPath(), damaged);
}

// The others go first, or they would bring it back.
void SaveFile::remove() {
  _files.remove(_temporary);
  _files.remove(_last);
  _files.remove(_path);
}

}  // namespace N_game
