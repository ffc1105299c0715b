#pragma once

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine::ui {

class Panel;

// Lower left, upper left, upper right, lower right.
using Corners = std::array<Vector3, 4>;

// An edge that is tied to another object: a fraction of the target's area, plus an offset in units.
struct Edge {
  Ref<SceneObject> Target;
  float Fraction = 0;
  float Offset = 0;
  RECORD(Target, Fraction, Offset)
};

enum class Side { Left, Right, Bottom, Top };

// What takes up an area of the screen and has an opacity: widgets, panels, and the root.
class Element : public Component {
 public:
  // The nearest one above: the panel on the same object comes before the parents.
  Element* ElementAbove() const;
  // The panel that draws this element or is it; none when there is none.
  ui::Panel* Panel() const;
  // The number of the layer that it is drawn on. Who moves a dialog to a layer further in front changes its
  // root object only: all inside goes with it.
  int DrawnLayer() const;

  virtual float Alpha() const = 0;
  virtual void SetAlpha(float alpha) = 0;
  // Multiplied with those of all elements above it.
  float FinalAlpha() const;
  // Who wants to be drawn without being seen takes an alpha of 0.001.
  bool IsTransparent() const { return FinalAlpha() < 0.0005f; }

  // Grows whenever the element above another one may have changed.
  static int StructureVersion();

  // In the object's own space.
  virtual Rect Area() const = 0;
  Corners LocalCorners() const;
  Corners WorldCorners() const;

  // Ties one edge, or all four with an offset each. They follow the target now and in every frame.
  void TieEdge(Side side, SceneObject* target, float fraction, float offset = 0);
  void TieEdges(SceneObject* target, float left = 0, float right = 0, float bottom = 0, float top = 0);
  void FollowEdges();
  // For content.
  Edge LeftEdge, RightEdge, BottomEdge, TopEdge;
  FIELDS(Component, LeftEdge, RightEdge, BottomEdge, TopEdge)

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 protected:
  // Takes up an area given in the space of the parent object.
  virtual void SetAreaInParent(const Rect& area) = 0;
  // Everything below shows the alpha of this element.
  void AlphaChanged();
  static void StructureChanged();

 private:
  bool HasTiedEdge() const {
    return LeftEdge.Target || RightEdge.Target || BottomEdge.Target || TopEdge.Target;
  }

  void StartFollowing();
  virtual ui::Panel* AsPanel() { return nullptr; }

  // The element above, as of a version of the hierarchy.
  mutable Ref<Element> m_Above;
  mutable int m_AboveVersion = -1;
  mutable bool m_HasAbove = false;
};

}  // namespace engine::ui
