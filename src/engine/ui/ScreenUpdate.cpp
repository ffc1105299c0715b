/*
 * Collects what elements ask for during a frame and does it in two passes. LayOut repositions the
 * marked layouts and lets elements follow their tied edges; Rebuild refreshes the panels, lets the
 * drawn widgets take over what is new, and then builds the changed meshes. Changed widgets and
 * layouts are held by references that are tested before use, while panels, drawn widgets and
 * followers are plain pointers and have to be taken out before they are destroyed.
 */
#include "engine/ui/ScreenUpdate.h"

#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Root.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

static Static<ScreenUpdate> screenUpdate;

ScreenUpdate& ScreenUpdate::Get() {
  return *screenUpdate;
}

void ScreenUpdate::RebuildLater(Widget* widget) {
  m_Changed.emplace_back(widget);
}

void ScreenUpdate::RepositionLater(Layout* layout) {
  m_Layouts.emplace_back(layout);
}

void ScreenUpdate::Follow(Element* element) {
  // Keeps an element in the list once, at its end.
  Unfollow(element);
  m_Following.push_back(element);
}

void ScreenUpdate::Remove(Panel* panel) {
  std::erase(m_Panels, panel);
  // Its region goes with it.
  const ClipRegion* region = &panel->m_Region;
  // Regions inside the leaving one are tied to the next region outward, so that no pointer to it
  // is left.
  for (Panel* other : m_Panels)
    if (other->m_Region.Outer == region) other->m_Region.Outer = region->Outer;
  // UpdateOrder must not add or remove drawn widgets while this loop runs.
  for (Widget* widget : m_Drawn)
    if (widget->m_DrawnBy == panel || widget->m_Item.Clip == region) widget->UpdateOrder();
}

void ScreenUpdate::AddDrawn(Widget* widget) {
  if (widget->m_PlaceInList >= 0) return;
  widget->m_PlaceInList = static_cast<int>(m_Drawn.size());
  m_Drawn.push_back(widget);
}

void ScreenUpdate::RemoveDrawn(Widget* widget) {
  if (widget->m_PlaceInList < 0) return;
  // The last widget fills the gap, so removal takes no search but changes the list's order. The
  // removed widget's own place is cleared last, as it may itself be the last one.
  m_Drawn.back()->m_PlaceInList = widget->m_PlaceInList;
  m_Drawn[widget->m_PlaceInList] = m_Drawn.back();
  m_Drawn.pop_back();
  widget->m_PlaceInList = -1;
}

void ScreenUpdate::LayOut() {
  // The list is emptied first: what is asked for meanwhile waits for the next call.
  for (const auto& layout : std::exchange(m_Layouts, {}))
    if (layout && layout->m_IsMarked) Guarded([&] { layout->Reposition(); });
  // By index: a listener of a moved panel may switch other elements on or off.
  for (size_t i = 0; i < m_Following.size(); ++i) m_Following[i]->FollowEdges();
}

void ScreenUpdate::Rebuild() {
  // Panels come first, because widgets settle by what Refresh finds out.
  for (Panel* panel : m_Panels) panel->Refresh();
  // Read before the widgets settle, so a structure change made meanwhile is noticed in the next
  // frame.
  int version = Element::StructureVersion();
  for (Widget* widget : m_Drawn) widget->Settle(version != m_StructureVersion);
  m_StructureVersion = version;
  // Letters are drawn for the pixels of the screen.
  Vector2 screenSize = Root::ScreenSize();
  if (std::exchange(m_ScreenSize, screenSize) != screenSize) ChangeLabels();
  RebuildChanged();
  // Building them anew may fill the next larger texture too.
  for (int attempts = 3; !Label::UploadGlyphs() && attempts > 0; --attempts) {
    for (Label* label : World::FindAll<Label>()) label->MarkChanged();
    RebuildChanged();
  }
}

void ScreenUpdate::ChangeLabels() {
  for (Label* label : World::FindAll<Label>()) label->MarkChanged();
}

void ScreenUpdate::RebuildChanged() {
  for (const auto& widget : std::exchange(m_Changed, {}))
    if (widget) Guarded([&] { widget->Rebuild(); });
}

}  // namespace engine::ui
