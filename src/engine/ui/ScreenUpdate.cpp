#include "engine/ui/ScreenUpdate.h"

#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/scene/World.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Panel.h"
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
  Unfollow(element);
  m_Following.push_back(element);
}

void ScreenUpdate::LayOut() {
  for (const auto& layout : std::exchange(m_Layouts, {}))
    if (layout && layout->m_IsMarked) Guarded([&] { layout->Reposition(); });
  // By index: a listener of a moved panel may switch other elements on or off.
  for (size_t i = 0; i < m_Following.size(); ++i) m_Following[i]->FollowEdges();
}

void ScreenUpdate::Rebuild() {
  for (size_t i = 0; i < m_Panels.size(); ++i) m_Panels[i]->Refresh();
  RebuildChanged();
  if (Label::UploadGlyphs()) return;
  for (Label* label : World::FindAll<Label>()) label->MarkChanged();
  RebuildChanged();
  Label::UploadGlyphs();
}

void ScreenUpdate::RebuildChanged() {
  for (const auto& widget : std::exchange(m_Changed, {}))
    if (widget) Guarded([&] { widget->Rebuild(); });
}

}  // namespace engine::ui
