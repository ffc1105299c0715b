#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine::ui {

class Label;

// One text out of several. A click opens the list below the widget, or above it where there is no room.
class PopupList : public Component {
 public:
  std::vector<std::string> Items;
  Ref<ui::Label> Label;  // shows the chosen text
  float ItemHeight = 60;
  float Margin = 14;  // around the items
  // Images of the sprite's atlas: behind the list, and behind the item under the pointer, at first the chosen
  // one.
  std::string BackgroundSprite, HighlightSprite;
  Event<const std::string&> OnChange;
  FIELDS(Component, Items, MAYBE(Label), ItemHeight, Margin, BackgroundSprite, HighlightSprite, m_Value)

  const std::string& Value() const { return m_Value; }
  void SetValue(std::string value);
  // The place of the value among the items; -1 when it is none of them.
  int Chosen() const;

  bool IsOpen() const { return m_List; }
  void Open();
  void Close();

  void OnCreate() override;
  void OnDisable() override { Close(); }
  void Click();
  void OnSelect(bool isSelected);
  void OnEscape();
  template <class Visitor>
  void VisitMethods(Visitor& visitor) {
    Component::VisitMethods(visitor);
    visitor.template Add<&PopupList::Click>("OnClick");
    visitor.template Add<&PopupList::OnSelect>("OnSelect");
    visitor.template Add<&PopupList::OnEscape>("OnEscape");
  }

 private:
  void AddItem(int index, float width);
  void OnItem(SceneObject* item);
  void OnItemPointedAt(SceneObject* item, bool isPointedAt);
  void Mark(const SceneObject* item);
  bool IsOnScreen(Vector3 place) const;

  std::string m_Value;
  Ref<SceneObject> m_List;
};

}  // namespace engine::ui
