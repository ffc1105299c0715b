#include "engine/ui/CenterOnChild.h"

#include "engine/core/Class.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ScrollView.h"

namespace engine::ui {

REGISTER(CenterOnChild)

void CenterOnChild::OnEnable() {
  m_View = Host()->FindInParents<ScrollView>();
  if (m_View) m_View->OnDragFinished += Bind<&CenterOnChild::Recenter>(this);
}

void CenterOnChild::OnDisable() {
  if (m_View) m_View->OnDragFinished -= Bind<&CenterOnChild::Recenter>(this);
}

void CenterOnChild::OnStart() {
  if (!m_Centered) Recenter();
}

SceneObject* CenterOnChild::Holder() const {
  auto* layout = Host()->FindInTree<Layout>();
  return layout ? layout->Host() : Host();
}

SceneObject* CenterOnChild::NearestChild() const {
  // A view that is thrown comes to rest further on.
  Vector2 middle = m_View->ViewArea().Center() - m_View->GlideAhead();
  SceneObject* nearest = nullptr;
  float shortest = 0;
  for (SceneObject* child : Holder()->Children()) {
    if (!child->IsActive()) continue;
    float distance = glm::distance(Vector2(m_View->Host()->ToLocal(child->Position())), middle);
    if (nearest && distance >= shortest) continue;
    nearest = child;
    shortest = distance;
  }
  return nearest;
}

void CenterOnChild::Recenter() {
  if (m_View) CenterOn(NearestChild());
}

void CenterOnChild::CenterOn(SceneObject* child) {
  m_Centered = child;
  if (m_View && child) {
    SceneObject* view = m_View->Host();
    Vector2 way = m_View->ViewArea().Center() - Vector2(view->ToLocal(child->Position()));
    if (!m_View->CanMoveHorizontally()) way.x = 0;
    if (!m_View->CanMoveVertically()) way.y = 0;
    m_View->SpringTo(view->LocalPosition() + Vector3(way, 0), Strength);
  }
  OnCentered(child);
}

}  // namespace engine::ui
