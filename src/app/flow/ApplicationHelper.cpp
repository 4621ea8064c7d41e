#include "app/flow/ApplicationHelper.h"

#include "app/flow/ApplicationStateMachine.h"
#include "engine/objects/Engine.h"

namespace N_game {
namespace {

const engine::Registered<ApplicationHelper> registered{"ApplicationHelper"};

}  // namespace

void ApplicationHelper::onCreated() {
  if (!ApplicationStateMachine::singleton()) engine::current().load("app");
}

}  // namespace N_game
