#pragma once

#include <string>

namespace engine {

// What is known of the machine and its system, and the few things asked of it.
class Machine {
 public:
  struct Info {
    std::string deviceModel, deviceName, deviceType, operatingSystem, language;  // "en_GB"
    std::string graphicsName, graphicsVendor, graphicsVersion;
    std::string processorType;
    int processorCount = 1;
    int processorFrequency = 0;  // MHz
    int systemMemory = 0;        // MB
    int graphicsMemory = 0;
  };

  virtual ~Machine() = default;
  virtual const Info& info() const = 0;
  virtual void openWebAddress(const std::string& address) = 0;
};

class StillMachine final : public Machine {
 public:
  Info known{.language = "en_GB", .processorCount = 4, .processorFrequency = 2400};
  std::string lastAddress;

  const Info& info() const override { return known; }
  void openWebAddress(const std::string& address) override { lastAddress = address; }
};

}  // namespace engine
