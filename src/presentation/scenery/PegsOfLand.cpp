#include "engine/draw/SpriteRenderer.h"
#include "engine/draw/pictures/Picture.h"
#include "engine/objects/Engine.h"

namespace N_game {
namespace {

// The picture that stands in for a peg's plain one in this land.
struct PegFace {
  static void describe(engine::Describe<PegFace>& type) {
    type.required("plain", &PegFace::plain).required("here", &PegFace::here);
  }

  const engine::Picture* plain = nullptr;
  const engine::Picture* here = nullptr;
};

// Stands in a land, and gives its pegs faces of their own.
class PegsOfLand final : public engine::Component {
 public:
  static void describe(engine::Describe<PegsOfLand>& type) {
    type.base<engine::Component>().required("faces", &PegsOfLand::_faces);
  }

  void give(engine::SpriteRenderer& peg) const {
    const auto face = std::ranges::find(_faces, peg.picture(), &PegFace::plain);
    if (face != _faces.end()) peg.setFirstPicture(face->here);
  }

 private:
  std::vector<PegFace> _faces;
};

// A peg's picture. Where no land stands behind the board it stays plain.
class IsCutFromLand final : public engine::Component {
 public:
  static void describe(engine::Describe<IsCutFromLand>& type) { type.base<engine::Component>(); }

 protected:
  void onStart() override {
    auto* peg = object().get<engine::SpriteRenderer>();
    for (const auto* land : engine::current().findAll<PegsOfLand>()) land->give(*peg);
  }
};

const engine::Registered<PegsOfLand> registered{"PegsOfLand"};
const engine::Registered<IsCutFromLand> registered{"IsCutFromLand"};

}  // namespace
}  // namespace N_game
