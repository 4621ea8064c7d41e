#pragma once

#include "engine/draw/SpriteRenderer.h"
#include "engine/text/TextRenderer.h"
#include "heroes/items/ItemInstance.h"

namespace N_game {

class AbilityInstance;

struct EquipmentMagnifyData {
  std::shared_ptr<const ItemInstance> item;  // one of the two
  engine::Ref<AbilityInstance> ability;
};

// The card of a find: its name, picture, level, figures and extras. All menus show finds on it, so
// that the same figure always stands in the same place.
class UILootDropDetailsInfo final : public engine::Component {
 public:
  static void describe(engine::Describe<UILootDropDetailsInfo>&);

  // Beside what is worn, the card says how much better or worse its figure is.
  void initializeItem(std::shared_ptr<const ItemInstance> item, bool isNewItem,
                      const ItemInstance* worn = nullptr);
  // Beside the same skill of a lower level, it says what gets better.
  void initializeAbility(AbilityInstance& ability, bool isNewAbility,
                         const AbilityInstance* held = nullptr);
  void requestMagnify();

  static constexpr float top = 22;  // of the card, above its object, however high it is
  // Gives cards that lie side by side letters of one size, and the height that they need.
  using Row = std::vector<UILootDropDetailsInfo*>;
  static void fit(const Row& cards, float least, float most);
  float height() const { return _height; }
  int changes() const { return _changes; }  // how often it has shown something else

  // What the scene names, to look at it.
  void DEBUGSetItemDrop();
  void DEBUGSetAbilityDrop();

 private:
  void showText(const std::string& text, std::string extras);
  void showNote(const std::string& together);
  void writeNote();
  float heightIn(float textSize);
  void leaveOutNotes(float most);
  void setHeight(float height);
  void explainEffects(const std::string& text, const std::string& told);
  void explainMore(const std::string& text, bool isOnHero = false);
  void showFigure(const std::string& figure);
  void showName(const std::string& name, const Owned& owned, const std::string& extras);
  void showLevel(const Owned* owned, const std::string& moment = "");  // none: it has no level
  void showPicture(engine::SceneObject* picture, float scale);
  void showPartners(const engine::Asset* find);  // none: it isn't new

  // Authored
  engine::Ref<engine::TextRenderer> _name;
  engine::Ref<engine::TextRenderer> _description;
  engine::Ref<engine::TextRenderer> _note;  // what words in the description mean
  engine::Ref<engine::SceneObject> _rule;   // above that
  engine::Ref<engine::SpriteRenderer> _paper, _mark;
  float _textSize = 3;      // at most
  float _noteSize = 0.87f;  // in parts of the text's
  engine::Ref<engine::TextRenderer> _flavorText;
  engine::Ref<engine::TextRenderer> _level;
  engine::Ref<engine::TextRenderer> _cost;      // of a skill; of armor and weapons, what they add
  engine::Ref<engine::TextRenderer> _partners;  // what a new find goes with
  engine::Ref<engine::SceneObject> _iconAnchorTransform;
  float _iconBesideFigure = 0;  // how far the picture moves aside for it
  const ItemDefinition* _debugItem = nullptr;
  const Ability* _debugAbility = nullptr;
  Owned::BonusProperties _debugBonusProperties;
  bool _debugIsNewThing = false;

  // Running
  std::vector<std::string> _notes;  // what the find does with others, and a line for each word
  float _height = 44;
  int _changes = 0;
  std::shared_ptr<const ItemInstance> _item;
  engine::Ref<AbilityInstance> _ability;
  std::shared_ptr<AbilityInstance> _debugSkill;  // nobody else has it
  engine::Ref<engine::SceneObject> _picture;
  std::optional<engine::Vec3> _iconPlace;
};

}  // namespace N_game
