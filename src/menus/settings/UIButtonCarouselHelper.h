#pragma once

#include "app/events/Subscriptions.h"
#include "app/texts/TextId.h"
#include "engine/data/Describe.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

// Shows one of several texts, round and round.
class UIButtonCarouselHelper final : public engine::Component {
 public:
  static void describe(engine::Describe<UIButtonCarouselHelper>&);

  void setEntryStrings(std::vector<std::string> strings);  // ids, or texts as they stand
  void setTextToCurrentEntry();
  void setToEntry(int index);
  void cycleOption(int direction);
  int getCurrentEntryIndex() const { return _index; }

 protected:
  void onCreated() override;
  void onEnabled() override;
  void onDisabled() override { _events.leave(); }

 private:
  // Authored
  std::vector<TextId> _entryStrings;
  int _startingIndex = 0;
  bool _ignoreStartingIndexOnEnable = false;
  engine::Ref<engine::TextRenderer> _textMesh;

  // Running
  std::vector<std::string> _texts;
  int _index = 0;
  Subscriptions _events;
};

}  // namespace N_game
