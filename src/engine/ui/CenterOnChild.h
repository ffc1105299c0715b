#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine::ui {

class ScrollView;

// Makes a scroll view come to rest with one of this object's children in the middle of the clip region. It
// stands on the object that holds the children, or on the scroll view itself.
class CenterOnChild : public Component {
 public:
  float Strength = 8;
  // With the child that is now in the middle: after each opening, drag, notch of the wheel and call; none if
  // there is none.
  Event<SceneObject*> OnCentered;
  FIELDS(Component, Strength)

  SceneObject* Centered() const { return m_Centered; }
  void CenterOn(SceneObject* child);
  // The one nearest to the middle.
  void Recenter();

  void OnEnable() override;
  void OnDisable() override;

 private:
  SceneObject* Holder() const;
  SceneObject* NearestChild() const;
  // The next one along the strip, or the one before.
  enum class Way { Back = -1, Forward = 1 };
  SceneObject* ChildBeside(SceneObject* child, Way way) const;
  Routine ReportOpening();
  void TurnWheel(float notches);

  Ref<ScrollView> m_View;
  Ref<SceneObject> m_Centered;
  bool m_HasReported = false;  // since it was opened
  float m_Turned = 0;          // of the next notch; some wheels turn by parts of one
};

}  // namespace engine::ui
