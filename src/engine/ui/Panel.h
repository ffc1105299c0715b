#pragma once

#include "engine/core/Event.h"
#include "engine/draw/DrawOrder.h"
#include "engine/draw/Geometry.h"
#include "engine/ui/Element.h"

namespace engine::ui {

class Widget;

// The shortest move that brings a box into an area, or a larger box over all of it.
Vector2 OffsetInto(const Rect& box, const Rect& area);

// Draws all widgets below its object together: on its layer, in its depth, and inside its clip region.
class Panel : public Element, public DrawGroup {
 public:
  int Depth() const { return m_Depth; }
  void SetDepth(int depth) { m_Depth = depth; }
  float Alpha() const override { return m_Alpha; }
  void SetAlpha(float alpha) override;
  // Other than 0, it stands among the models of the same dialog, in front of the dialog's widgets.
  int SortingOrder() const { return m_SortingOrder; }
  void SetSortingOrder(int order) { m_SortingOrder = order; }

  // What is drawn and can be touched: a region around a centre, moved by the offset while a view scrolls.
  bool IsClipping() const { return m_IsClipping; }
  void SetClipping(bool clipping) { m_IsClipping = clipping; }
  Vector2 ClipSize() const { return m_ClipSize; }
  void SetClipRegion(Vector2 center, Vector2 size);
  Vector2 ClipOffset() const { return m_ClipOffset; }
  void SetClipOffset(Vector2 offset);
  // How far the edges fade.
  Vector2 ClipSoftness() const { return m_ClipSoftness; }
  void SetClipSoftness(Vector2 softness) { m_ClipSoftness = softness; }
  // Scrolled content comes to rest inside the fading edges.
  bool KeepsClearOfSoftEdges = true;
  Event<Panel*> OnClipMoved;

  // The clip region, or without one the whole screen in this panel's units.
  Vector2 ViewSize() const;
  Rect Area() const override;
  // Also inside all panels above.
  bool IsInsideClip(Vector3 worldPoint) const;

  DrawOrder GroupOrder() const override;
  int GroupLayer() const override { return DrawnLayer(); }
  // What clips the widgets of this panel: its own region or that of a panel above; none when nothing does.
  const ClipRegion* Region() const;

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;
  void OnAfterLoad() override;
  FIELDS(Element, m_Depth, m_SortingOrder, m_Alpha, m_IsClipping, m_ClipCenter, m_ClipSize, m_ClipOffset,
         m_ClipSoftness, KeepsClearOfSoftEdges)

 protected:
  void SetAreaInParent(const Rect& area) override;

 private:
  friend class ScreenUpdate;
  friend class Widget;
  // One that is switched off leaves its widgets to the panel above.
  Panel* AsPanel() override { return IsEnabled() ? this : nullptr; }
  // Once in each frame: finds out what has changed for the widgets.
  void Refresh();
  bool HasNewOrder() const { return m_HasNewOrder; }
  bool HasNewRegion() const { return m_HasNewRegion; }

  int m_Depth = 0;
  int m_SortingOrder = 0;
  float m_Alpha = 1;
  bool m_IsClipping = false;
  Vector2 m_ClipCenter{0}, m_ClipSize{200}, m_ClipOffset{0}, m_ClipSoftness{0};

  // What the widgets were last drawn with.
  ClipRegion m_Region;
  DrawOrder m_DrawnOrder;
  int m_DrawnLayer = -1;
  const ClipRegion* m_DrawnRegion = nullptr;
  bool m_HasNewOrder = false, m_HasNewRegion = false;
};

}  // namespace engine::ui
