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
    auto found = skin->Slots[slot].find(*m_Skeleton->Slots()[slot].Attachment);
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
  if (!m_ArePartsMade || ShowsOtherAttachments()) MakeParts();
  if (!m_Skeleton) return;
  bool isNew = m_DrawnPlaces < 0;
  if (isNew || (!IsHeld && (m_DrawnPlaces != m_Skeleton->Version() || m_DrawnGesture != Gesture)))
    PlaceVertices();
  if (m_DrawnShift != Shift) ShiftVertices();
  if (m_Drawn.Tint != m_Skeleton->Tint || m_Drawn.Flash != m_Skeleton->Flash ||
      m_Drawn.Slots != m_Skeleton->Slots())
    ColorVertices();
}

bool SkeletonRenderer::ShowsOtherAttachments() const {
  if (!m_Skeleton) return false;
  auto isSame = [](const SlotLook& a, const SlotLook& b) { return a.Attachment == b.Attachment; };
  return m_Drawn.Order != m_Skeleton->SlotOrder() ||
         !std::ranges::equal(m_Drawn.Slots, m_Skeleton->Slots(), isSame);
}

void SkeletonRenderer::MakeParts() {
  m_ArePartsMade = true;
  m_Parts.clear();
  SetItemCount(1);
  Item().Geometry.Clear();
  Item().Texture = nullptr;
  if (!m_Skeleton) return;
  m_Drawn.Slots.clear();
  m_Drawn.Order = m_Skeleton->SlotOrder();
  m_DrawnPlaces = -1;
  for (int i = 0; i < static_cast<int>(m_Skeleton->Slots().size()); ++i) {
    int slot = m_Drawn.Order ? (*m_Drawn.Order)[i] : i;
    if (const SkeletonAttachment* attachment = FindAttachment(slot)) AddPart(slot, *attachment);
  }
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
  m_DrawnPlaces = m_Skeleton->Version();
  m_DrawnGesture = Gesture;
  const std::vector<BonePlace>& places = m_Skeleton->PlacesWith(Gesture);
  const auto& slots = m_Skeleton->Data().Slots();
  for (const Part& part : m_Parts) {
    const BonePlace& place = places[slots[part.Slot].Bone];
    Vertex* vertex = &Item(part.Item).Geometry.Vertices[part.FirstVertex];
    for (Vector2 corner : part.Attachment->Vertices) (vertex++)->Position = Vector3(place.Apply(corner), 0);
  }
  m_DrawnShift = Vector2(0);
  MarkChanged();
}

void SkeletonRenderer::ShiftVertices() {
  Vector3 way(Shift - m_DrawnShift, 0);
  for (const Part& part : m_Parts) {
    Vertex* vertex = &Item(part.Item).Geometry.Vertices[part.FirstVertex];
    for (size_t i = 0; i < part.Attachment->Vertices.size(); ++i) vertex[i].Position += way;
  }
  m_DrawnShift = Shift;
  MarkChanged();
}

void SkeletonRenderer::ColorVertices() {
  m_Drawn = {m_Skeleton->Slots(), m_Skeleton->SlotOrder(), m_Skeleton->Tint, m_Skeleton->Flash};
  Color32 flash = m_Drawn.Flash.ToBytes();
  for (const Part& part : m_Parts) {
    Color color = m_Drawn.Tint.WithAlpha(1) * m_Drawn.Slots[part.Slot].Tint * part.Attachment->Tint;
    Vertex* vertex = &Item(part.Item).Geometry.Vertices[part.FirstVertex];
    for (size_t i = 0; i < part.Attachment->Vertices.size(); ++i, ++vertex) {
      vertex->Color = color.ToBytes();
      vertex->Flash = flash;
    }
  }
  MarkChanged();
}

void SkeletonRenderer::MarkChanged() {
  for (int i = 0; !m_Parts.empty() && i <= m_Parts.back().Item; ++i) {
    Item(i).Geometry.MarkChanged();
    Item(i).Opacity = m_Drawn.Tint.A;
  }
}

}  // namespace engine
