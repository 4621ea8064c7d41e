#pragma once

#include <cstddef>
#include <filesystem>
#include <map>
#include <stdexcept>
#include <string>
#include <vector>

namespace engine {

using Bytes = std::vector<std::uint8_t>;

class FileError : public std::runtime_error {
 public:
  using std::runtime_error::runtime_error;
};

// The files that the game keeps for the player, below one folder. Paths are relative to it. Every
// operation that fails throws a FileError that names the file.
class Files {
 public:
  virtual ~Files() = default;

  virtual void createFolder(const std::string& path) = 0;  // with its parents; fine when there
  virtual bool exists(const std::string& path) const = 0;
  virtual Bytes read(const std::string& path) const = 0;
  virtual void write(const std::string& path,
                     const Bytes& bytes) = 0;  // on the disk when it returns
  virtual void move(const std::string& from, const std::string& to) = 0;  // replaces `to`
  virtual void remove(const std::string& path) = 0;                       // fine when missing
};

class RealFiles final : public Files {
 public:
  explicit RealFiles(std::filesystem::path folder) : _folder(std::move(folder)) {}
  ~RealFiles() override;
  RealFiles(const RealFiles&) = delete;
  RealFiles& operator=(const RealFiles&) = delete;

  // Locks the folder, which must be there, for as long as this object lives. Throws when another
  // program has locked it.
  void claim();

  void createFolder(const std::string& path) override;
  bool exists(const std::string& path) const override;
  Bytes read(const std::string& path) const override;
  void write(const std::string& path, const Bytes& bytes) override;
  void move(const std::string& from, const std::string& to) override;
  void remove(const std::string& path) override;

 private:
  std::filesystem::path _folder;
  int _claim = -1;  // the open folder: the system lets go of it however the program ends
};

// Kept in memory only.
class StillFiles : public Files {
 public:
  std::map<std::string, Bytes> files;
  bool isFull = false;  // nothing more can be written

  void createFolder(const std::string&) override {}
  bool exists(const std::string& path) const override { return files.contains(path); }
  Bytes read(const std::string& path) const override;
  void write(const std::string& path, const Bytes& bytes) override;
  void move(const std::string& from, const std::string& to) override;
  void remove(const std::string& path) override { files.erase(path); }
};

}  // namespace engine
