#pragma once

#include "presentation/shows/ExclusivePresentation.h"

namespace N_game {

// Looks at the hero for a while.
class HeroCenteredPresentation : public ExclusivePresentation {
 public:
  static void describe(engine::Describe<HeroCenteredPresentation>& type) {
    type.base<ExclusivePresentation>().field("presentationDuration",
                                             &HeroCenteredPresentation::_presentationDuration);
  }

  void init(const EventArgs&) override { _type = E_Type::Hero; }
  engine::Routine doSpecificPresent() override { co_await engine::seconds(_presentationDuration); }

 private:
  float _presentationDuration = 0;  // seconds
};

}  // namespace N_game
