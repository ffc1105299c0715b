/*
 * Turns a picture's name into quads. Image looks the name up, first in the sprite's own atlas and
 * then among the drawings, and sizing, texture and Fill all go through it. Fill then repeats the
 * picture as tiles, stretches it as one quad, or cuts it into up to nine slices that protect the
 * borders, and lays a gradient over the vertices last. The setters mark the widget as changed only
 * when a value differs.
 */
#include "engine/ui/Sprite.h"

#include "engine/core/Class.h"
#include "engine/core/Console.h"
#include "engine/core/Static.h"

namespace engine::ui {

REGISTER(Sprite)

namespace {

constexpr Color32 Missing{255, 0, 200, 255};

// An image of 20 by 10 with padding (1, 2, 3, 4) gives 24 by 16.
Vector2 NaturalSize(const engine::Sprite& image) {
  return image.Size() + Vector2(image.Padding.x + image.Padding.z, image.Padding.y + image.Padding.w);
}

// Where the image lies when the widget fills the area.
Rect WithoutPadding(const Rect& area, const engine::Sprite& image, Vector2 scale) {
  Vector4 padding = image.Padding * Vector4(scale, scale);
  return {area.X + padding.x, area.Y + padding.y, std::max(area.Width - padding.x - padding.z, 0.f),
          std::max(area.Height - padding.y - padding.w, 0.f)};
}

// The four lines between which three slices lie: in the area and, as fractions, in the image.
struct Slices {
  float At[4], UV[4];

  // At scale 1, borders of 20 and 20 in a length of 30 shrink to 0.75, so from a start of 0 the
  // lines lie at 0, 15, 15 and 30, and the middle is empty. The fractions in the image don't
  // shrink.
  Slices(float start, float length, float borderStart, float borderEnd, float size, float scale,
         float uvStart, float uvLength) {
    // Borders that don't fit shrink together.
    scale = std::min(scale, length / std::max(borderStart + borderEnd, 0.001f));
    At[0] = start;
    At[1] = start + borderStart * scale;
    At[2] = start + length - borderEnd * scale;
    At[3] = start + length;
    UV[0] = uvStart;
    UV[1] = uvStart + uvLength * borderStart / size;
    UV[2] = uvStart + uvLength * (1 - borderEnd / size);
    UV[3] = uvStart + uvLength;
  }
};

// A bar that is nearly empty keeps its round ends.
void KeepRoom(float& start, float& length, float least, bool growsToStart) {
  // With start 90, length 10 and least 30, growing to the start gives 70 to 100: the far end stays
  // where it was.
  if (length >= least) return;
  if (growsToStart) start -= least - length;
  length = least;
}

void FillSliced(Geometry& geometry, const engine::Sprite& image, const Rect& widget, float scale,
                Color32 color) {
  const Rect& uv = image.UV();
  Vector2 size = image.Size();
  Rect area = WithoutPadding(widget, image, Vector2(scale));
  Slices x(area.X, area.Width, image.Border.x, image.Border.z, size.x, scale, uv.X, uv.Width);
  Slices y(area.Y, area.Height, image.Border.y, image.Border.w, size.y, scale, uv.Y, uv.Height);
  for (int row = 0; row < 3; ++row)
    for (int column = 0; column < 3; ++column) {
      Rect slice{x.At[column], y.At[row], x.At[column + 1] - x.At[column], y.At[row + 1] - y.At[row]};
      if (slice.Width <= 0 || slice.Height <= 0) continue;
      geometry.AddQuad(slice,
                       {x.UV[column], y.UV[row], x.UV[column + 1] - x.UV[column], y.UV[row + 1] - y.UV[row]},
                       color);
    }
}

}  // namespace

void Sprite::SetSpriteName(std::string name) {
  if (m_SpriteName == name) return;
  m_SpriteName = std::move(name);
  // This atlas was found for the old name, and Image looks for another only while none is kept.
  m_Drawings = nullptr;
  MarkChanged();
}

void Sprite::SetAtlas(engine::Atlas* atlas) {
  if (m_Atlas == atlas) return;
  m_Atlas = atlas;
  MarkChanged();
}

void Sprite::SetTiled(bool tiled) {
  if (m_IsTiled == tiled) return;
  m_IsTiled = tiled;
  MarkChanged();
}

void Sprite::SetStandIn(std::string name) {
  if (m_StandIn == name) return;
  m_StandIn = std::move(name);
  MarkChanged();
}

void Sprite::SetBorderScale(float scale) {
  if (m_BorderScale == scale) return;
  m_BorderScale = scale;
  MarkChanged();
}

const engine::Sprite* Sprite::Image() const {
  const std::string& name = ShownName();
  if (name.empty()) return nullptr;
  if (const engine::Sprite* own = m_Atlas ? m_Atlas->Find(name) : nullptr) return own;
  if (!m_Drawings) m_Drawings = engine::Atlas::WithDrawing(name);
  // The atlas knows a drawing by the last part of its name: "a/b" is found as "b". Without a
  // slash, npos + 1 is 0 and the whole name is used.
  return m_Drawings ? m_Drawings->Find(name.substr(name.rfind('/') + 1)) : nullptr;
}

Vector2 Sprite::ImageSize() const {
  const engine::Sprite* image = Image();
  return image ? NaturalSize(*image) : Vector2(0);
}

void Sprite::MakePixelPerfect() {
  const engine::Sprite* image = Image();
  // Tiles and borders are there to fill other sizes, so those sprites keep the size they have.
  if (image && image->Border == Vector4(0) && !m_IsTiled) SetSize(ImageSize().x, ImageSize().y);
  Widget::MakePixelPerfect();
}

engine::Texture* Sprite::DrawnTexture() const {
  const engine::Sprite* image = Image();
  return image ? image->Texture() : nullptr;
}

void Sprite::FillTiled(Geometry& geometry, const engine::Sprite& image, const Rect& area) {
  Vector2 tile = image.Size() * (m_BorderScale > 0 ? m_BorderScale : 1);
  // A tile of size 0 would keep the loops below from ending.
  if (tile.x < 1 || tile.y < 1) return;
  Color32 color = TintedColor().ToBytes();
  for (float y = 0; y < area.Height; y += tile.y)
    for (float x = 0; x < area.Width; x += tile.x) {
      // The last tile is cut, not squeezed: tiles of 40 in a width of 100 are 40, 40 and 20 wide,
      // the last with half of the image.
      float width = std::min(tile.x, area.Width - x), height = std::min(tile.y, area.Height - y);
      const Rect& uv = image.UV();
      geometry.AddQuad({area.X + x, area.Y + y, width, height},
                       {uv.X, uv.Y, uv.Width * width / tile.x, uv.Height * height / tile.y}, color);
    }
}

void Sprite::Fill(Geometry& geometry) {
  if (m_SpriteName.empty()) return;
  const engine::Sprite* image = Image();
  Rect area = DrawnArea();
  Color32 color = TintedColor().ToBytes();
  if (!image) {
    ReportMissing();
    return geometry.AddQuad(area, {0, 0, 1, 1}, Missing);
  }
  if (area.Width <= 0 || area.Height <= 0) return;
  Vector2 natural = glm::max(NaturalSize(*image), Vector2(0.001f));
  if (m_IsTiled) {
    FillTiled(geometry, *image, area);
  } else if (image->Border == Vector4(0)) {
    geometry.AddQuad(WithoutPadding(area, *image, Vector2(area.Width, area.Height) / natural), image->UV(),
                     color);
  } else {
    // Measured by the whole widget, not the drawn part, so that a bar's borders stay the same
    // while it fills. A widget 40 high with an image of 20 gives 2.
    float scale = m_BorderScale > 0 ? m_BorderScale : image->BordersGrow ? Height() / natural.y : 1;
    Vector4 border = image->Border * scale;
    // Never asks for more than the widget's own width. A region that begins after 0 is taken to
    // end at the far side, so it grows back towards the start.
    KeepRoom(area.X, area.Width, std::min(border.x + border.z, Width()), DrawRegion().x > 0);
    KeepRoom(area.Y, area.Height, std::min(border.y + border.w, Height()), DrawRegion().y > 0);
    FillSliced(geometry, *image, area, scale, color);
  }
  if (!HasGradient()) return;
  for (Vertex& vertex : geometry.Vertices) {
    // 0 at the lower edge and 1 at the upper one. It multiplies the tint that the quads already
    // have.
    float height = (vertex.Position.y - area.Y) / area.Height;
    vertex.Color = (engine::Color(vertex.Color) * Lerp(GradientBottom(), GradientTop(), height)).ToBytes();
  }
}

// Once for each name.
void Sprite::ReportMissing() const {
  static Static<std::set<std::string>> reported;
  if (reported->insert(m_SpriteName).second)
    Console::Error(LogName() + " shows the picture '" + m_SpriteName + "', which doesn't exist");
}

}  // namespace engine::ui
