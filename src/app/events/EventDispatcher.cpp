#include "app/events/EventDispatcher.h"

#include "app/QualifiedName.h"
#include "engine/system/Log.h"

namespace N_application {

void logSecondDispatcher(const std::type_info& event) {
  engine::log().error("EventHandler<" + qualifiedName(event) +
                      "> already exists, cannot create a new instance!");
}

}  // namespace N_application
