#include "engine/objects/Program.h"

#include "engine/objects/Engine.h"

namespace engine {

static const Registered<Program> registered{"Program"};

void Program::describe(Describe<Program>& type) {
  type.base<Component>().method("quit", &Program::quit).method("openScene", &Program::openScene);
}

void Program::quit() { current().requestQuit(); }
void Program::openScene(std::string name) { current().load(name); }

}  // namespace engine
