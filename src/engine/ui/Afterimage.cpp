/*
 * Copies the draw items of everything shown below an object into pieces on a new object beside it
 * under the root, so that the picture no longer needs its source. Of fills the image through Add
 * and gives up on an empty one. From then on SetAlpha fades the copied vertices and OnLateUpdate
 * carries the copied clip regions along with the object.
 */
#include "engine/ui/Afterimage.h"

#include "engine/draw/Renderer.h"
#include "engine/ui/Root.h"
#include "engine/ui/Widget.h"

namespace engine::ui {

Afterimage* Afterimage::Of(SceneObject* object) {
  auto* root = object->FindInParents<Root>();
  if (!root || !object->IsActive()) return nullptr;
  auto* image = SceneObject::Create("Afterimage of " + object->Name(), root->Host())->Add<Afterimage>();
  for (Widget* widget : object->GetAllInTree<Widget>())
    if (widget->Drawn().IsShown()) image->Add(widget->Drawn(), widget->Host(), widget->HasOwnMaterial());
  for (Renderer* renderer : object->GetAllInTree<Renderer>())
    if (renderer->IsOn())
      for (const auto& item : renderer->Items()) image->Add(*item, renderer->Host(), true);
  if (!image->m_Pieces.empty()) return image;
  DestroyNow(image->Host());
  return nullptr;
}

void Afterimage::Add(const DrawItem& item, const SceneObject* space, bool copiesMaterial) {
  if (item.Geometry.Vertices.empty()) return;
  // Each piece has its own place on the heap, because its item points to the properties and clips
  // inside it and m_Pieces may move its elements as it grows.
  auto piece = std::make_unique<Piece>();
  DrawItem& copy = piece->Item;
  copy.Order = item.Order;
  copy.Layer = item.Layer;
  copy.Geometry = item.Geometry;
  copy.Texture = item.Texture;
  copy.Material = item.Material;
  // All other pieces go on sharing the material of the original, and CopiedMaterial stays unset.
  if (copiesMaterial && item.Material) copy.Material = piece->CopiedMaterial = item.Material->Copy();
  if (item.Properties) {
    piece->Properties = *item.Properties;
    copy.Properties = &piece->Properties;
  }

  // From the space of the source, through the world, to the space of this object.
  Matrix4 toHere = Host()->WorldToLocal() * space->LocalToWorld();
  for (Vertex& vertex : copy.Geometry.Vertices) {
    vertex.Position = Vector3(toHere * Vector4(vertex.Position, 1));
    piece->Alphas.push_back(vertex.Color.A);
  }

  for (const ClipRegion* clip = item.Clip; clip; clip = clip->Outer) {
    piece->Clips.push_back(*clip);
    // Multiplied with this object's present WorldToLocal it gives the original WorldToPanel again;
    // OnLateUpdate does that with the later ones.
    piece->ToPanels.push_back(clip->WorldToPanel * Host()->LocalToWorld());
  }
  // Linked only when the list is complete, since push_back may move the regions. The last one
  // keeps the empty Outer that it was copied with.
  for (size_t i = 0; i + 1 < piece->Clips.size(); ++i) piece->Clips[i].Outer = &piece->Clips[i + 1];
  if (!piece->Clips.empty()) copy.Clip = piece->Clips.data();

  copy.Show(Host());
  m_Pieces.push_back(std::move(piece));
}

void Afterimage::SetAlpha(float alpha) {
  m_Alpha = alpha;
  for (auto& piece : m_Pieces) {
    auto& vertices = piece->Item.Geometry.Vertices;
    // Starts from the remembered alphas, so that repeated calls don't add up: 200 at 0.5 gives
    // 100, and at 1 it is 200 again. An alpha from 0 to 1 keeps the result within a byte.
    for (size_t i = 0; i < vertices.size(); ++i)
      vertices[i].Color.A = static_cast<uint8_t>(static_cast<float>(piece->Alphas[i]) * alpha);
    piece->Item.Geometry.MarkChanged();
  }
}

// What was clipped stays clipped at the same place of the picture, wherever that goes.
void Afterimage::OnLateUpdate() {
  Matrix4 toHere = Host()->WorldToLocal();
  for (auto& piece : m_Pieces)
    for (size_t i = 0; i < piece->Clips.size(); ++i)
      piece->Clips[i].WorldToPanel = piece->ToPanels[i] * toHere;
}

void Afterimage::OnDestroy() {
  for (auto& piece : m_Pieces) Destroy(piece->CopiedMaterial);
  m_Pieces.clear();
}

}  // namespace engine::ui
