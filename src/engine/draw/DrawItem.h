#pragma once

#include "engine/core/Callback.h"
#include "engine/draw/DrawOrder.h"
#include "engine/draw/Geometry.h"
#include "engine/draw/Material.h"

namespace engine {

class SceneObject;

// One thing in the screen's draw list: a widget's quads, a text, a sprite, a page of a skeleton. Its owner
// fills the fields whenever it likes; neighbours in the order that look alike go out in one draw call.
//   m_Item.Geometry.AddQuad(area, uv, color);
//   m_Item.Texture = atlas->Texture();
//   m_Item.Order = {.Layer = …, .PanelDepth = panel->Depth, .Depth = Depth, .Created = ObjectId()};
//   m_Item.Show(Host());
class DrawItem {
 public:
  DrawItem() = default;
  ~DrawItem() { Hide(); }
  DrawItem(const DrawItem&) = delete;
  DrawItem& operator=(const DrawItem&) = delete;

  // Takes it into the draw list. The vertices lie in the object's space; without an object, in the world's.
  void Show(const SceneObject* space);
  void Hide();
  bool IsShown() const { return m_Place >= 0; }

  DrawOrder Order;
  int Layer = 0;  // the number that cameras select by
  // As a layer: above everything, in pixels from the lower left of the screen, whatever the cameras do.
  static constexpr int AboveAll = -1;
  engine::Geometry Geometry;

  // Without a material, the plain one for images is used; without a texture, the material's.
  Ref<engine::Material> Material;
  Ref<engine::Texture> Texture;
  // Below 1, the whole of it fades as one: its own parts don't show through each other.
  float Opacity = 1;
  // These belong to others, and must live for as long as they stand here.
  const PropertyBlock* Properties = nullptr;
  const ClipRegion* Clip = nullptr;
  // Runs before each draw call of this item, which then is one of its own. It may set parameters.
  Callback<void(engine::Material&)> OnRender;

 private:
  friend class DrawList;

  int m_Place = -1;  // in the draw list
  const SceneObject* m_Space = nullptr;

  // How the vertex buffer holds it.
  struct Written {
    int Geometry = -1;
    int Placement = -1;
    uint32_t FirstVertex = 0;
    uint32_t VertexCount = 0;
    Vector2 Min{0}, Max{0};  // the box around it, in the world
    uint8_t Palette = 0;
  };
  Written m_Written;
};

}  // namespace engine
