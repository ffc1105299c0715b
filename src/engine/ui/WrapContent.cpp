#include "engine/ui/WrapContent.h"

#include "engine/core/Class.h"
#include "engine/scene/Template.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"

namespace engine::ui {

REGISTER(WrapContent)

void WrapContent::OnEnable() {
  m_View = Host()->FindInParents<ScrollView>();
  if (m_View && m_View->Panel()) m_View->Panel()->OnClipMoved += Bind<&WrapContent::OnClipMoved>(this);
}

void WrapContent::OnDisable() {
  if (m_View && m_View->Panel()) m_View->Panel()->OnClipMoved -= Bind<&WrapContent::OnClipMoved>(this);
}

void WrapContent::OnStart() {
  SortByPosition();
  Wrap();
}

// Along the strip: to the right, or down.
float WrapContent::Along(Vector3 position) const {
  return m_View && m_View->CanMoveHorizontally() ? position.x : -position.y;
}

int WrapContent::IndexOf(const SceneObject* child) const {
  return static_cast<int>(std::lround(Along(child->LocalPosition()) / std::max(ItemSize, 1)));
}

bool WrapContent::IsInRange(int index) const {
  return (!m_IsList && LowestIndex == HighestIndex) || (index >= LowestIndex && index <= HighestIndex);
}

void WrapContent::Place(SceneObject* child, int index) {
  float along = static_cast<float>(index) * ItemSize;
  bool isSideways = m_View && m_View->CanMoveHorizontally();
  child->SetLocalPosition(isSideways ? Vector3(along, 0, 0) : Vector3(0, -along, 0));
  child->SetActive(IsInRange(index));
  if (IsInRange(index)) OnItem(child, index);
}

void WrapContent::SortByPosition() {
  LineUp(LowestIndex);
}

void WrapContent::LineUp(int firstIndex) {
  std::vector<SceneObject*> children = Host()->Children();
  std::stable_sort(children.begin(), children.end(), [this](const SceneObject* a, const SceneObject* b) {
    return Along(a->LocalPosition()) < Along(b->LocalPosition());
  });
  for (SceneObject* child : children) Place(child, firstIndex++);
}

void WrapContent::ShowItems(int count) {
  m_View = Host()->FindInParents<ScrollView>();
  if (!m_View || !m_View->Panel()) throw InvalidOperation(Name() + " is in no scroll view with a panel");
  m_IsList = true;
  LowestIndex = 0;
  HighestIndex = count - 1;

  Vector2 view = m_View->Panel()->ViewSize();
  float length = m_View->CanMoveHorizontally() ? view.x : view.y;
  int needed = static_cast<int>(std::ceil(length / std::max(ItemSize, 1))) + 1;
  while (ItemTemplate && Host()->ChildCount() < needed) AddChild(Host(), ItemTemplate.Get());

  int first = count;
  for (const SceneObject* child : Host()->Children()) first = std::min(first, IndexOf(child));
  LineUp(std::clamp(first, 0, std::max(count - Host()->ChildCount(), 0)));
  m_View->UpdateBounds();
  m_View->RestrictWithinBounds();
}

void WrapContent::Wrap() {
  if (!m_View || !m_View->Panel() || ItemSize <= 0) return;
  SceneObject* view = m_View->Host();
  Vector3 middle = Host()->ToLocal(view->ToWorld({m_View->ViewArea().Center(), 0}));
  int count = Host()->ChildCount();
  float half = count * ItemSize / 2.f;
  bool hasMoved = false;
  for (SceneObject* child : std::vector(Host()->Children())) {
    float way = Along(child->LocalPosition()) - Along(middle);
    if (std::abs(way) <= half) continue;
    int rounds = static_cast<int>(std::lround(way / (2 * half)));
    int index = IndexOf(child) - rounds * count;
    if (rounds == 0 || !IsInRange(index)) continue;
    Place(child, index);
    hasMoved = true;
  }
  if (hasMoved) m_View->UpdateBounds();
}

}  // namespace engine::ui
