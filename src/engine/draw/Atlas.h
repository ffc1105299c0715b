#pragma once

#include <map>
#include <string>
#include <vector>

#include "engine/draw/Texture.h"

namespace engine {

// A part of a texture that is drawn as one image. 100 of its points are one world unit.
class Sprite final : public Object {
 public:
  static constexpr float PointsPerUnit = 100;

  Sprite(engine::Texture* texture, Rect pixels, Vector2 pivot = {0.5f, 0.5f});
  static Sprite* Of(engine::Texture* texture);  // the whole of it

  engine::Texture* Texture() const { return m_Texture; }
  // Where it lies in the texture, from the lower left, in pixels and as fractions.
  const Rect& Pixels() const { return m_Pixels; }
  const Rect& UV() const { return m_UV; }
  // How many of its pixels make a point, in which its size, borders and padding are counted.
  float Zoom = 1;
  Vector2 Size() const { return Vector2(m_Pixels.Width, m_Pixels.Height) / Zoom; }
  // Its area around the pivot, in world units.
  Rect Area() const;
  engine::Bounds Bounds() const;

  // What keeps its size at the edges when a widget stretches it: left, bottom, right, top.
  Vector4 Border{0};
  // They grow with its height instead: a button stretches in its width only.
  bool BordersGrow = false;
  // What a widget counts besides the image, in the same order: transparent edges that were cut off. Below 0,
  // the image stands out of the widget, as a shadow does.
  Vector4 Padding{0};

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
  // All drawings of the game by name, each with the atlas that it was packed into: "icon-gold", "art/icons".
  static std::vector<std::pair<std::string, std::string>> Drawings();
  // The one that a drawing of the game was packed into: "icon-gold". Where several folders have the name,
  // that of its folder tells them apart: "oda/head". None when there is no such drawing.
  static Atlas* WithDrawing(const std::string& name);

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
