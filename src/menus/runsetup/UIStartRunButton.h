#pragma once

#include "app/texts/StringTableUITextHelper.h"
#include "engine/ui/Widget.h"

namespace N_game {

// Begins the run, or says that what is chosen is locked. With a controller it shows its key;
// whoever doesn't point sees it lit, because that is what confirming does.
class UIStartRunButton final : public engine::Component {
 public:
  static void describe(engine::Describe<UIStartRunButton>&);

  void setUnlocked(bool isUnlocked);

 protected:
  void onEnabled() override;
  void onDisabled() override;
  void onFrame(float) override;

 private:
  void refreshText();

  engine::Ref<engine::Widget> _button;
  engine::Ref<StringTableUITextHelper> _text;
  bool _isUnlocked = true;
};

}  // namespace N_game
