#include "menus/settings/UIButtonCarouselHelper.h"

#include "app/events/E_GameEvent.h"
#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"

namespace N_game {
namespace {

const engine::Registered<UIButtonCarouselHelper> registered{"UIButtonCarouselHelper"};

}  // namespace

void UIButtonCarouselHelper::describe(engine::Describe<UIButtonCarouselHelper>& type) {
  using Self = UIButtonCarouselHelper;
  type.base<engine::Component>()
      .field("entryStrings", &Self::_entryStrings)
      .field("startingIndex", &Self::_startingIndex)
      .field("ignoreStartingIndexOnEnable", &Self::_ignoreStartingIndexOnEnable)
      .required("textMesh", &Self::_textMesh)
      .method("cycleOption", &Self::cycleOption);
}

void UIButtonCarouselHelper::onCreated() {
  _texts.assign(_entryStrings.begin(), _entryStrings.end());
}

void UIButtonCarouselHelper::onEnabled() {
  if (!_ignoreStartingIndexOnEnable) _index = _startingIndex;
  setTextToCurrentEntry();
  _events.join<&UIButtonCarouselHelper::setTextToCurrentEntry>(E_GameEvent::EGE_StringTablesLoaded,
                                                               this);
}

void UIButtonCarouselHelper::setEntryStrings(std::vector<std::string> strings) {
  _texts = std::move(strings);
}

void UIButtonCarouselHelper::setTextToCurrentEntry() {
  const bool isThere = _index >= 0 && _index < static_cast<int>(_texts.size());
  _textMesh->setText(isThere ? StringProcessor::process(sceneText(_texts[_index])) : "");
}

void UIButtonCarouselHelper::setToEntry(int index) {
  _index = index;
  setTextToCurrentEntry();
}

void UIButtonCarouselHelper::cycleOption(int direction) {
  const int count = static_cast<int>(_texts.size());
  if (count == 0) return;
  int next = _index + direction;
  if (next < 0) next = count - 1;
  if (next >= count) next = 0;
  setToEntry(next);
}

}  // namespace N_game
