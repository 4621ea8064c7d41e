#pragma once

#include "engine/system/Machine.h"

namespace engine {

// This machine. Made after the window, which knows the graphics.
class RealMachine final : public Machine {
 public:
  RealMachine();
  const Info& info() const override { return _info; }
  void openWebAddress(const std::string& address) override;

 private:
  Info _info;
};

}  // namespace engine
