#pragma once

#include "engine/core/Console.h"
#include "engine/core/Event.h"
#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace engine::ui {

// A cell of a list while it is filled: it goes for whatever component of its object is asked for.
struct Cell {
  SceneObject* Object;
  operator SceneObject&() const { return *Object; }
  template <class T>
  requires std::is_base_of_v<Component, T>
  operator T&() const { return *Object->Get<T>(); }
};

// Places the children of its object. It skips inactive ones and closes the gaps.
class Layout : public Component {
 public:
  // The order of the children; without it, the one they hang in. Answers whether a comes before b.
  Callback<bool(SceneObject* a, SceneObject* b)> Comparison;
  // After each time; a listener may take itself away.
  Event<> OnRepositioned;

  // Shows a list, with a copy of the template for each entry, and places them. The next call uses them again:
  //   Goods->Show(items, ItemTemplate, [](ShopItem& cell, const auto& item) { cell.SetData(item); });
  // The template may be a child of this object that is switched off. Right below a ScrollView that goes up
  // and down, the list begins at the top of the view, wherever its template has it.
  template <class List, class Fill>
  void Show(const List& list, const SceneObject* original, Fill fill) {
    size_t count = 0;
    for (const auto& entry : list) {
      SceneObject* cell = CellAt(count++, original);
      Guarded([&] { fill(Cell{cell}, entry); }, cell);
    }
    FinishList(count);
  }

  // Places them now.
  void Reposition();
  // Places them once at the end of this frame, however often it is called.
  void RepositionLater();

  // A copy of a template as the last child, at its place.
  SceneObject* AddChild(const SceneObject* original);

  void OnCreate() override { RepositionLater(); }

 protected:
  virtual void Place(const std::vector<SceneObject*>& children) = 0;

 private:
  friend class ScreenUpdate;
  SceneObject* CellAt(size_t index, const SceneObject* original);
  void FinishList(size_t count);

  bool m_IsMarked = false;
  std::vector<Ref<SceneObject>> m_Cells;
  Ref<const SceneObject> m_CellTemplate;
};

// Cells of one size, line by line. The object's position is the middle of the first cell, or of a centred
// line.
class Grid : public Layout {
 public:
  float CellWidth = 200;
  float CellHeight = 200;
  int ItemsInLine = 0;      // 0 is no limit
  bool IsVertical = false;  // lines run down instead of to the right
  bool IsCentered = false;  // each line, however few cells it has
  FIELDS(Layout, CellWidth, CellHeight, ItemsInLine, IsVertical, IsCentered)

 private:
  void Place(const std::vector<SceneObject*>& children) override;
};

// Cells as large as what is in them, in columns, aligned top left.
class Table : public Layout {
 public:
  int Columns = 0;  // 0 puts all in one line
  Vector2 Padding{0};
  FIELDS(Layout, Columns, Padding)

 private:
  void Place(const std::vector<SceneObject*>& children) override;
};

}  // namespace engine::ui
