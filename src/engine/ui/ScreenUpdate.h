#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/core/Object.h"

namespace engine::ui {

class Element;
class Layout;
class Panel;
class Widget;

// What the widgets have still to do before the next drawing. Only the files of this folder use it.
class ScreenUpdate {
 public:
  static ScreenUpdate& Get();

  void RebuildLater(Widget* widget);
  void RepositionLater(Layout* layout);
  void Follow(Element* element);
  void Unfollow(Element* element) { std::erase(m_Following, element); }
  void Add(Panel* panel) { m_Panels.push_back(panel); }
  void Remove(Panel* panel);
  // The widgets that have something to draw.
  void AddDrawn(Widget* widget);
  void RemoveDrawn(Widget* widget);

  // Once in each frame: edges and layouts, then what changed widgets look like.
  void LayOut();
  void Rebuild();

 private:
  void RebuildChanged();
  static void ChangeLabels();

  std::vector<Ref<Widget>> m_Changed;
  std::vector<Ref<Layout>> m_Layouts;
  std::vector<Element*> m_Following;  // those with tied edges
  std::vector<Panel*> m_Panels;
  std::vector<Widget*> m_Drawn;
  int m_StructureVersion = 0;
  Vector2 m_ScreenSize{0};
};

}  // namespace engine::ui
