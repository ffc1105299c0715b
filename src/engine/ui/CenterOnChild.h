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
  // With the child that is now in the middle: after opening, after each drag and each call; none if there is
  // none.
  Event<SceneObject*> OnCentered;
  FIELDS(Component, Strength)

  SceneObject* Centered() const { return m_Centered; }
  void CenterOn(SceneObject* child);
  // The one nearest to the middle.
  void Recenter();

  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override;

 private:
  SceneObject* Holder() const;
  SceneObject* NearestChild() const;

  Ref<ScrollView> m_View;
  Ref<SceneObject> m_Centered;
};

}  // namespace engine::ui
