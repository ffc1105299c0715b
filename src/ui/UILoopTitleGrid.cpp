/*
 * Lays out a scrolling list whose cells are used again for other entries, with titles above groups
 * and arrows that move it by a line. ShowGroups fills m_Entries, which tells for each cell the
 * entry it shows, or -1 for a cell left empty so that the next group begins a new line. Show,
 * MoveToIndex and the titles depend on that table, so it is built before the cells are shown.
 */
#include "ui/UILoopTitleGrid.h"

#include <numeric>

#include "engine/core/Class.h"
#include "engine/scene/Template.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Listener.h"
#include "engine/ui/Panel.h"
#include "engine/ui/ScrollView.h"

namespace game {

using engine::ui::ScrollView;

constexpr float TitleHeight = 64;

// Called before FillItem, so that the listeners of the entry shown before don't answer for the new
// one.
void UILoopTitleGrid::ForgetTouches(engine::SceneObject* cell) {
  if (auto* listener = cell->Find<engine::ui::Listener>()) listener->Clear();
}

void UILoopTitleGrid::MoveToIndex(int index) {
  const auto cell = static_cast<int>(std::ranges::find(m_Entries, index) - m_Entries.begin());
  MoveToLine((cell + ItemsInLine - 1) / ItemsInLine);
}

// --- Groups ---

void UILoopTitleGrid::ShowGroups(const std::vector<Group>& groups, int count) {
  // Without groups this is all: cell n shows entry n. The counts of the groups together must not
  // exceed count, as first walks through this table.
  m_Entries.resize(static_cast<size_t>(count));
  std::iota(m_Entries.begin(), m_Entries.end(), 0);
  std::vector<int> lines;
  auto first = m_Entries.begin();
  for (const Group& group : groups) {
    if (group.Count == 0) continue;
    const auto before = first - m_Entries.begin();
    const auto gap = (ItemsInLine - before % ItemsInLine) % ItemsInLine;
    // insert may move the table, so first has to continue from the iterator it returns.
    first = m_Entries.insert(first, static_cast<size_t>(gap), -1) + gap;
    lines.push_back(static_cast<int>(before + gap) / ItemsInLine);
    ShowTitle(lines.size() - 1, group.Term, lines.back());
    first += group.Count;
  }
  // Titles left from a longer list are hidden and kept for later use.
  for (size_t place = lines.size(); place < m_Titles.size(); ++place) m_Titles[place]->SetActive(false);
  SetGaps(std::move(lines), TitleHeight);
}

// Beside the cells, which are the only children of this object.
void UILoopTitleGrid::ShowTitle(size_t place, const std::string& term, int line) {
  if (place == m_Titles.size())
    m_Titles.emplace_back(engine::Instantiate(TitleTemplate.Get(), Host()->Parent()));
  engine::SceneObject* title = m_Titles[place];
  const float above = static_cast<float>(line) * CellHeight + static_cast<float>(place) * TitleHeight;
  const engine::Vector3 corner(-CellWidth / 2, (CellHeight - TitleHeight) / 2 - above, 0);
  title->SetActive(true);
  // The title is a sibling of this object, so the offset is scaled into the parent's units.
  title->SetLocalPosition(Host()->LocalPosition() + corner * Host()->LocalScale());
  title->GetInTree<engine::Localizer>()->SetTerm(term);
}

// --- Arrows ---

void UILoopTitleGrid::OnStart() {
  WrapContent::OnStart();
  if (!UpArrow || !DownArrow) return;
  UpArrow->OnClick += {this, [this] { Step(-1); }};
  DownArrow->OnClick += {this, [this] { Step(1); }};
  Host()->FindInParents<ScrollView>()->Panel()->OnClipMoved +=
      {this, [this](engine::ui::Panel*) { ShowArrows(); }};
}

void UILoopTitleGrid::OnDisable() {
  WrapContent::OnDisable();
  // The arrows are no children of this object, so they have to be hidden apart from it.
  for (const auto& arrow : {UpArrow, DownArrow})
    if (arrow) arrow->Host()->SetActive(false);
}

void UILoopTitleGrid::ShowArrows() {
  if (!UpArrow || !DownArrow) return;
  constexpr float nearly = 0.01f;
  auto& view = *Host()->FindInParents<ScrollView>();
  const bool isLarger = view.ContentBox().Height > view.ViewArea().Height + 1;
  UpArrow->Host()->SetActive(isLarger && view.Progress().y > nearly);
  DownArrow->Host()->SetActive(isLarger && view.Progress().y < 1 - nearly);
}

void UILoopTitleGrid::Step(int lines) const {
  auto& view = *Host()->FindInParents<ScrollView>();
  // With 1000 of content, a view of 400 and progress 0.9, 600 is hidden and 540 of it passed; a
  // step down of 100 is then cut to 60.
  const float hidden = view.ContentBox().Height - view.ViewArea().Height, seen = view.Progress().y * hidden;
  const float way = static_cast<float>(lines) * CellHeight * Host()->LocalScale().y;
  view.SpringTo(view.Host()->LocalPosition() +
                engine::Vector3(0, std::clamp(way, -seen, std::max(hidden - seen, 0.f)), 0));
}

REGISTER(UILoopTitleGrid)

}  // namespace game
