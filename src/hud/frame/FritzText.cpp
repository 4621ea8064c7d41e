#include "hud/frame/FritzText.h"

#include "app/Settings.h"
#include "board/ObjectMan.h"
#include "heroes/buffs/BuffMan.h"
#include "run/definitions/GameParams.h"

namespace N_game {
namespace {

bool isFritzing(const GameDefinition& game) {
  using N_application::Settings;
  const Settings* settings = Settings::singleton();
  if (settings && !settings->getBoolValue(Settings::E_Setting::TextEffectsOn)) return false;
  return game.uiFritzBuff &&
         BuffMan::hasBuffApplied(ObjectMan::getHeroActor(), game.uiFritzBuff, "");
}

}  // namespace

void fritz(engine::TextRenderer& text) {
  if (!GameParams::hasDefinition()) return;
  const GameDefinition& game = GameParams::definition();
  const std::string& tag = game.uiFritzTag;
  if (tag.empty()) return;
  std::string plain = text.text();
  for (std::size_t at; (at = plain.find(tag)) != std::string::npos;) plain.erase(at, tag.size());
  text.setText(isFritzing(game) ? tag + plain : plain);
}

}  // namespace N_game
