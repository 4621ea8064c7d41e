#include "menus/saves/UISaveSlotMenuEntry.h"

#include "app/texts/DKStringTable.h"
#include "app/texts/StringProcessor.h"
#include "run/profile/Profile.h"
#include "save/Meta.h"

namespace N_game {
namespace {

const engine::Registered<UISaveSlotMenuEntry> registered{"UISaveSlotMenuEntry"};

// What has been unlocked, in one line: a ticket is narrower than the title's sign.
std::string closeTogether(std::string unlocks) {
  return "<s=.64>" + StringProcessor::fill(std::move(unlocks), "  ", "     ") + "</s>";
}

std::string infoOf(int slot) {
  const N_application::Meta& meta = *N_application::Meta::singleton();
  const std::string score = sceneText("S_title_Profile_score");
  std::string info =
      StringProcessor::fill(score, StringProcessor::grouped(meta.getTopScore(slot))) + "<br>" +
      StringProcessor::moment(engine::localTimeAt(meta.getLastPlayedTime(slot)));
  const std::string unlocks = meta.getProfileUnlocksString(slot);
  return unlocks.empty() ? info : info + "<br>" + closeTogether(unlocks);
}

}  // namespace

void UISaveSlotMenuEntry::describe(engine::Describe<UISaveSlotMenuEntry>& type) {
  using Self = UISaveSlotMenuEntry;
  type.base<engine::Component>()
      .field("index", &Self::_index)
      .required("textSlotInfo", &Self::_textSlotInfo)
      .required("textSlotEmpty", &Self::_textSlotEmpty)
      .required("activeHighlightGO", &Self::_activeHighlightGO)
      .required("deleteButtonPrompt", &Self::_deleteButtonPrompt);
}

void UISaveSlotMenuEntry::populateSlotInfo() {
  const bool hasData = N_application::Meta::singleton()->hasSlotData(_index);
  _textSlotInfo->object().setActive(hasData);
  _textSlotEmpty->setActive(!hasData);
  _deleteButtonPrompt->setActive(hasData);
  if (hasData) _textSlotInfo->setText(infoOf(_index));
  _activeHighlightGO->setActive(_index == Profile::singleton()->getProfileSlot());
}

}  // namespace N_game
