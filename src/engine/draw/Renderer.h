#pragma once

#include <string>
#include <vector>

#include "engine/draw/DrawItem.h"
#include "engine/draw/Material.h"
#include "engine/scene/Component.h"

namespace engine {

// Base of the components that draw something in the scene: sprites, meshes, skeletons, particles.
// A subclass fills the geometry of its items in OnDraw; all else is brought up to date from here.
class Renderer : public Component {
 public:
  std::string SortingLayer;  // "" is the default one
  int SortingOrder = 0;
  // Values of this renderer alone.
  PropertyBlock Properties;

  // Shared with others: what is set on it shows there too. One for each item; missing ones are the
  // renderer's usual material.
  std::vector<Ref<Material>> SharedMaterials;
  Material* SharedMaterial() const;
  void SetSharedMaterial(Material* material) { SharedMaterials = {material}; }
  // A copy for this renderer only, made when first asked for.
  Material* OwnMaterial();

  // In the world; empty while nothing is drawn.
  virtual engine::Bounds Bounds() const;
  // Whether a camera sees a part of it.
  bool IsVisible() const;

  void OnEnable() override;
  void OnDisable() override;

 protected:
  // How many draw items the renderer has: one for each texture or material. Those that go lose their content.
  void SetItemCount(int count);
  DrawItem& Item(int index = 0) { return *m_Items[index]; }
  const DrawItem& Item(int index = 0) const { return *m_Items[index]; }
  int ItemCount() const { return static_cast<int>(m_Items.size()); }

  // Once in each frame, before drawing. Call Geometry.MarkChanged when vertices have changed.
  virtual void OnDraw() {}

 private:
  friend class DrawList;
  void PrepareToDraw();
  void FindGroup();

  std::vector<std::unique_ptr<DrawItem>> m_Items;
  DrawGroup* m_Group = nullptr;
  int m_HierarchyVersion = -1;
  Ref<Material> m_OwnMaterial;
};

}  // namespace engine
