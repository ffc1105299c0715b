#include "engine/skeleton/SkeletonRenderer.h"

#include "engine/core/Class.h"
#include "engine/core/Console.h"
#include "engine/draw/Atlas.h"

namespace engine {

REGISTER(SkeletonRenderer)

void SkeletonRenderer::EnsureSkeleton() {
  if (!m_Skeleton) MakeSkeleton();
}

void SkeletonRenderer::MakeSkeleton() {
  m_Skeleton = nullptr;
  m_ArePartsMade = false;
  if (!Data) return;
  m_Skeleton = std::make_unique<engine::Skeleton>(*Data);
  if (!SetSkin(InitialSkin)) SetSkin("default");
  OnRebuilt(this);
}

engine::Skeleton* SkeletonRenderer::Skeleton() {
  EnsureSkeleton();
  return m_Skeleton.get();
}

const std::string& SkeletonRenderer::Skin() {
  EnsureSkeleton();
  return m_Skin;
}

bool SkeletonRenderer::SetSkin(const std::string& name) {
  if (!Skeleton() || !m_Skeleton->Data().FindSkin(name)) return false;
  m_Skin = name;
  m_ArePartsMade = false;
  return true;
}

const SkeletonAttachment* SkeletonRenderer::FindAttachment(int slot) const {
  const SkeletonData& data = m_Skeleton->Data();
  for (const SkeletonSkin* skin : {data.FindSkin(m_Skin), data.FindSkin("default")}) {
    if (!skin) continue;
    auto found = skin->Slots[slot].find(data.Slots()[slot].Attachment);
    if (found != skin->Slots[slot].end()) return &found->second;
  }
  return nullptr;
}

// --- Drawing ---

Material* SkeletonRenderer::UsualMaterial() const {
  return Material::Shared("Skeleton");
}

const DrawItem& SkeletonRenderer::Picture() {
  OnDraw();
  return Item();
}

void SkeletonRenderer::OnDraw() {
  if (!m_ArePartsMade) MakeParts();
  if (!m_Skeleton || (m_DrawnVersion == m_Skeleton->Version() && m_DrawnTint == m_Skeleton->Tint)) return;
  m_DrawnVersion = m_Skeleton->Version();
  m_DrawnTint = m_Skeleton->Tint;
  PlaceVertices();
}

void SkeletonRenderer::MakeParts() {
  m_ArePartsMade = true;
  m_DrawnVersion = -1;
  m_Parts.clear();
  SetItemCount(1);
  Item().Geometry.Clear();
  Item().Texture = nullptr;
  if (!m_Skeleton) return;
  for (int slot = 0; slot < static_cast<int>(m_Skeleton->Data().Slots().size()); ++slot)
    if (const SkeletonAttachment* attachment = FindAttachment(slot)) AddPart(slot, *attachment);
}

void SkeletonRenderer::AddPart(int slot, const SkeletonAttachment& attachment) {
  const Sprite* sprite = Atlas && !attachment.Sprite.empty() ? Atlas->Find(attachment.Sprite) : nullptr;
  if (!sprite && !attachment.Sprite.empty())
    return Console::Warning("'" + Name() + "' has no image '" + attachment.Sprite + "'");
  Texture* texture = sprite ? sprite->Texture() : nullptr;
  int place = m_Parts.empty() ? 0 : m_Parts.back().Item;
  if (!m_Parts.empty() && Item(place).Texture.Get() != texture) SetItemCount(++place + 1);

  DrawItem& item = Item(place);
  item.Texture = texture;
  auto& vertices = item.Geometry.Vertices;
  auto& indices = item.Geometry.Indices;
  m_Parts.push_back({slot, &attachment, place, vertices.size()});
  auto first = static_cast<uint16_t>(vertices.size());
  for (uint16_t i = 2; i < attachment.Vertices.size(); ++i)
    for (int corner : {0, i - 1, int(i)}) indices.push_back(static_cast<uint16_t>(first + corner));
  vertices.resize(vertices.size() + attachment.Vertices.size());
  if (!sprite) return;
  const Rect& uv = sprite->UV();
  Vector2 corners[] = {{uv.X, uv.Y}, {uv.X, uv.Top()}, {uv.Right(), uv.Top()}, {uv.Right(), uv.Y}};
  for (int i = 0; i < 4; ++i) vertices[first + i].UV = corners[i];
}

void SkeletonRenderer::PlaceVertices() {
  const auto& slots = m_Skeleton->Data().Slots();
  for (const Part& part : m_Parts) {
    const SkeletonData::Slot& slot = slots[part.Slot];
    const BonePlace& place = m_Skeleton->Places()[slot.Bone];
    Color32 color = (m_Skeleton->Tint * Color(slot.Tint) * Color(part.Attachment->Tint)).ToBytes();
    Vertex* vertex = &Item(part.Item).Geometry.Vertices[part.FirstVertex];
    for (Vector2 corner : part.Attachment->Vertices) {
      vertex->Position = Vector3(place.Apply(corner), 0);
      vertex->Color = color;
      ++vertex;
    }
  }
  for (int i = 0; !m_Parts.empty() && i <= m_Parts.back().Item; ++i) Item(i).Geometry.MarkChanged();
}

}  // namespace engine
