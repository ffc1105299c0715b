#include "engine/ui/Sprite.h"

#include "engine/core/Class.h"

namespace engine::ui {

REGISTER(Sprite)

namespace {

// Without the part that the atlas cut off because it was transparent.
Rect WithoutPadding(const Rect& area, const engine::Sprite& image) {
  Vector4 padding = image.Padding;
  float width = image.Pixels().Width + padding.x + padding.z;
  float height = image.Pixels().Height + padding.y + padding.w;
  if (padding == Vector4(0) || width <= 0 || height <= 0) return area;
  float scaleX = area.Width / width, scaleY = area.Height / height;
  return {area.X + padding.x * scaleX, area.Y + padding.y * scaleY, image.Pixels().Width * scaleX,
          image.Pixels().Height * scaleY};
}

// The four lines between which three slices lie: in the area and, as fractions, in the image.
struct Slices {
  float At[4], UV[4];

  Slices(float start, float length, float borderStart, float borderEnd, float pixels, float uvStart,
         float uvLength) {
    // Borders that don't fit shrink together.
    float scale = std::min(1.f, length / std::max(borderStart + borderEnd, 0.001f));
    At[0] = start;
    At[1] = start + borderStart * scale;
    At[2] = start + length - borderEnd * scale;
    At[3] = start + length;
    UV[0] = uvStart;
    UV[1] = uvStart + uvLength * borderStart / pixels;
    UV[2] = uvStart + uvLength * (1 - borderEnd / pixels);
    UV[3] = uvStart + uvLength;
  }
};

void FillSliced(Geometry& geometry, const engine::Sprite& image, const Rect& area, Color32 color) {
  const Rect &uv = image.UV(), &pixels = image.Pixels();
  Slices x(area.X, area.Width, image.Border.x, image.Border.z, pixels.Width, uv.X, uv.Width);
  Slices y(area.Y, area.Height, image.Border.y, image.Border.w, pixels.Height, uv.Y, uv.Height);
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

void Sprite::SetAtlas(engine::Atlas* atlas) {
  if (m_Atlas == atlas) return;
  m_Atlas = atlas;
  MarkChanged();
}

void Sprite::SetSpriteName(std::string name) {
  if (m_SpriteName == name) return;
  m_SpriteName = std::move(name);
  MarkChanged();
}

void Sprite::SetStandIn(std::string name) {
  if (m_StandIn == name) return;
  m_StandIn = std::move(name);
  MarkChanged();
}

const engine::Sprite* Sprite::Source() const {
  return m_Atlas ? m_Atlas->Find(m_StandIn.empty() ? m_SpriteName : m_StandIn) : nullptr;
}

void Sprite::SetStyle(SpriteStyle style) {
  if (m_Style == style) return;
  m_Style = style;
  MarkChanged();
}

Vector2 Sprite::ImageSize() const {
  const engine::Sprite* image = Source();
  if (!image) return {0, 0};
  return {image->Pixels().Width + image->Padding.x + image->Padding.z,
          image->Pixels().Height + image->Padding.y + image->Padding.w};
}

void Sprite::MakePixelPerfect() {
  Vector2 size = ImageSize();
  if (m_Style == SpriteStyle::Simple && size.x > 0) SetSize(size.x, size.y);
  Widget::MakePixelPerfect();
}

engine::Texture* Sprite::DrawnTexture() const {
  const engine::Sprite* image = Source();
  return image ? image->Texture() : nullptr;
}

void Sprite::FillTiled(Geometry& geometry, const engine::Sprite& image, const Rect& area) {
  Vector2 tile{image.Pixels().Width, image.Pixels().Height};
  if (tile.x < 1 || tile.y < 1) return;
  Color32 color = TintedColor().ToBytes();
  for (float y = 0; y < area.Height; y += tile.y)
    for (float x = 0; x < area.Width; x += tile.x) {
      float width = std::min(tile.x, area.Width - x), height = std::min(tile.y, area.Height - y);
      const Rect& uv = image.UV();
      geometry.AddQuad({area.X + x, area.Y + y, width, height},
                       {uv.X, uv.Y, uv.Width * width / tile.x, uv.Height * height / tile.y}, color);
    }
}

void Sprite::Fill(Geometry& geometry) {
  const engine::Sprite* image = Source();
  if (!image) return;
  Rect area = WithoutPadding(DrawnArea(), *image);
  Color32 color = TintedColor().ToBytes();
  switch (m_Style) {
    case SpriteStyle::Simple:
      geometry.AddQuad(area, image->UV(), color);
      break;
    case SpriteStyle::Sliced:
      FillSliced(geometry, *image, area, color);
      break;
    case SpriteStyle::Tiled:
      FillTiled(geometry, *image, area);
      break;
  }
  if (!HasGradient() || area.Height <= 0) return;
  for (Vertex& vertex : geometry.Vertices) {
    float height = (vertex.Position.y - area.Y) / area.Height;
    vertex.Color = (engine::Color(vertex.Color) * Lerp(GradientBottom(), GradientTop(), height)).ToBytes();
  }
}

}  // namespace engine::ui
