#pragma once

#include "app/Names.h"
#include "app/texts/TextId.h"
#include "engine/text/TextRenderer.h"

namespace N_game {

// One of two saves to keep: where it was played last, when, and what it holds.
class UISaveReconciliationEntry final : public engine::Component {
 public:
  static void describe(engine::Describe<UISaveReconciliationEntry>&);

  void setSaveInfoText(std::string device, std::string lastPlayedTime, std::string profileUnlocks);

 protected:
  void onEnabled() override { refreshText(); }

 private:
  void refreshText();

  // Authored
  engine::Ref<engine::TextRenderer> _deviceText;  // this and the next as they stand, without tags
  engine::Ref<engine::TextRenderer> _lastPlayedText;
  engine::Ref<engine::TextRenderer> _profileUnlocksText;
  TextId _deviceStringID;

  // Running
  std::string _deviceString;
  std::string _dateString;
  std::string _profileUnlocksString;
};

}  // namespace N_game
