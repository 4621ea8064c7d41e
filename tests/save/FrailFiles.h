#pragma once

#include <limits>

#include "engine/system/Files.h"

// A disk that can lose its power, fill up or refuse. What it held stays in `files`.
class FrailFiles : public engine::StillFiles {
 public:
  struct PowerCut {};

  // The power goes at this step. A write has several: the file made but empty, half of it there,
  // all of its length but the rest still zeros, and whole.
  int stepsLeft = std::numeric_limits<int>::max();
  bool refusesReads = false;
  bool refusesWrites = false;  // moves and removals, too

  engine::Bytes read(const std::string& path) const override {
    if (refusesReads) throw engine::FileError("cannot read " + path);
    return StillFiles::read(path);
  }

  void write(const std::string& path, const engine::Bytes& bytes) override {
    refuse(path);
    const auto half = bytes.begin() + bytes.size() / 2;
    files[path] = {};
    step();
    files[path] = engine::Bytes(bytes.begin(), half);
    step();
    if (isFull) throw engine::FileError("cannot write " + path + ": no space left");
    files[path].resize(bytes.size());
    step();
    files[path] = bytes;
    step();
  }

  void move(const std::string& from, const std::string& to) override {
    refuse(from);
    files[to] = StillFiles::read(from);
    files.erase(from);
    step();
  }

  void remove(const std::string& path) override {
    refuse(path);
    StillFiles::remove(path);
    step();
  }

 private:
  void refuse(const std::string& path) {
    if (refusesWrites) throw engine::FileError("cannot change " + path);
    if (stepsLeft == 0) step();
  }
  void step() {
    if (stepsLeft == 0) throw PowerCut();
    --stepsLeft;
  }
};
