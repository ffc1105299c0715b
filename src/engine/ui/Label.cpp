/*
 * Turns a text into quads of letters. Setters of text and style lead to LayOut, which breaks the
 * text into lines, sizes the widget and places icons; those of the outline only mark it changed.
 * When geometry is built, Fill makes vertices for the present scale on screen and leaves its mesh
 * in m_Mesh. Finish has to follow it: it puts outline and shadow in front of those vertices and
 * empties the mesh.
 */
#include "engine/ui/Label.h"

#include "engine/core/Class.h"
#include "engine/core/Static.h"
#include "engine/draw/GlyphTexture.h"
#include "engine/text/GlyphAtlas.h"
#include "engine/text/Markup.h"
#include "engine/ui/Panel.h"
#include "engine/ui/Root.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/UICamera.h"

namespace engine::ui {

REGISTER(Label)

namespace {

Static<int> shownAtlasVersion;

// Each stands on an object below the label's, which serves the next text as well.
void ShowIcons(const Label& label, const std::vector<TextIcon>& icons) {
  // Icon objects of earlier texts are found again by their name, so the label needs no list of
  // them.
  std::vector<SceneObject*> places;
  for (int i = 0; i < label.Host()->ChildCount(); ++i)
    if (SceneObject* child = label.Host()->Child(i); child->Name() == "IconInText") places.push_back(child);
  const TextLayout& layout = label.Layout();
  const float em = layout.FontSize();
  // Runs to the larger of the two counts: with 3 icons and 5 places the last 2 places are switched
  // off, with 5 icons and 3 places 2 are created.
  for (size_t i = 0; i < std::max(icons.size(), places.size()); ++i) {
    if (i == places.size()) {
      places.push_back(SceneObject::Create("IconInText", label.Host()));
      places[i]->Add<Sprite>();
    }
    places[i]->SetActive(i < icons.size());
    if (i >= icons.size()) continue;
    auto* sprite = places[i]->Get<Sprite>();
    sprite->SetSpriteName(icons[i].Drawing);
    sprite->SetSize(1.1f * em, 1.1f * em);
    sprite->SetDepth(label.Depth());
    Vector2 left = layout.CursorPosition(icons[i].Begin), right = layout.CursorPosition(icons[i].End);
    // When the mark ends on another line than it begins, the difference in x says nothing about
    // its width, so one em stands in.
    float width = right.y == left.y ? right.x - left.x : em;
    // As high as the middle of the letters.
    Vector2 middle = left + Vector2(width / 2, layout.LineHeight() - 0.63f * em);
    places[i]->SetLocalPosition(Vector3(label.TextOrigin() + middle, 0));
  }
}

}  // namespace

// The version is compared with the one seen by the previous call and replaces it, so a change is
// reported once. A caller that ignores false leaves labels with old texture coordinates.
bool Label::UploadGlyphs() {
  if (GlyphAtlas::Get().IsEmpty()) return true;  // the first picture has no texts, and is in a hurry
  GlyphTexture();
  int version = GlyphAtlas::Get().Version();
  return std::exchange(*shownAtlasVersion, version) == version;
}

Texture* Label::DrawnTexture() const {
  auto* pictures = m_Font ? dynamic_cast<Texture*>(m_Font->PictureTexture()) : nullptr;
  return pictures ? pictures : GlyphTexture();
}

// --- Settings ---

void Label::SetText(const std::string& text) {
  Change(m_Text, text);
}

void Label::SetOverflow(TextOverflow overflow) {
  // A box of 0 means that no size was ever asked for. The present size has to be taken before
  // LayOut runs in the new mode, which would otherwise lay out in a box of no width.
  if (overflow != m_Overflow && m_Box == Vector2(0)) m_Box = {Width(), Height()};
  Change(m_Overflow, overflow);
}

void Label::SetOutline(engine::Color color, float distance) {
  m_OutlineColor = color;
  m_OutlineDistance = distance;
  MarkChanged();
}

void Label::ShowOutline(bool isShown) {
  m_HasOutline = isShown;
  MarkChanged();
}

void Label::SetSize(float width, float height) {
  // Kept apart from the widget's size, which LayOut overwrites with the size of the text. With
  // free size the box is only remembered.
  m_Box = {width, height};
  LayOut();
}

void Label::SetPivot(Vector2 pivot) {
  Widget::SetPivot(pivot);
  // Automatic alignment is derived from the pivot, so the lines may have to move.
  LayOut();
}

// --- Layout ---

TextStyle Label::Style() const {
  TextAlignment alignment = m_Alignment;
  if (alignment == TextAlignment::Automatic && Pivot().x == 0.5f) alignment = TextAlignment::Center;
  if (alignment == TextAlignment::Automatic && Pivot().x == 1) alignment = TextAlignment::Right;
  return {m_Font, m_FontSize, m_IsBold, alignment, m_Overflow, m_MaxLines, m_Spacing, m_Markup};
}

void Label::OnAfterLoad() {
  // The box is not among the saved fields and is taken back from the widget's saved size.
  m_Box = m_Overflow == TextOverflow::FreeSize ? Vector2(0) : Vector2(Width(), Height());
  LayOut();
  Widget::OnAfterLoad();
}

void Label::LayOut() {
  m_Layout = TextLayout::Of(m_Text, Style(), m_Overflow == TextOverflow::FreeSize ? Vector2(0) : m_Box);
  Vector2 size = m_Box;
  if (m_Overflow == TextOverflow::FreeSize) size = m_Layout->PrintedSize();
  if (m_Overflow == TextOverflow::GrowHeight) size.y = m_Layout->PrintedSize().y;
  // The base class is named on purpose: Label::SetSize would call LayOut again without end.
  Widget::SetSize(size.x, size.y);
  MarkChanged();
  std::vector<TextIcon> icons;
  if (m_Markup) icons = FindIcons(m_Text);
  // Children are a reason to go on even without icons, because those of the previous text have to
  // be switched off.
  if (!icons.empty() || Host()->ChildCount() > 0) ShowIcons(*this, icons);
}

const TextLayout& Label::Layout() const {
  if (!m_Layout) m_Layout = TextLayout::Of(m_Text, Style());
  return *m_Layout;
}

Vector2 Label::PrintedSize() const {
  return Layout().PrintedSize();
}

std::string Label::Wrap(std::string_view text) const {
  return TextLayout::Wrap(text, Style(), m_Box.x);
}

Vector2 Label::TextOrigin() const {
  Rect area = Area();
  // The pivot shares out the spare height. With an area 100 high, a text 40 high and a pivot of
  // 0.5 the text begins 30 below the top; with a pivot of 1 it begins at the top.
  return {area.X, area.Top() - (area.Height - PrintedSize().y) * (1 - Pivot().y)};
}

// --- Drawing ---

Label::PixelPlace Label::FindPixelPlace() const {
  // The text's origin and the point one unit above it are projected; their distance is the number
  // of pixels in a unit. Without a camera the scale is reckoned from half the screen's height.
  Vector3 origin(TextOrigin(), 0);
  UICamera* camera = UICamera::ForLayer(DrawnLayer());
  if (!camera) return {Host()->WorldScale().y * Root::ScreenSize().y / 2, Vector2(0)};
  Vector2 start = camera->Camera()->WorldToScreen(Host()->ToWorld(origin));
  Vector2 above = camera->Camera()->WorldToScreen(Host()->ToWorld(origin + Vector3(0, 1, 0)));
  return {glm::distance(start, above), start};
}

bool Label::PixelPlace::IsNear(const PixelPlace& other) const {
  Vector2 way = Origin - other.Origin;
  // Only the fraction of a pixel matters, as a shift by whole pixels leaves letters equally sharp.
  // A way of 3.05 pixels leaves 0.05 and counts as near, one of 3.4 leaves 0.4 and does not.
  way -= glm::round(way);
  return std::abs(PixelsInUnit - other.PixelsInUnit) < 0.01f * PixelsInUnit && glm::length(way) < 0.1f;
}

// Letters are drawn sharp for the place where the label comes to rest. While it moves, the old ones serve,
// unless it has grown out of them: one that pops up begins with none.
void Label::OnLateUpdate() {
  int placement = Host()->PlacementVersion();
  if (placement != m_SeenPlacement) {
    m_SeenPlacement = placement;
    m_HasMoved = true;
    constexpr float tooSmall = 0.25f;
    // Letters drawn at 10 pixels in a unit serve during a movement until the scale exceeds 40.
    if (m_DrawnPlace.PixelsInUnit < FindPixelPlace().PixelsInUnit * tooSmall) MarkChanged();
  } else if (m_HasMoved) {
    m_HasMoved = false;
    if (!FindPixelPlace().IsNear(m_DrawnPlace)) MarkChanged();
  }
}

void Label::Fill(Geometry& geometry) {
  // Noted before the early return, so that OnLateUpdate compares with this place even if nothing
  // was drawn.
  m_DrawnPlace = FindPixelPlace();
  if (m_Text.empty() || m_DrawnPlace.PixelsInUnit <= 0) return;
  engine::Color color = TintedColor();
  TextPaint paint{color * GradientTop(), color * GradientBottom(),
                  m_OutlineColor.WithAlpha(m_OutlineColor.A * color.A), m_HasOutline ? m_OutlineDistance : 0};
  m_Mesh = Layout().Mesh(paint, m_DrawnPlace.PixelsInUnit, m_DrawnPlace.Origin);
  Vector2 origin = TextOrigin();
  geometry.Vertices.reserve(m_Mesh.Glyphs.size() + m_Mesh.Outline.size());
  for (const TextVertex& vertex : m_Mesh.Glyphs)
    geometry.Vertices.push_back({Vector3(vertex.Position + origin, 0), vertex.UV, vertex.Color});
}

// Outline and shadow lie below the letters, and go where post-fill callbacks have put them.
void Label::Finish(Geometry& geometry) {
  std::vector<Vertex> outline;
  // Outline, glyphs and vertices run in parallel: the same index has to mean the same corner of a
  // letter in all three.
  for (size_t i = 0; i < m_Mesh.Outline.size() && i < geometry.Vertices.size(); ++i) {
    const TextVertex &vertex = m_Mesh.Outline[i], &before = m_Mesh.Glyphs[i];
    const Vertex& letter = geometry.Vertices[i];
    Color32 color = vertex.Color;
    // The outline fades with its letter: with alpha 200, and a letter that went from 255 to 51, it
    // gets 40. The condition also keeps the divisor above 0.
    if (letter.Color.A < before.Color.A) color.A = color.A * letter.Color.A / before.Color.A;
    outline.push_back({letter.Position + Vector3(vertex.Position - before.Position, 0), vertex.UV, color});
  }
  geometry.Vertices.insert(geometry.Vertices.begin(), outline.begin(), outline.end());
  // The shadow is moved by whole pixels: a distance of 0.4 at 2 pixels in a unit rounds to 1
  // pixel, which is 0.5 units. Inserted last at the front, it lies below the outline too.
  if (float pixels = std::round(m_ShadowDistance * m_DrawnPlace.PixelsInUnit); pixels > 0) {
    for (Vertex& vertex : outline) vertex.Position.y -= pixels / m_DrawnPlace.PixelsInUnit;
    geometry.Vertices.insert(geometry.Vertices.begin(), outline.begin(), outline.end());
  }
  m_Mesh = {};
}

}  // namespace engine::ui
