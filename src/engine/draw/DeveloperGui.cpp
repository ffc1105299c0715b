/*
 * Rebuilds two draw items, boxes and letters, in the Layout stage of each frame from what the
 * handlers of Drawing ask for. Open groups form a stack: a constructor pushes, a destructor pops
 * and takes a place of that size in the group outside, so groups must end in the reverse order of
 * their beginning. Column widths measured in one frame are used in the next.
 */
#include "engine/draw/DeveloperGui.h"

#include "engine/core/Console.h"
#include "engine/core/Static.h"
#include "engine/draw/DrawItem.h"
#include "engine/draw/GlyphTexture.h"
#include "engine/draw/Input.h"
#include "engine/draw/Screen.h"
#include "engine/scene/FrameLoop.h"
#include "engine/text/TextLayout.h"

namespace engine {

namespace {

constexpr float Gap = 4, Margin = 8;

struct OpenGroup {
  bool IsRow;
  int Number;       // in this frame
  Vector2 Next;     // the upper left corner of what comes next
  Vector2 Size{0};  // of what it holds so far
};

struct State {
  Event<> Drawing;
  DrawItem Boxes, Texts;
  std::vector<OpenGroup> Groups;
  int GroupCount = 0;
  // The index is a group's number, counted in the order of opening, so a width fits its group as
  // long as the same groups open in the same order.
  std::vector<float> Widths;          // of the groups in the last frame
  std::map<int, Vector2> Touchdowns;  // by finger

  State();
};
Static<State> gui;

void DrawFrame() {
  for (const Touch& touch : Input::Touches())
    if (touch.Phase == TouchPhase::Began) gui->Touchdowns[touch.FingerId] = touch.Position;
  gui->Boxes.Geometry.Clear();
  gui->Texts.Geometry.Clear();
  gui->GroupCount = 0;
  {
    // This outermost column gives handlers an open group to place things in; TakePlace reads the
    // last one without checking.
    DeveloperGui::Column screen;
    Guarded([] { gui->Drawing(); });
  }
  gui->Texts.Texture = GlyphTexture();
}

State::State() {
  Input::Start();
  FrameLoop::Add(FrameLoop::Stage::Layout, &DrawFrame);
  Boxes.Layer = Texts.Layer = DrawItem::AboveAll;
  Texts.Order.Depth = 1;
  Boxes.Show(nullptr);
  Texts.Show(nullptr);
}

Pin<const TextLayout> LayOut(const std::string& text, const DeveloperGui::Style& style) {
  return TextLayout::Of(text, {.Size = static_cast<float>(style.FontSize), .Markup = false});
}

// Takes the next place of the open group.
Rect TakePlace(Vector2 size) {
  OpenGroup& group = gui->Groups.back();
  // Places count from the lower left but fill downwards. On a screen 600 high the first label, 100
  // by 30, gets {4, 566, 100, 30}, and the next one's upper edge is at 562.
  Rect place{group.Next.x, group.Next.y - size.y, size.x, size.y};
  if (group.IsRow) {
    group.Next.x += size.x + Gap;
    group.Size = {group.Size.x + size.x + Gap, std::max(group.Size.y, size.y)};
  } else {
    group.Next.y -= size.y + Gap;
    group.Size = {std::max(group.Size.x, size.x), group.Size.y + size.y + Gap};
  }
  return place;
}

// What stands in a column is as wide as the widest there was in the last frame.
Rect TakePlace(const std::string& text, const DeveloperGui::Style& style, float height) {
  Vector2 size = LayOut(text, style)->PrintedSize() + 2 * Margin;
  const OpenGroup& group = gui->Groups.back();
  // In a row each thing keeps its own width, and a group without a number in the last frame has no
  // width yet.
  bool isKnown = !group.IsRow && group.Number < static_cast<int>(gui->Widths.size());
  return TakePlace(
      {isKnown ? std::max(size.x, gui->Widths[group.Number]) : size.x, height > 0 ? height : size.y});
}

bool WasPressed(const Rect& area) {
  return std::any_of(Input::Touches().begin(), Input::Touches().end(), [&](const Touch& touch) {
    // The touch must have begun inside the area too, so sliding onto a button and letting go there
    // does not press it.
    return touch.Phase == TouchPhase::Ended && area.Contains(touch.Position) &&
           area.Contains(gui->Touchdowns[touch.FingerId]);
  });
}

}  // namespace

Event<>& DeveloperGui::Drawing() {
  return gui->Drawing;
}

void DeveloperGui::LabelAt(const Rect& area, const std::string& text, const Style& style) {
  if (style.Background.A > 0) gui->Boxes.Geometry.AddQuad(area, {0, 0, 1, 1}, style.Background.ToBytes());
  Pin<const TextLayout> layout = LayOut(text, style);
  // Letters are sharp where they begin at a whole pixel.
  Vector2 origin = glm::round(area.Center() + layout->PrintedSize() * Vector2(-0.5f, 0.5f));
  Geometry& letters = gui->Texts.Geometry;
  for (const TextVertex& vertex : layout->Mesh({style.Text, style.Text}, 1, origin).Glyphs)
    letters.Vertices.push_back({Vector3(origin + vertex.Position, 0), vertex.UV, vertex.Color});
  letters.MarkChanged();
}

bool DeveloperGui::ButtonAt(const Rect& area, const std::string& text, const Style& style) {
  Style shown = style;
  if (area.Contains(Input::MousePosition())) shown.Background = Lerp(style.Background, {1, 1, 1}, 0.2f);
  LabelAt(area, text, shown);
  return WasPressed(area);
}

void DeveloperGui::Label(const std::string& text, const Style& style, float height) {
  LabelAt(TakePlace(text, style, height), text, style);
}

bool DeveloperGui::Button(const std::string& text, const Style& style, float height) {
  return ButtonAt(TakePlace(text, style, height), text, style);
}

DeveloperGui::Group::Group(bool isRow) {
  Vector2 start = gui->Groups.empty() ? Vector2(Gap, static_cast<float>(Screen::Height()) - Gap)
                                      : gui->Groups.back().Next;
  gui->Groups.push_back({isRow, gui->GroupCount++, start});
}

DeveloperGui::Group::~Group() {
  OpenGroup group = gui->Groups.back();
  // It leaves the stack before its size is placed, as TakePlace works on the last group, which now
  // is the one outside.
  gui->Groups.pop_back();
  gui->Widths.resize(std::max<size_t>(gui->Widths.size(), group.Number + 1));
  gui->Widths[group.Number] = group.Size.x;
  if (!gui->Groups.empty()) TakePlace(group.Size);
}

}  // namespace engine
