#include "menus/saves/UISaveReconciliationEntry.h"

#include "app/texts/DKStringTable.h"

namespace N_game {
namespace {

const engine::Registered<UISaveReconciliationEntry> registered{"UISaveReconciliationEntry"};

}  // namespace

void UISaveReconciliationEntry::describe(engine::Describe<UISaveReconciliationEntry>& type) {
  using Self = UISaveReconciliationEntry;
  type.base<engine::Component>()
      .required("deviceText", &Self::_deviceText)
      .required("lastPlayedText", &Self::_lastPlayedText)
      .required("profileUnlocksText", &Self::_profileUnlocksText)
      .required("deviceStringID", &Self::_deviceStringID);
}

void UISaveReconciliationEntry::setSaveInfoText(std::string device, std::string lastPlayedTime,
                                                std::string profileUnlocks) {
  _deviceString = std::move(device);
  _dateString = std::move(lastPlayedTime);
  _profileUnlocksString = std::move(profileUnlocks);
  refreshText();
}

void UISaveReconciliationEntry::refreshText() {
  _deviceText->setPlain(true);
  _deviceText->setText(sceneText(_deviceStringID) + " " + _deviceString);
  _lastPlayedText->setPlain(true);
  _lastPlayedText->setText(_dateString);
  if (_profileUnlocksString.empty()) return;
  const bool isReady = _profileUnlocksString.find('<') != std::string::npos;
  _profileUnlocksText->setText(isReady ? _profileUnlocksString
                                       : "<q=relic-unlocked> " + _profileUnlocksString + "/11");
}

}  // namespace N_game
