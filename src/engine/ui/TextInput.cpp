/*
 * Edits one line of text and shows the part of it around the cursor. Typed text, pasted text and
 * erasing end in Replace, which changes the value, moves the cursor and sends OnChange; keys and
 * touches that only move the cursor go through MoveCursor. Both call Show, which fits the text
 * into the box and then places the marks. Places count characters and become bytes only through
 * ByteAt. One input at a time has the focus, kept in a shared reference that SetFocus hands over.
 */
#include "engine/ui/TextInput.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "engine/device/Device.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Root.h"
#include "engine/ui/TouchRouter.h"

namespace engine::ui {

REGISTER(TextInput)

namespace {

Static<Ref<TextInput>> focused;

// Lines keep a space between them.
std::string InOneLine(const std::string& text) {
  std::string line;
  bool isBetween = false;
  for (char letter : text) {
    bool isBreak = letter == '\n' || letter == '\r' || letter == '\t';
    if (!isBreak && isBetween) line += ' ';
    if (!isBreak) line += letter;
    // Only a break after some text counts, so a run of breaks becomes one space and those at
    // either end vanish: "\na\r\n\tb\n" gives "a b".
    isBetween = isBreak && !line.empty();
  }
  return line;
}

}  // namespace

TextInput* TextInput::Focused() {
  return *focused;
}

void TextInput::OnCreate() {
  if (!Label) Label = Host()->FindInTree<ui::Label>(Include::Inactive);
  if (!Label) return;
  m_TextColor = Label->Color();
  Label->SetMarkup(false);
  Label->SetOverflow(TextOverflow::FreeSize);
  Show();
}

// --- The text ---

void TextInput::SetValue(std::string value, Notice notice) {
  if (CharacterLimit > 0) value = CutCodePoints(value, CharacterLimit);
  // Compared after the cut: with a limit of 3 and "abc" as the value, "abcd" changes nothing and
  // sends nothing.
  if (value == m_Value) return;
  m_Value = std::move(value);
  m_Place = m_Anchor = CountCodePoints(m_Value);
  Show();
  if (notice == Notice::Send) OnChange();
}

void TextInput::SetPlaceholder(std::string text) {
  Placeholder = std::move(text);
  Show();
}

size_t TextInput::ByteAt(int character) const {
  // If the first character takes two bytes, place 1 is byte 2.
  return CutCodePoints(m_Value, character).size();
}

void TextInput::Replace(Span span, const std::string& text) {
  size_t start = ByteAt(span.From);
  m_Value.replace(start, ByteAt(span.To) - start, text);
  m_Place = m_Anchor = span.From + CountCodePoints(text);
  Show();
  OnChange();
}

void TextInput::Type(const std::string& text) {
  Span selected = Selection();
  int room = std::numeric_limits<int>::max();
  // What is selected makes room, as it will be replaced: a limit of 5, 4 characters and 2 of them
  // selected leave room for 3.
  if (CharacterLimit > 0) room = CharacterLimit - CountCodePoints(m_Value) + selected.To - selected.From;
  std::string typed;
  for (char32_t character : CodePoints(text)) {
    if (character < ' ' || room-- <= 0) continue;
    AppendCodePoint(typed, character);
  }
  // OnUpdate comes here in each frame with the focus, mostly with nothing typed; replacing then
  // would wipe out the selection.
  if (!typed.empty()) Replace(selected, typed);
}

void TextInput::Erase(Span beside) {
  Span span = Selection();
  // Backspace at the start asks for -1 to 0, which becomes an empty span and erases nothing.
  if (span.IsEmpty()) span = {std::max(beside.From, 0), std::min(beside.To, CountCodePoints(m_Value))};
  if (!span.IsEmpty()) Replace(span, "");
}

// --- Keys ---

void TextInput::Handle(const KeyPress& press) {
  // Goes on to the switch, so the arrows and the erasing keys work with control held too.
  if (press.WithControl) HandleShortcut(press.Key);
  auto selecting = press.WithShift ? Selecting::Yes : Selecting::No;
  Span selected = Selection();
  bool leavesSelection = !selected.IsEmpty() && !press.WithShift;
  switch (press.Key) {
    case Key::Backspace:
      return Erase({m_Place - 1, m_Place});
    case Key::Delete:
      return Erase({m_Place, m_Place + 1});
    case Key::Left:
      return MoveCursor(leavesSelection ? selected.From : m_Place - 1, selecting);
    case Key::Right:
      return MoveCursor(leavesSelection ? selected.To : m_Place + 1, selecting);
    case Key::Home:
      return MoveCursor(0, selecting);
    case Key::End:
      return MoveCursor(CountCodePoints(m_Value), selecting);
    case Key::Return:
      // Once the focus is gone, nothing keeps shortcut keys quiet, so the key is taken away first.
      // OnSubmit comes after OnFocusLost.
      Input::Swallow(Key::Return);
      SetFocus(false);
      return OnSubmit();
    default:
      return;
  }
}

void TextInput::HandleShortcut(Key letter) {
  Span selected = Selection();
  auto copy = [&] {
    size_t start = ByteAt(selected.From);
    if (!selected.IsEmpty()) Device::CopyToClipboard(m_Value.substr(start, ByteAt(selected.To) - start));
  };
  switch (static_cast<int>(letter)) {
    case 'A':
      return SelectAll();
    case 'C':
      return copy();
    case 'X':
      copy();
      // With nothing selected, the empty span leaves the text alone.
      return Erase({});
    case 'V':
      return Type(InOneLine(Device::Clipboard()));
    default:
      return;
  }
}

void TextInput::MoveCursor(int place, Selecting selecting) {
  m_Place = std::clamp(place, 0, CountCodePoints(m_Value));
  if (selecting == Selecting::No) m_Anchor = m_Place;
  Show();
}

void TextInput::SelectAll() {
  m_Anchor = 0;
  MoveCursor(CountCodePoints(m_Value), Selecting::Yes);
}

// --- Focus ---

void TextInput::SetFocus(bool focus) {
  if (focus == m_HasFocus || (focus && !IsOn())) return;
  // Set before the object is selected below, so that a call coming back through OnSelect finds
  // nothing to do.
  m_HasFocus = focus;
  m_IsTouched = false;
  if (focus) {
    // The old one has to stop first, or its StopTyping would end the typing that starts here.
    if (*focused) (*focused)->SetFocus(false);
    *focused = this;
    TouchRouter::Get().Select(Host());
    Vector2 place = TouchRouter::Get().Current() ? TouchRouter::Get().Current()->Position : Vector2(0);
    Input::StartTyping({place.x, place.y, 1, 1});
  } else {
    if (*focused == this) *focused = nullptr;
    Input::StopTyping();
  }
  Show();
  focus ? OnFocusGained() : OnFocusLost();
}

void TextInput::OnSelect(bool isSelected) {
  SetFocus(isSelected);
}

void TextInput::OnEscape() {
  if (!m_HasFocus) return;
  Input::Swallow(Key::Escape);  // or the dialog around it would close too
  SetFocus(false);
}

int TextInput::PlaceOfTouch() const {
  if (m_Value.empty()) return 0;
  Vector2 at = TouchRouter::Get().PlaceIn(Label) * Vector2(Label->Width(), Label->Height());
  // The label holds only the shown part, so its places start at m_FirstShown. Taking off the
  // height makes the upper edge 0 and what lies below it negative.
  return m_FirstShown + Label->Layout().CursorAt({at.x, at.y - Label->Height()});
}

void TextInput::OnPress(bool isPressed) {
  if (!isPressed || !IsOn() || !Label) return;
  SetFocus(true);
  // SetFocus has to come first: it clears m_IsTouched when the focus is new, which makes this the
  // first tap.
  if (!std::exchange(m_IsTouched, true) && StartsAnew) return SelectAll();
  MoveCursor(PlaceOfTouch(), Selecting::No);
}

void TextInput::OnDrag(Vector2) {
  if (m_HasFocus && Label) MoveCursor(PlaceOfTouch(), Selecting::Yes);
}

void TextInput::OnDisable() {
  SetFocus(false);
}

void TextInput::OnUpdate() {
  if (!m_HasFocus) return;
  Type(Input::TypedText());
  // Works on a copy, as handling a key calls back into Input. Return or Escape can end the focus
  // midway, and the remaining keys are then dropped.
  for (const KeyPress& press : std::vector(Input::KeyPresses()))
    if (m_HasFocus) Handle(press);
  m_Blink += Clock::RealFrameTime();
  ShowCursor();
}

// --- Showing it ---

void TextInput::Show() {
  m_Blink = 0;
  if (!Label) return;
  bool showsPlaceholder = m_Value.empty() && !m_HasFocus;
  Label->SetColor(showsPlaceholder ? PlaceholderColor : m_TextColor);
  if (showsPlaceholder) {
    m_FirstShown = 0;
    Label->SetText(Placeholder);
    return ShowCursor();
  }
  // The part around the cursor that fits into the box.
  auto* box = Find<Widget>();
  // The gap at the left counts on both sides: a box 200 wide from -100, with its label at -90,
  // leaves 180. Without a box it is 0, and nothing is cut.
  float room = box ? box->Width() - 2 * std::abs(Label->Host()->LocalPosition().x - box->Area().X) : 0;
  std::string typed = m_HasFocus ? Input::Composition() : "";
  std::string text = m_Value;
  text.insert(ByteAt(m_Place), typed);
  m_FirstShown = std::min(m_FirstShown, m_Place);
  // ByteAt measures m_Value, not the text with the composition in it. That works because first is
  // never behind the cursor, and up to there both are the same.
  auto showFrom = [&](int first) { Label->SetText(text.substr(ByteAt(first))); };
  // What has moved out comes back when all behind it fits.
  auto fitsFrom = [&](int first) {
    showFrom(first);
    return Label->PrintedSize().x <= room;
  };
  while (m_FirstShown > 0 && fitsFrom(m_FirstShown - 1)) --m_FirstShown;
  // The last try above may have left one character too many in the label.
  showFrom(m_FirstShown);
  while (room > 0 && m_FirstShown < m_Place &&
         Label->Layout().CursorPosition(m_Place - m_FirstShown).x > room)
    showFrom(++m_FirstShown);
  while (room > 0 && Label->PrintedSize().x > room) {
    std::string shown = Label->Text();
    int length = CountCodePoints(shown);
    // Cuts only behind the cursor: with the first shown at 2 and the cursor at 5, three characters
    // stay.
    if (length <= m_Place - m_FirstShown) break;
    Label->SetText(CutCodePoints(shown, length - 1));
  }
  ShowCursor();
}

// A bar over the text.
Widget* TextInput::AddMark(const std::string& name, Color color) {
  SceneObject* object = SceneObject::Create(name, Label->Host());
  object->SetLayer(Label->Host()->Layer());
  auto* bar = object->Add<Image>();
  bar->SetTexture(Texture::White());
  bar->SetPivot({0, 0});
  bar->SetDepth(Label->Depth() + 1);
  bar->SetColor(color);
  return bar;
}

void TextInput::ShowCursor() {
  if (!Label) return;
  if (!m_HasFocus) {
    for (Widget* mark : {Cursor.Get(), m_SelectionMark.Get()})
      if (mark) mark->SetVisible(false);
    return;
  }
  if (!Cursor) Cursor = AddMark("Cursor", m_TextColor);
  // In the colour of the letters, which it leaves as they are.
  if (!m_SelectionMark) m_SelectionMark = AddMark("Selection", m_TextColor.WithAlpha(0.3f));
  auto placeOf = [this](int place) {
    // A selection that begins before the shown part is drawn from the label's start.
    return Label->TextOrigin() + Label->Layout().CursorPosition(std::max(place - m_FirstShown, 0));
  };
  float height = Label->Layout().LineHeight();
  // Show sets m_Blink to 0, so the cursor is seen right after each change.
  Cursor->SetVisible(std::fmod(m_Blink, 1.f) < 0.6f);
  Cursor->SetSize(std::max(Label->FontSize() / 14, 2.f), height);
  Cursor->Host()->SetLocalPosition({placeOf(m_Place), 0});

  Span selected = Selection();
  Vector2 from = placeOf(selected.From), to = placeOf(selected.To);
  m_SelectionMark->SetVisible(!selected.IsEmpty());
  m_SelectionMark->SetSize(std::abs(to.x - from.x), height);
  m_SelectionMark->Host()->SetLocalPosition({std::min(from.x, to.x), from.y, 0});
}

}  // namespace engine::ui
