#pragma once

#include <memory>
#include <vector>

#include "engine/draw/DrawItem.h"
#include "engine/ui/Element.h"

namespace engine::ui {

// What a window leaves behind for the moment in which it is seen to go: a picture of it that nothing acts in
// and nobody can touch. The window itself can be used again or destroyed at once.
//   if (auto* image = Afterimage::Of(Board)) TweenAlpha::Begin(image->Host(), 0.2f, 0);
class Afterimage : public Element {
 public:
  // Of all that is shown of the object, in its place; none when nothing is. Its own position is the middle of
  // the screen, in units of the root.
  static Afterimage* Of(SceneObject* object);

  float Alpha() const override { return m_Alpha; }
  void SetAlpha(float alpha) override;
  Rect Area() const override { return {}; }

  void OnLateUpdate() override;
  void OnDestroy() override;

 private:
  struct Piece {
    DrawItem Item;
    std::vector<uint8_t> Alphas;  // of its vertices, as they were
    PropertyBlock Properties;
    Ref<Material> CopiedMaterial;  // where the original ends with its widget
    std::vector<ClipRegion> Clips;
    std::vector<Matrix4> ToPanels;  // from the space of this object
  };
  void Add(const DrawItem& item, const SceneObject* space, bool copiesMaterial);
  void SetAreaInParent(const Rect&) override {}

  std::vector<std::unique_ptr<Piece>> m_Pieces;
  float m_Alpha = 1;
};

}  // namespace engine::ui
