#pragma once

#include <vector>

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine::ui {

class Panel;
class ScrollView;

// An endless strip from a few children: one that leaves the view comes in again at the other end. Its index
// tells which item it shows, and grows along the strip. As in a Grid, the object's position is the middle of
// the first cell.
class WrapContent : public Component {
 public:
  float CellWidth = 200;
  float CellHeight = 200;
  int ItemsInLine = 1;
  // Without a range (both 0) the strip goes on for ever.
  int LowestIndex = 0;
  int HighestIndex = 0;
  // What ShowItems makes the children from.
  Ref<SceneObject> ItemTemplate;
  // A child stands for another item now.
  Event<SceneObject*, int> OnItem;
  FIELDS(Component, CellWidth, CellHeight, ItemsInLine, LowestIndex, HighestIndex, MAYBE(ItemTemplate))

  // A list of so many items from index 0 on, in as many children as fill the view. When the items have
  // changed, the view can stay where it is, as far as there are items.
  enum class Place { Beginning, AsBefore };
  void ShowItems(int count, Place place = Place::AsBefore);
  // Brings a line to the beginning of the view, as far as there are lines behind it.
  void MoveToLine(int line);
  // Room for something else before each of these lines, which ascend; before ShowItems.
  void SetGaps(std::vector<int> lines, float size);

  // Whether ShowItems has told how long it is; and the room for all its items, in this object's space.
  bool IsList() const { return m_IsList; }
  Rect ListArea() const;

  // Lines up the children, from the first item on, in the order in which they stand now.
  void SortByPosition();
  void Wrap();

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnClipMoved(Panel*);
  void EnsureChildren(int count);
  void LineUp(int firstIndex);
  bool IsInRange(int index) const;
  int IndexOf(const SceneObject* child) const;
  void Put(SceneObject* child, int index);

  bool IsSideways() const;
  float LineSize() const { return IsSideways() ? CellWidth : CellHeight; }
  // How far the middle of a line lies behind that of a first one without a gap.
  float WayTo(int line) const;
  int LineCount(int items) const { return (items + ItemsInLine - 1) / ItemsInLine; }
  // How far along the strip a place lies, in lines.
  float LineAt(Vector3 position) const;
  float LineInMiddle() const;

  Ref<ScrollView> m_View;
  std::vector<int> m_GapLines;
  float m_GapSize = 0;
  bool m_IsList = false;  // its range counts, even one of a single item
  bool m_IsFilling = false;
};

}  // namespace engine::ui
