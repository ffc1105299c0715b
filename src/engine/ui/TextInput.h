#pragma once

#include "engine/core/Event.h"
#include "engine/draw/Input.h"
#include "engine/scene/Component.h"

namespace engine::ui {

class Label;
class Widget;

// A line of text that the player types, with the usual keys for selecting, copying and pasting. It has the
// focus while its object is the selected one.
class TextInput : public Component {
 public:
  Ref<ui::Label> Label;
  Ref<Widget> Cursor;  // made when missing
  std::string Placeholder;
  Color PlaceholderColor{1, 1, 1, 0.5f};
  int CharacterLimit = 0;  // 0 is none
  // The first tap selects all, so that typing replaces it: for a name, but not for a letter.
  bool StartsAnew = false;
  FIELDS(Component, MAYBE(Label), MAYBE(Cursor), Placeholder, PlaceholderColor, CharacterLimit, StartsAnew,
         m_Value)

  Event<> OnSubmit;
  Event<> OnFocusGained;
  Event<> OnFocusLost;
  Event<> OnChange;

  // As typed, with white space at the ends.
  const std::string& Value() const { return m_Value; }
  enum class Notice { Send, Keep };
  void SetValue(std::string value, Notice notice = Notice::Send);
  void SetPlaceholder(std::string text);

  void SetFocus(bool focus);
  void SelectAll();
  // The one that has the focus; shortcut keys stay quiet while there is one.
  static TextInput* Focused();

  void OnCreate() override;
  void OnUpdate() override;
  void OnDisable() override;

  void OnSelect(bool isSelected);
  void OnPress(bool isPressed);
  void OnDrag(Vector2 movement);
  void OnEscape();
  METHODS(Component, OnSelect, OnPress, OnDrag, OnEscape)

 private:
  // In characters, like all places here.
  struct Span {
    int From, To;
    bool IsEmpty() const { return From >= To; }
  };
  Span Selection() const { return {std::min(m_Place, m_Anchor), std::max(m_Place, m_Anchor)}; }
  void Replace(Span span, const std::string& text);
  void Type(const std::string& text);
  // What is selected, or else what stands beside the cursor.
  void Erase(Span beside);

  void Handle(const KeyPress& press);
  void HandleShortcut(Key letter);
  enum class Selecting { No, Yes };
  void MoveCursor(int place, Selecting selecting);
  int PlaceOfTouch() const;

  void Show();
  void ShowCursor();
  Widget* AddMark(const std::string& name, Color color);
  size_t ByteAt(int character) const;

  std::string m_Value;
  bool m_HasFocus = false;
  bool m_IsTouched = false;  // since it has the focus
  int m_Place = 0;           // of the cursor
  int m_Anchor = 0;          // where the selection began; without one, the same
  int m_FirstShown = 0;      // what stands before it has moved out of the box
  float m_Blink = 0;
  Color m_TextColor;
  Ref<Widget> m_SelectionMark;
};

}  // namespace engine::ui
