#include "engine/system/Files.h"

#include <fcntl.h>
#include <sys/file.h>
#include <sys/stat.h>
#include <unistd.h>

#include <cerrno>
#include <cstring>
#include <utility>

namespace engine {
namespace {

[[noreturn]] void fail(const std::string& action, const std::filesystem::path& file) {
  throw FileError("cannot " + action + " " + file.string() + ": " + std::strerror(errno));
}

struct OpenFile {
  int number;
  ~OpenFile() { close(number); }
};

// Anything else in a file's place, such as a pipe, might keep the game waiting for ever.
void requireFile(const OpenFile& open, const std::filesystem::path& path) {
  struct stat kind{};
  if (open.number < 0 || fstat(open.number, &kind) != 0) fail("open", path);
  if (!S_ISREG(kind.st_mode)) throw FileError("cannot open " + path.string() + ": it is no file");
}

void flushFolder(const std::filesystem::path& folder) {
  const OpenFile open{::open(folder.c_str(), O_RDONLY | O_DIRECTORY)};
  if (open.number >= 0) fsync(open.number);
}

}  // namespace

RealFiles::~RealFiles() {
  if (_claim >= 0) close(_claim);
}

// Some network disks know no locks. There it goes without.
void RealFiles::claim() {
  if (_claim >= 0) return;
  _claim = ::open(_folder.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (_claim < 0 || flock(_claim, LOCK_EX | LOCK_NB) == 0 || errno != EWOULDBLOCK) return;
  close(std::exchange(_claim, -1));
  throw FileError(_folder.string() + " is in use by another program");
}

void RealFiles::createFolder(const std::string& path) {
  std::error_code error;
  std::filesystem::create_directories(_folder / path, error);
  if (error) throw FileError("cannot create " + (_folder / path).string() + ": " + error.message());
}

bool RealFiles::exists(const std::string& path) const {
  std::error_code error;
  return std::filesystem::is_regular_file(_folder / path, error);
}

Bytes RealFiles::read(const std::string& path) const {
  const OpenFile open{::open((_folder / path).c_str(), O_RDONLY | O_CLOEXEC | O_NONBLOCK)};
  requireFile(open, _folder / path);
  Bytes bytes;
  for (;;) {
    const std::size_t had = bytes.size();
    bytes.resize(had + 65536);
    const ssize_t count = ::read(open.number, bytes.data() + had, 65536);
    if (count < 0 && errno != EINTR) fail("read", _folder / path);
    bytes.resize(had + std::max<ssize_t>(0, count));
    if (count == 0) return bytes;
  }
}

void RealFiles::write(const std::string& path, const Bytes& bytes) {
  constexpr int anew = O_WRONLY | O_CREAT | O_TRUNC | O_CLOEXEC | O_NONBLOCK;
  const OpenFile open{::open((_folder / path).c_str(), anew, 0644)};
  requireFile(open, _folder / path);
  for (std::size_t done = 0; done < bytes.size();) {
    const ssize_t count = ::write(open.number, bytes.data() + done, bytes.size() - done);
    if (count < 0 && errno != EINTR) fail("write", _folder / path);
    done += std::max<ssize_t>(0, count);
  }
  if (fsync(open.number) != 0) fail("write", _folder / path);
}

void RealFiles::move(const std::string& from, const std::string& to) {
  if (::rename((_folder / from).c_str(), (_folder / to).c_str()) != 0) fail("move", _folder / from);
  flushFolder((_folder / to).parent_path());
}

void RealFiles::remove(const std::string& path) {
  if (::unlink((_folder / path).c_str()) != 0 && errno != ENOENT) fail("remove", _folder / path);
}

Bytes StillFiles::read(const std::string& path) const {
  const auto found = files.find(path);
  if (found == files.end()) throw FileError("cannot open " + path + ": no such file");
  return found->second;
}

void StillFiles::write(const std::string& path, const Bytes& bytes) {
  if (isFull) throw FileError("cannot write " + path + ": no space left");
  files[path] = bytes;
}

void StillFiles::move(const std::string& from, const std::string& to) {
  files[to] = read(from);
  files.erase(from);
}

}  // namespace engine
