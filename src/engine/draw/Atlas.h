#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/draw/Texture.h"

namespace engine {

// A part of a texture that is drawn as one image. 100 of its pixels are one world unit.
class Sprite final : public Object {
 public:
  static constexpr float PixelsPerUnit = 100;

  Sprite(engine::Texture* texture, Rect pixels, Vector2 pivot = {0.5f, 0.5f});
  static Sprite* Of(engine::Texture* texture);  // the whole of it

  engine::Texture* Texture() const { return m_Texture; }
  // Where it lies in the texture, from the lower left, in pixels and as fractions.
  const Rect& Pixels() const { return m_Pixels; }
  const Rect& UV() const { return m_UV; }
  // Its area around the pivot, in world units.
  Rect Area() const;
  engine::Bounds Bounds() const;

  // Pixels at the edges that keep their size when it is drawn sliced: left, bottom, right, top.
  Vector4 Border{0};
  // Transparent pixels that were cut off around it, in the same order; a widget counts them.
  Vector4 Padding{0};

  // Its outline: in world units, and three indices for each triangle.
  std::vector<Vector2> Vertices() const;
  std::vector<Vector2> TextureCoordinates() const;
  const std::vector<uint16_t>& Triangles() const;

 private:
  Ref<engine::Texture> m_Texture;
  Rect m_Pixels;
  Rect m_UV;
  Vector2 m_Pivot;
};

// Sprites by name that share one texture.
class Atlas final : public Object {
 public:
  explicit Atlas(engine::Texture* texture) : m_Texture(texture) {}

  engine::Texture* Texture() const { return m_Texture; }
  Sprite* Add(std::string name, Rect pixels, Vector4 border = Vector4(0), Vector4 padding = Vector4(0));
  // None when there is none.
  Sprite* Find(const std::string& name) const;
  // All, by name.
  std::vector<Sprite*> Sprites() const;

 private:
  ~Atlas() override;

  Ref<engine::Texture> m_Texture;
  std::map<std::string, Ref<Sprite>> m_Sprites;
};

}  // namespace engine
