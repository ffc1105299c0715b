/*
 * Arranges the active children of an object. Show fills cells through CellAt and ends with
 * FinishList, which switches off those left over and calls Reposition. Reposition filters and
 * sorts the children and hands them to Place, where a grid uses fixed steps and a table measures
 * the contents.
 */
#include "engine/ui/Layout.h"

#include "engine/scene/Template.h"
#include "engine/ui/ScreenUpdate.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

REGISTER(Grid)
REGISTER(Table)

void Layout::Reposition() {
  // Cleared first, so that a listener or Place can ask for another round.
  m_IsMarked = false;
  std::vector<SceneObject*> children = Host()->Children();
  std::erase_if(children, [](const SceneObject* child) { return !child->IsActiveSelf(); });
  if (Comparison)
    std::stable_sort(children.begin(), children.end(),
                     [this](SceneObject* a, SceneObject* b) { return Comparison(a, b); });
  Place(children);
  // The view's bounds depend on the new positions, so this has to come after Place.
  if (auto* view = Host()->FindInParents<ScrollView>()) view->UpdateBounds();
  OnRepositioned();
}

void Layout::RepositionLater() {
  if (m_IsMarked) return;
  m_IsMarked = true;
  ScreenUpdate::Get().RepositionLater(this);
}

SceneObject* Layout::CellAt(size_t index, const SceneObject* original) {
  // Cells are copies of one template; with another one they are of no use and are destroyed.
  if (m_CellTemplate != original) {
    for (const auto& cell : std::exchange(m_Cells, {})) DestroyNow(cell);
    m_CellTemplate = original;
  }
  // Grows by one at most, so indices have to come in order from 0.
  if (index == m_Cells.size()) m_Cells.emplace_back();
  Ref<SceneObject>& cell = m_Cells[index];
  if (!cell) cell = Instantiate(original, Host());
  cell->SetActive(true);
  return cell;
}

void Layout::FinishList(size_t count) {
  // Cells beyond the list are kept for a longer one: after 8 entries, a list of 5 switches off 3.
  // This precedes Reposition, which would otherwise leave room for them.
  for (size_t i = count; i < m_Cells.size(); ++i)
    if (m_Cells[i]) m_Cells[i]->SetActive(false);
  Reposition();
  auto* view = Host()->Parent() ? Host()->Parent()->Find<ScrollView>() : nullptr;
  if (view && view->Movement == ScrollMovement::Vertical) view->Settle();
}

SceneObject* Layout::AddChild(const SceneObject* original) {
  SceneObject* child = engine::AddChild(Host(), original);
  // A copy of a template that is switched off would be skipped by Reposition.
  child->SetActive(true);
  Reposition();
  return child;
}

void Grid::Place(const std::vector<SceneObject*>& children) {
  const int count = static_cast<int>(children.size());
  const int most = ItemsInLine > 0 ? ItemsInLine : std::max(count, 1);
  for (int i = 0; i < count; ++i) {
    const int line = i / most, inThisLine = std::min(most, count - line * most);
    const float across = static_cast<float>(line);
    // With 8 centred cells and 3 in a line, the last line holds 2, which stand at -0.5 and 0.5
    // steps; a full line stands at -1, 0 and 1.
    const float along = static_cast<float>(i % most) - (IsCentered ? (inThisLine - 1) / 2.f : 0);
    const float column = IsVertical ? across : along, row = IsVertical ? along : across;
    children[i]->SetLocalPosition({CellWidth * column, -CellHeight * row, children[i]->LocalPosition().z});
  }
}

namespace {

// The box around all active widgets of a child, in the child's parent.
Rect ContentOf(const SceneObject* child) {
  std::optional<Bounds> box;
  for (const Widget* widget : child->GetAllInTree<Widget>()) {
    Bounds bounds = widget->BoundsIn(child->Parent());
    box ? box->Encapsulate(bounds) : void(box = bounds);
  }
  // A child without such widgets counts as a point at its position and still takes up a cell.
  if (!box) return {child->LocalPosition().x, child->LocalPosition().y, 0, 0};
  return {box->Min().x, box->Min().y, box->Size().x, box->Size().y};
}

}  // namespace

void Table::Place(const std::vector<SceneObject*>& children) {
  size_t columns = Columns > 0 ? Columns : std::max<size_t>(children.size(), 1);
  // The number of lines is rounded up: 7 children in 3 columns need 3.
  std::vector<float> widths(columns), heights((children.size() + columns - 1) / columns);
  std::vector<Rect> contents;
  for (size_t i = 0; i < children.size(); ++i) {
    const Rect& content = contents.emplace_back(ContentOf(children[i]));
    widths[i % columns] = std::max(widths[i % columns], content.Width + 2 * Padding.x);
    heights[i / columns] = std::max(heights[i / columns], content.Height + 2 * Padding.y);
  }
  Vector2 corner{0, 0};
  for (size_t i = 0; i < children.size(); ++i) {
    // Moves the content's upper left corner, not the child's position, to the cell's corner plus
    // padding, so pivots may differ.
    Vector2 way = corner + Vector2(Padding.x, -Padding.y) - Vector2(contents[i].X, contents[i].Top());
    children[i]->SetLocalPosition(children[i]->LocalPosition() + Vector3(way, 0));
    corner.x += widths[i % columns];
    if ((i + 1) % columns == 0) corner = {0, corner.y - heights[i / columns]};
  }
}

}  // namespace engine::ui
