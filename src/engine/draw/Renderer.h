#pragma once

#include <memory>
#include <optional>
#include <string>
#include <vector>

#include "engine/draw/DrawItem.h"
#include "engine/scene/Component.h"

namespace engine {

// Base of the components that draw something in the scene: sprites, meshes, skeletons, particles.
// A subclass fills the geometry and textures of its items in OnDraw; all else is done here.
class Renderer : public Component {
 public:
  std::string SortingLayer;  // "" is the default one
  int SortingOrder = 0;
  // Instead of all that: exactly here, as between two widgets.
  std::optional<DrawOrder> Place;
  // Values of this renderer alone.
  PropertyBlock Properties;

  // Shared with others: what is set on it shows there too. One for each item; the last one serves the rest.
  std::vector<Ref<Material>> SharedMaterials;
  Material* SharedMaterial() const;
  void SetSharedMaterial(Material* material) { SharedMaterials = {material}; }
  // A copy for this renderer only, made when first asked for.
  Material* OwnMaterial();

  // Its place among everything on the screen.
  DrawOrder Order();
  // What colours and fades the whole of it; none where there is no such colour.
  virtual Color* Tint() { return nullptr; }

  // In the world; empty while it has nothing to draw.
  virtual engine::Bounds Bounds() const;
  // Whether a camera has it in its view.
  bool IsVisible() const;
  // What it looked like in the last frame.
  const std::vector<std::unique_ptr<DrawItem>>& Items() const { return m_Items; }

  FIELDS(Component, SortingLayer, SortingOrder, SharedMaterials)

  void OnEnable() override;
  void OnDisable() override;

 protected:
  ~Renderer() override;
  // The material where none is set; none is the plain one for images.
  virtual Material* UsualMaterial() const { return nullptr; }

  // Once in each frame, before drawing. Call Geometry.MarkChanged when vertices have changed.
  virtual void OnDraw() {}
  // How far from its object it may draw at most, in the object's space. What no camera can see is left out,
  // and not asked to draw. Endless where a class doesn't say.
  virtual float Reach() { return std::numeric_limits<float>::infinity(); }
  // How many draw items there are: one for each texture or material.
  void SetItemCount(int count);
  DrawItem& Item(int index = 0) { return *m_Items[index]; }
  engine::Bounds ToWorld(const engine::Bounds& local) const;

 private:
  friend class DrawList;
  int DrawnLayer();
  void PrepareToDraw();
  void FindGroup();

  std::vector<std::unique_ptr<DrawItem>> m_Items;
  DrawGroup* m_Group = nullptr;
  int m_HierarchyVersion = -1;
  int m_GroupVersion = -1;
  Ref<Material> m_OwnMaterial;
};

}  // namespace engine
