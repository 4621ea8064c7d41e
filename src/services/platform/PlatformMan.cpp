#include "services/platform/PlatformMan.h"

#include "services/platform/GPGHelper.h"

namespace N_game {

const PlatformMan& PlatformMan::singleton() {
  static const PlatformMan platform;
  return platform;
}

std::string PlatformMan::getAccountDisplayName() const { return GPGHelper::getUserName(); }

}  // namespace N_game
