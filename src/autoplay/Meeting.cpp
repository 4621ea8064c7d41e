#include "autoplay/Meeting.h"

#include <algorithm>
#include <set>
#include <stdexcept>

#include "board/pegs/PegDefinition.h"
#include "engine/data/Content.h"
#include "engine/objects/Template.h"
#include "run/map/NodeDefinition.h"

namespace N_game {
namespace {

const std::string title = "meeting of ";

// A net of pegs below, bumpers that stay when those are used up, and what some monsters ask for.
constexpr auto common = R"(
  { "template": "peg", "position": [-54, 42] },
  { "template": "peg", "position": [-44, 35] },
  { "template": "pegs/bumper", "position": [-34, 43] },
  { "template": "peg", "position": [-8, 48] },
  { "template": "pegs/bumper", "position": [8, 31] },
  { "template": "peg", "position": [14, 43] },
  { "template": "pegs/bumper", "position": [34, 35] },
  { "template": "peg", "position": [44, 43] },
  { "template": "peg", "position": [54, 36] },
  { "template": "pegs/bumper", "position": [-54, 68] },
  { "template": "pegs/bumper", "position": [2, 70] },
  { "template": "pegs/bumper", "position": [48, 70] },
  { "template": "peg", "position": [0, 56] },
  { "template": "pegs/loose-hat", "position": [-24, 35] },
  { "template": "pegs/loose-hat", "position": [24, 35] },
  { "template": "pegs/hatstand", "position": [-14, 35] },
  { "template": "pegs/jar-mana", "position": [-48, 80] },
  { "template": "pegs/jar-gold", "position": [48, 82] })";

constexpr const char* places[] = {"[-24, 62]", "[24, 58]"};

// What a monster needs beside it so that it can be beaten, such as the Diva's mirrors.
std::string companyOf(const engine::Content& content, const PegDefinition& kind) {
  std::string company = kind.prefab->name();
  company.insert(company.rfind('/') + 1, "company/");
  return content.find<engine::Template>(company) ? company : "";
}

std::string placeFor(const PegDefinition& kind, const char* position) {
  const std::string place = kind.requiresPath
                                ? R"("template": "places/rail", "changes": { "Rider": )"
                                : R"("template": "places/large", "changes": { ".": )";
  return "{ " + place + R"({ "set": { "PegPlaceholder": { "pegOverride": ")" + kind.name() +
         R"(" } } } }, "position": )" + position + " }";
}

}  // namespace

std::vector<const PegDefinition*> castOf(const engine::Content& content) {
  std::vector<const PegDefinition*> cast;
  for (const PegDefinition* kind : content.all<PegDefinition>()) {
    const bool isPlayed = kind->isMonster && kind->isDefeatRequiredToExit && kind->prefab;
    if (isPlayed && !kind->isBoss && kind->size >= E_PegSize{}) cast.push_back(kind);
  }
  return cast;
}

std::vector<std::string> boardsOf(const engine::Content& content) {
  std::set<std::string> boards;
  for (const NodeDefinition* room : content.all<NodeDefinition>()) {
    if (!room->name().starts_with("Practice")) {
      boards.insert(room->boardSceneIds.begin(), room->boardSceneIds.end());
    }
  }
  return {boards.begin(), boards.end()};
}

const NodeDefinition& roomOf(const engine::Content& content, const std::string& board) {
  for (const NodeDefinition* room : content.all<NodeDefinition>()) {
    if (std::ranges::count(room->boardSceneIds, board)) return *room;
  }
  throw std::runtime_error("no room has \"" + board + "\" among its \"boardSceneIds\"");
}

std::string addMeeting(engine::Content& content, const std::vector<const PegDefinition*>& kinds) {
  std::string name = title, pegs = common;
  for (std::size_t i = 0; i < kinds.size(); ++i) {
    name += (i ? " and " : "") + kinds[i]->name();
    const std::string company = companyOf(content, *kinds[i]);
    if (i && !company.empty() && kinds[i] == kinds[0]) break;  // it serves only one of them
    pegs += ", " + placeFor(*kinds[i], places[i % std::size(places)]);
    if (!company.empty()) pegs += R"(, { "template": ")" + company + "\" }";
  }
  content.addScene(name, R"({ "objects": [{ "name": "Board", "children": [)" + pegs + "] }] }");
  return name;
}

bool isMeeting(const std::string& scene) { return scene.starts_with(title); }

}  // namespace N_game
