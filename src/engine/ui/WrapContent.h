#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine::ui {

class Panel;
class ScrollView;

// An endless strip from a few children: one that leaves the view comes in again at the other end. Its index
// tells which item it shows, and grows along the strip.
class WrapContent : public Component {
 public:
  int ItemSize = 100;
  // Without a range (both 0) the strip goes on for ever.
  int LowestIndex = 0;
  int HighestIndex = 0;
  // What ShowItems makes the children from.
  Ref<SceneObject> ItemTemplate;
  // A child stands for another item now.
  Event<SceneObject*, int> OnItem;
  FIELDS(Component, ItemSize, LowestIndex, HighestIndex, MAYBE(ItemTemplate))

  // A list of so many items from index 0 on, in as many children as fill the view. Call it again when the
  // items have changed: the view stays where it is, as far as there are items.
  void ShowItems(int count);

  // Lines up the children, from the first item on, in the order in which they stand now.
  void SortByPosition();
  void Wrap();

  void OnStart() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  void OnClipMoved(Panel*) { Wrap(); }
  void LineUp(int firstIndex);
  bool IsInRange(int index) const;
  int IndexOf(const SceneObject* child) const;
  void Place(SceneObject* child, int index);
  float Along(Vector3 position) const;

  Ref<ScrollView> m_View;
  bool m_IsList = false;  // its range counts, even one of a single item
};

}  // namespace engine::ui
