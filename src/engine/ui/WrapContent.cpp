/*
 * Lets a few children stand for a long or endless row of items by moving them along a strip as the
 * view scrolls. The panel's OnClipMoved leads to Wrap, which puts a child that has got too far
 * from the view's middle a whole round further on, and Put then tells OnItem the new index.
 * ShowItems instead sets a range from 0, settles the view and lays out all children anew. Indices
 * and positions are turned into each other by WayTo and LineAt, which must agree about the gaps.
 */
#include "engine/ui/WrapContent.h"

#include "engine/core/Class.h"
#include "engine/core/Console.h"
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

// A list was already laid out by ShowItems. Sorting it here would start it at LowestIndex again,
// wherever the view stands.
void WrapContent::OnStart() {
  if (m_IsList) return;
  SortByPosition();
  Wrap();
}

void WrapContent::OnClipMoved(Panel*) {
  if (!m_IsFilling) Wrap();
}

// --- Where things lie ---

bool WrapContent::IsSideways() const {
  return m_View && m_View->CanMoveHorizontally();
}

void WrapContent::SetGaps(std::vector<int> lines, float size) {
  m_GapLines = std::move(lines);
  m_GapSize = size;
}

float WrapContent::WayTo(int line) const {
  auto gaps = std::ranges::upper_bound(m_GapLines, line) - m_GapLines.begin();
  return line * LineSize() + gaps * m_GapSize;
}

// The inverse of WayTo: it takes away each gap that the place has passed. In the same example 250
// is not below 1.5 * 100 + 50, so 50 comes off and the result is 2.
float WrapContent::LineAt(Vector3 position) const {
  float way = IsSideways() ? position.x : -position.y;
  for (int line : m_GapLines) {
    if (way < (line - 0.5f) * LineSize() + m_GapSize) break;
    way -= m_GapSize;
  }
  return way / LineSize();
}

float WrapContent::LineInMiddle() const {
  Vector3 middle{m_View->ViewArea().Center(), 0};
  return LineAt(Host()->ToLocal(m_View->Host()->ToWorld(middle)));
}

int WrapContent::IndexOf(const SceneObject* child) const {
  Vector3 place = child->LocalPosition();
  float column = IsSideways() ? -place.y / CellHeight : place.x / CellWidth;
  return static_cast<int>(std::lround(LineAt(place))) * ItemsInLine +
         std::clamp(static_cast<int>(std::lround(column)), 0, ItemsInLine - 1);
}

// Outside a list, equal limits mean no limits. In a list they mean a single item, and a
// HighestIndex of -1 lets nothing through.
bool WrapContent::IsInRange(int index) const {
  return (!m_IsList && LowestIndex == HighestIndex) || (index >= LowestIndex && index <= HighestIndex);
}

Rect WrapContent::ListArea() const {
  float length = WayTo(LineCount(HighestIndex + 1) - 1) + LineSize();
  float width = IsSideways() ? length : CellWidth * ItemsInLine;
  float height = IsSideways() ? CellHeight * ItemsInLine : length;
  return {-CellWidth / 2, CellHeight / 2 - height, width, height};
}

// The division rounds down, so that negative indices of an endless strip work: with three in a
// line, -1 is line -1, column 2. A child out of range is moved and hidden, but OnItem isn't told.
void WrapContent::Put(SceneObject* child, int index) {
  int line = static_cast<int>(std::floor(static_cast<float>(index) / ItemsInLine));
  int column = index - line * ItemsInLine;
  child->SetLocalPosition(IsSideways() ? Vector3(WayTo(line), -column * CellHeight, 0)
                                       : Vector3(column * CellWidth, -WayTo(line), 0));
  child->SetActive(IsInRange(index));
  if (IsInRange(index)) Guarded([&] { OnItem(child, index); }, child);
}

// --- Using the children again ---

void WrapContent::SortByPosition() {
  LineUp(LowestIndex);
}

void WrapContent::LineUp(int firstIndex) {
  std::vector<SceneObject*> children = Host()->Children();
  std::stable_sort(children.begin(), children.end(),
                   [this](const SceneObject* a, const SceneObject* b) { return IndexOf(a) < IndexOf(b); });
  for (SceneObject* child : children) Put(child, firstIndex++);
}

void WrapContent::Wrap() {
  if (!m_View || !m_View->Panel()) return;
  float middle = LineInMiddle();
  int lines = LineCount(Host()->ChildCount());
  bool hasMoved = false;
  for (SceneObject* child : std::vector(Host()->Children())) {
    float way = LineAt(child->LocalPosition()) - middle;
    if (std::abs(way) <= lines / 2.f) continue;
    int rounds = static_cast<int>(std::lround(way / lines));
    int index = IndexOf(child) - rounds * lines * ItemsInLine;
    if (rounds == 0 || !IsInRange(index)) continue;
    Put(child, index);
    hasMoved = true;
  }
  if (hasMoved) m_View->UpdateBounds();
}

// --- Lists ---

void WrapContent::EnsureChildren(int count) {
  if (!ItemTemplate) return;
  Vector2 view = m_View->Panel()->ViewSize();
  int lines = static_cast<int>(std::ceil((IsSideways() ? view.x : view.y) / LineSize())) + 1;
  int needed = std::min(lines * ItemsInLine, count);
  while (Host()->ChildCount() < needed) AddChild(Host(), ItemTemplate.Get());
}

void WrapContent::ShowItems(int count, Place place) {
  m_View = Host()->FindInParents<ScrollView>();
  if (!m_View || !m_View->Panel()) throw InvalidOperation(Name() + " is in no scroll view with a panel");
  // Where an empty list stood in the view means nothing.
  if (m_IsList && HighestIndex < 0) place = Place::Beginning;
  m_IsList = true;
  LowestIndex = 0;
  HighestIndex = count - 1;

  // The view moves first, so that each child is filled once.
  m_IsFilling = true;
  m_View->UpdateBounds();
  if (place == Place::Beginning) m_View->ReturnToStart();
  m_View->Settle();
  m_IsFilling = false;

  EnsureChildren(count);
  int lines = LineCount(Host()->ChildCount());
  int first = static_cast<int>(std::ceil(LineInMiddle() - lines / 2.f));
  // The children are centred on the view's middle, then kept within the list. With 5 lines of
  // children and the middle at 1.5, the first would be -1 and becomes 0.
  LineUp(std::clamp(first, 0, std::max(LineCount(count) - lines, 0)) * ItemsInLine);
}

void WrapContent::MoveToLine(int line) {
  Rect content = m_View->ContentBox(), view = m_View->ViewArea();
  float hidden = IsSideways() ? content.Width - view.Width : content.Height - view.Height;
  const bool hasGap = std::ranges::count(m_GapLines, line) > 0;
  float way = WayTo(line) - (hasGap ? m_GapSize : 0);
  m_View->SetProgress(Vector2(hidden > 0 ? std::min(way / hidden, 1.f) : 0));
}

}  // namespace engine::ui
