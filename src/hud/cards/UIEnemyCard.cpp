#include "hud/cards/UIEnemyCard.h"

namespace N_game {

static const engine::Registered<UIEnemyCard> registered{"UIEnemyCard"};

void UIEnemyCard::describe(engine::Describe<UIEnemyCard>& type) {
  type.base<engine::Component>()
      .required("form", &UIEnemyCard::_form)
      .field("peep", &UIEnemyCard::_peep)
      .field("tells", &UIEnemyCard::_tells);
}

}  // namespace N_game
