#include "app/events/EventArgs.h"

#include "engine/data/Describe.h"

namespace N_application {

void EventArgs::fail(const std::type_info& wanted) const {
  throw std::runtime_error("the event carries " +
                           (_kind ? engine::readableName(_kind->type) : "nothing") + ", not " +
                           engine::readableName(wanted));
}

}  // namespace N_application
