#pragma once

#include "engine/core/Callback.h"
#include "engine/draw/DrawOrder.h"
#include "engine/draw/Geometry.h"

namespace engine {

class Material;
class PropertyBlock;
class SceneObject;
class Texture;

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
  engine::Geometry Geometry;

  // They belong to others and must outlive the item or be taken out of it. Without a material, the plain
  // one for transparent images is used; without a texture, the material's.
  Ref<engine::Material> Material;
  Ref<engine::Texture> Texture;
  const PropertyBlock* Properties = nullptr;
  const ClipRegion* Clip = nullptr;
  // Runs before each draw call of this item, which then is one of its own. It may set parameters.
  Callback<void(engine::Material&)> OnRender;

 private:
  friend class DrawList;

  int m_Place = -1;  // in the list of those shown
  const SceneObject* m_Space = nullptr;
  // What the vertex buffer holds of it.
  int m_UploadedVersion = -1;
  int m_UploadedPlacement = -1;
  uint32_t m_FirstVertex = 0;
  uint32_t m_VertexCount = 0;
};

}  // namespace engine
