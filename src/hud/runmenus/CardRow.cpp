#include "engine/objects/Component.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"

namespace N_game {
namespace {

// Cards side by side have letters of one size, the largest in which all of them find room, and
// grow together with what they say.
class CardRow final : public engine::Component {
 public:
  static void describe(engine::Describe<CardRow>& type) {
    using Self = CardRow;
    type.base<engine::Component>()
        .required("cards", &Self::_cards)
        .field("titles", &Self::_titles)
        .field("least", &Self::_least)
        .field("most", &Self::_most)
        .field("bottom", &Self::_bottom);
  }

 protected:
  void onLateFrame(float) override {
    std::vector<UILootDropDetailsInfo*> shown;
    int changes = 0;
    for (const auto& card : _cards) {
      if (!card->object().isActive()) continue;
      shown.push_back(&*card);
      changes += card->changes();
    }
    if (std::exchange(_seen, {shown.size(), changes}) == std::pair{shown.size(), changes}) return;
    UILootDropDetailsInfo::fit(shown, _least, _most);
    if (_bottom) stand();
  }

 private:
  void stand() const {
    constexpr float above = 4.6f;
    const UILootDropDetailsInfo& first = *_cards.front();
    const float scale = first.object().scale().y;
    const float top = *_bottom + first.height() * scale;
    for (const auto& card : _cards)
      moveTo(card->object(), top - UILootDropDetailsInfo::top * scale);
    for (const auto& title : _titles) moveTo(*title, top + above);
  }

  static void moveTo(engine::SceneObject& object, float y) {
    object.setPosition({object.position().x, y, object.position().z});
  }

  std::vector<engine::Ref<UILootDropDetailsInfo>> _cards;
  std::vector<engine::Ref<engine::SceneObject>> _titles;  // over them
  float _least = 44, _most = 44;                          // heights
  std::optional<float> _bottom;                           // on which they stand; none: they hang
  std::pair<std::size_t, int> _seen{0, 0};
};
const engine::Registered<CardRow> registered{"CardRow"};

}  // namespace
}  // namespace N_game
