#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Input.h"
#include "engine/scene/Component.h"

namespace engine::ui {

class Label;
class Widget;

// A line of text that the player types. It has the focus while its object is the selected one.
class TextInput : public Component {
 public:
  Ref<ui::Label> Label;
  Ref<Widget> Cursor;  // made when missing
  std::string Placeholder;
  Color PlaceholderColor{1, 1, 1, 0.5f};
  int CharacterLimit = 0;  // 0 is none
  FIELDS(Component, Label, Cursor, Placeholder, PlaceholderColor, CharacterLimit, m_Value)

  Event<> OnSubmit;
  Event<> OnFocusGained;
  Event<> OnFocusLost;
  Event<> OnChange;

  // As typed, with white space at the ends.
  const std::string& Value() const { return m_Value; }
  enum class Notice { Send, Keep };
  void SetValue(std::string value, Notice notice = Notice::Send);

  bool HasFocus() const { return m_HasFocus; }
  void SetFocus(bool focus);
  // The one that has the focus; shortcut keys stay quiet while there is one.
  static TextInput* Focused();

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override;

  void OnSelect(bool isSelected);
  void OnPress(bool isPressed);
  METHODS(Component, OnSelect, OnPress)

 private:
  void Type(const std::string& text);
  void Handle(const KeyPress& press);
  void Erase(int from, int to);
  void Show();
  void ShowCursor();
  void EnsureCursor();
  size_t ByteAt(int character) const;

  std::string m_Value;
  bool m_HasFocus = false;
  int m_Place = 0;       // of the cursor, in characters
  int m_FirstShown = 0;  // what stands before it has moved out of the box
  float m_Blink = 0;
  Color m_TextColor;
};

}  // namespace engine::ui
