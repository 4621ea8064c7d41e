#include "engine/draw/SpriteRenderer.h"
#include "hud/frame/CardText.h"
#include "hud/runmenus/UILootDropDetailsInfo.h"

namespace N_game {
namespace {

// A strip beside an offer's buttons that explains the effects which its cards name. So the cards
// keep room for what they do, in letters of one size.
class EffectsBesideCards final : public engine::Component {
 public:
  static void describe(engine::Describe<EffectsBesideCards>& type) {
    using Self = EffectsBesideCards;
    type.base<engine::Component>()
        .required("cards", &Self::_cards)
        .required("paper", &Self::_paper)
        .required("text", &Self::_text)
        .field("margin", &Self::_margin);
  }

 protected:
  void onLateFrame(float) override {
    setInOneSize();
    const std::string text = explanation();
    if (text != _text->text()) _text->setText(text);
    _paper->object().setActive(!text.empty());
    const engine::Vec2 words = _text->measure();
    _text->object().setPosition({-words.x / 2, 0, 0});  // one entry below the other, in the middle
    const engine::Vec2 size = words + 2.0f * _margin;
    _paper->setSize(size);
    _paper->object().setPosition({0, _margin.y - size.y / 2, 0});  // the text hangs from its top
  }

 private:
  void setInOneSize() {
    float least = _cards.front()->textSize();
    for (const auto& card : _cards) least = std::min(least, card->textSize());
    for (const auto& card : _cards) {
      if (card->textSize() > least) card->setTextSize(least);
    }
  }

  std::string explanation() const {
    std::string text;
    for (const auto& card : _cards) {
      for (const std::string& effect : card->effects()) {
        const std::string entry = withCues(effect, "cue");
        if (text.find(entry) == text.npos) text += (text.empty() ? "" : "\n") + entry;
      }
    }
    return text;
  }

  std::vector<engine::Ref<UILootDropDetailsInfo>> _cards;
  engine::Ref<engine::SpriteRenderer> _paper;
  engine::Ref<engine::TextRenderer> _text;
  engine::Vec2 _margin{2.4f, 1.8f};
};
const engine::Registered<EffectsBesideCards> registered{"EffectsBesideCards"};

}  // namespace
}  // namespace N_game
