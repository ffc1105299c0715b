#include "engine/ui/TextInput.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Static.h"
#include "engine/core/Text.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"
#include "engine/ui/Root.h"
#include "engine/ui/TouchRouter.h"

namespace engine::ui {

REGISTER(TextInput)

namespace {

Static<Ref<TextInput>> focused;

}  // namespace

TextInput* TextInput::Focused() {
  return *focused;
}

void TextInput::OnCreate() {
  if (!Label) Label = Host()->GetInTree<ui::Label>(Include::Inactive);
  if (!Label) return;
  m_TextColor = Label->Color();
  Label->SetMarkup(false);
  Label->SetOverflow(TextOverflow::FreeSize);
  Show();
}

// --- The text ---

void TextInput::SetValue(std::string value, Notice notice) {
  if (CharacterLimit > 0) value = CutCodePoints(value, CharacterLimit);
  if (value == m_Value) return;
  m_Value = std::move(value);
  m_Place = CountCodePoints(m_Value);
  Show();
  if (notice == Notice::Send) OnChange();
}

size_t TextInput::ByteAt(int character) const {
  return CutCodePoints(m_Value, character).size();
}

void TextInput::Type(const std::string& text) {
  std::string typed;
  int room = CharacterLimit > 0 ? CharacterLimit - CountCodePoints(m_Value) : std::numeric_limits<int>::max();
  for (char32_t character : CodePoints(text)) {
    if (character < ' ' || room-- <= 0) continue;
    AppendCodePoint(typed, character);
  }
  if (typed.empty()) return;
  m_Value.insert(ByteAt(m_Place), typed);
  m_Place += CountCodePoints(typed);
  Show();
  OnChange();
}

void TextInput::Erase(int from, int to) {
  from = std::max(from, 0);
  to = std::min(to, CountCodePoints(m_Value));
  if (from >= to) return;
  size_t start = ByteAt(from);
  m_Value.erase(start, ByteAt(to) - start);
  m_Place = from;
  Show();
  OnChange();
}

void TextInput::Handle(const KeyPress& press) {
  int end = CountCodePoints(m_Value);
  switch (press.Key) {
    case Key::Backspace:
      return Erase(m_Place - 1, m_Place);
    case Key::Delete:
      return Erase(m_Place, m_Place + 1);
    case Key::Left:
      m_Place = std::max(m_Place - 1, 0);
      break;
    case Key::Right:
      m_Place = std::min(m_Place + 1, end);
      break;
    case Key::Home:
      m_Place = 0;
      break;
    case Key::End:
      m_Place = end;
      break;
    case Key::Escape:
      return SetFocus(false);
    case Key::Return:
      SetFocus(false);
      return OnSubmit();
    default:
      return;
  }
  Show();
}

// --- Focus ---

void TextInput::SetFocus(bool focus) {
  if (focus == m_HasFocus || (focus && !IsOn())) return;
  m_HasFocus = focus;
  if (focus) {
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

void TextInput::OnPress(bool isPressed) {
  if (!isPressed || !IsOn() || !Label) return;
  SetFocus(true);
  if (m_Value.empty()) return;
  Vector2 at = TouchRouter::Get().PlaceIn(Label) * Vector2(Label->Width(), Label->Height());
  m_Place = m_FirstShown + Label->Layout().CursorAt({at.x, at.y - Label->Height()});
  Show();
}

void TextInput::OnDisable() {
  SetFocus(false);
}

void TextInput::OnUpdate() {
  if (!m_HasFocus) return;
  Type(Input::TypedText());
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
  auto* box = Get<Widget>();
  float room = box ? box->Width() - 2 * std::abs(Label->Host()->LocalPosition().x - box->Area().X) : 0;
  std::string typed = m_HasFocus ? Input::Composition() : "";
  std::string text = m_Value;
  text.insert(ByteAt(m_Place), typed);
  m_FirstShown = std::min(m_FirstShown, m_Place);
  auto showFrom = [&](int first) { Label->SetText(text.substr(ByteAt(first))); };
  showFrom(m_FirstShown);
  while (room > 0 && m_FirstShown < m_Place &&
         Label->Layout().CursorPosition(m_Place - m_FirstShown).x > room)
    showFrom(++m_FirstShown);
  while (room > 0 && Label->PrintedSize().x > room) {
    std::string shown = Label->Text();
    int length = CountCodePoints(shown);
    if (length <= m_Place - m_FirstShown) break;
    Label->SetText(CutCodePoints(shown, length - 1));
  }
  ShowCursor();
}

void TextInput::EnsureCursor() {
  if (Cursor || !Label) return;
  SceneObject* object = SceneObject::Create("Cursor", Label->Host());
  object->SetLayer(Label->Host()->Layer());
  auto* line = object->Add<Image>();
  line->SetTexture(Texture::White());
  line->SetPivot({0, 0});
  line->SetDepth(Label->Depth() + 1);
  line->SetColor(m_TextColor);
  Cursor = line;
}

void TextInput::ShowCursor() {
  if (m_HasFocus) EnsureCursor();
  if (!Cursor) return;
  Cursor->SetVisible(m_HasFocus && std::fmod(m_Blink, 1.f) < 0.6f);
  Cursor->SetSize(std::max(Label->FontSize() / 14, 2.f), Label->Layout().LineHeight());
  Vector2 place = Label->Layout().CursorPosition(m_Place - m_FirstShown);
  Cursor->Host()->SetLocalPosition({Label->TextOrigin() + place, 0});
}

}  // namespace engine::ui
