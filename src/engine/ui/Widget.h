#pragma once

#include "engine/core/Event.h"
#include "engine/draw/DrawItem.h"
#include "engine/scene/BoxCollider.h"
#include "engine/ui/Element.h"

namespace engine::ui {

// A rectangle on the screen. This base draws nothing: by itself it groups others or takes touches.
// What it looks like is built anew only after a change.
class Widget : public Element, public AreaOwner {
 public:
  // Channels outside 0..1 are drawn as the nearer end.
  engine::Color Color() const { return m_Color; }
  void SetColor(engine::Color color);
  float Alpha() const override { return m_Color.A; }
  void SetAlpha(float alpha) override;

  // Multiplies the colour: for what shows a state, and leaves the colour to others.
  void SetTint(engine::Color tint);

  // They multiply the colour from top to bottom; for a label, of each line.
  bool HasGradient() const { return m_GradientTop != engine::Color() || m_GradientBottom != engine::Color(); }
  engine::Color GradientTop() const { return m_GradientTop; }
  engine::Color GradientBottom() const { return m_GradientBottom; }

  float Width() const { return m_Width; }
  float Height() const { return m_Height; }
  void SetWidth(float width) { SetSize(width, m_Height); }
  void SetHeight(float height) { SetSize(m_Width, height); }
  virtual void SetSize(float width, float height);

  // Where the object's position lies in the rectangle: (0, 0) is the lower left corner. The widget stays
  // where it is when this is set.
  Vector2 Pivot() const { return m_Pivot; }
  virtual void SetPivot(Vector2 pivot);

  // Inside its panel, later depths cover earlier ones.
  int Depth() const { return m_Depth; }
  void SetDepth(int depth);

  // An invisible widget keeps its place in layouts.
  bool IsVisible() const { return m_IsVisible; }
  void SetVisible(bool visible);

  // The part of the rectangle that the picture fills: left, bottom, right, top as fractions.
  Vector4 DrawRegion() const { return m_DrawRegion; }
  void SetDrawRegion(Vector4 region);

  Rect Area() const override;
  engine::Bounds BoundsIn(const SceneObject* space) const;

  // The natural size of what it shows, and whole units as position.
  virtual void MakePixelPerfect();

  // Shared with its other users. None is the plain one.
  engine::Material* Material() const { return m_Material; }
  void SetMaterial(engine::Material* material);
  // A copy that only this widget uses, made when first asked for.
  engine::Material* OwnMaterial();
  bool HasOwnMaterial() const { return m_OwnMaterial && m_Material == m_OwnMaterial; }

  // Builds what it looks like again before the next drawing. Needed only after changing one of the following.
  void MarkChanged();
  // Each may change the vertices that were just built. A simple quad has 4 (lower left, upper left, upper
  // right, lower right), a label 4 for each visible glyph.
  Event<Widget*, std::vector<Vertex>&> OnPostFill;
  // Runs before each draw call of this widget.
  Event<engine::Material&, const DrawOrder&> OnRender;
  // What it looks like has been built again; it is drawn with another material or texture.
  Event<> OnVerticesChanged;
  Event<> OnMaterialChanged;
  // Asked with the touched point in the world. A touch is taken only if all say yes.
  Event<bool(Vector3)> HitChecks;
  bool AcceptsHit(Vector3 worldPoint) const;

  // Its place among everything on the screen.
  DrawOrder Order() const;
  // Whether any of it can be seen: on, visible, not transparent.
  bool IsShown() const;
  // What it looked like in the last frame.
  const DrawItem& Drawn() const { return m_Item; }

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnAfterLoad() override;
  FIELDS(Element, m_Color, m_GradientTop, m_GradientBottom, m_Width, m_Height, m_Pivot, m_Depth, m_IsVisible,
         m_DrawRegion, m_Material)

 protected:
  // Adds the quads in the object's own space, coloured with TintedColor.
  virtual void Fill(Geometry&) {}
  // After the post-fill callbacks.
  virtual void Finish(Geometry&) {}
  virtual engine::Texture* DrawnTexture() const { return nullptr; }
  // That of the whole, for what is made of overlapping parts. Its vertices are opaque then.
  virtual float Opacity() const { return 1; }

  void SetAreaInParent(const Rect& area) override;
  // The colour with its tint and the alpha of all above.
  engine::Color TintedColor() const { return m_Color.WithAlpha(FinalAlpha()) * m_Tint; }
  // The rectangle that the picture fills.
  Rect DrawnArea() const;

 private:
  friend class ScreenUpdate;

  void Rebuild();
  void Clear();
  // Brings what is drawn in line with the panel, without building it again.
  void Settle(bool isHierarchyChanged);
  void UpdateOrder();
  void ShowIfInView();
  bool IsInView() const;
  void ApplyEffects();

  engine::Color m_Color, m_Tint;
  engine::Color m_GradientTop, m_GradientBottom;
  float m_Width = 100, m_Height = 100;
  Vector2 m_Pivot{0.5f, 0.5f};
  int m_Depth = 0;
  bool m_IsVisible = true;
  Vector4 m_DrawRegion{0, 0, 1, 1};
  Ref<engine::Material> m_Material;
  Ref<engine::Material> m_OwnMaterial;

  bool m_IsChanged = false;  // waits for the next drawing

  // As of the last drawing.
  DrawItem m_Item;
  ui::Panel* m_DrawnBy = nullptr;
  float m_DrawnAlpha = 1;
  int m_DrawnPlacement = -1;
  int m_PlaceInList = -1;  // of ScreenUpdate
};

}  // namespace engine::ui
