#include "app/texts/StringTableUITextHelper.h"

#include "app/events/GameEventDispatcher.h"
#include "app/input/Control.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "app/texts/TextId.h"
#include "engine/objects/Engine.h"
#include "engine/objects/SceneObject.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

void StringTableUITextHelper::describe(engine::Describe<StringTableUITextHelper>& type) {
  using Helper = StringTableUITextHelper;
  type.field("table", &Helper::_table)
      .required("stringId", &Helper::_stringId)
      .field("populateOnEnable", &Helper::_populateOnEnable)
      .field("populateOnStart", &Helper::_populateOnStart)
      .field("populateOnDeviceChange", &Helper::_populateOnDeviceChange)
      .field("stripCarets", &Helper::_stripCarets)
      .field("text", &Helper::_text)
      .method("populate", &Helper::populate)
      .method("setStringId", &Helper::setStringId)
      .check<&Helper::checkText>();
}
static const engine::Registered<StringTableUITextHelper> registered{"StringTableUITextHelper"};

void StringTableUITextHelper::checkText(const engine::Value& where) const {
  if (_table == E_StringTable::INVALID || _stringId.empty()) return;
  if (!isTextKnown(engine::current().content(), _table, _stringId)) {
    where.fail("there is no text \"" + _stringId + "\" in strings/EN/" + engine::enumName(_table) +
               ".txt");
  }
}

void StringTableUITextHelper::onStart() {
  if (_populateOnStart) populate();
}

void StringTableUITextHelper::onEnabled() {
  const auto populateAgain = EventHandler::to<&StringTableUITextHelper::populate>(this);
  if (_populateOnDeviceChange) {
    Control::addActiveDeviceChangedListener(
        engine::Delegate<>::to<&StringTableUITextHelper::populate>(this));
  }
  if (_populateOnEnable) populate();
  if (auto* bus = GameEventDispatcher::singleton()) {
    bus->addListener(E_GameEvent::EGE_StringTablesLoaded, populateAgain);
  }
}

void StringTableUITextHelper::onDisabled() {
  Control::removeActiveDeviceChangedListener(
      engine::Delegate<>::to<&StringTableUITextHelper::populate>(this));
  if (auto* bus = GameEventDispatcher::singleton()) {
    bus->removeListener(E_GameEvent::EGE_StringTablesLoaded,
                        EventHandler::to<&StringTableUITextHelper::populate>(this));
  }
}

void StringTableUITextHelper::setStringId(std::string id) {
  _stringId = std::move(id);
  populate();
}

void StringTableUITextHelper::populate() {
  if (!_text) _text = object().get<engine::TextRenderer>();
  if (_text) _text->setText(shownText());
}

std::string StringTableUITextHelper::shownText() const {
  std::string text = _stringId;
  if (_table != E_StringTable::INVALID && !_stringId.empty()) {
    const bool isKnown = DKStringTable::containsEntryForId(_table, _stringId);
    text = isKnown ? DKStringTable::getEntry(_table, _stringId) : "[MISSING ID]";
  }
  text = StringProcessor::process(std::move(text));
  if (_stripCarets) std::erase(text, '^');
  return text;
}

}  // namespace N_game
