/*
 * Draws a skeleton and redoes only what has changed since the last drawing. MakeParts gives the
 * attachment of each visible slot a range of vertices in a draw item; PlaceVertices, ShiftVertices
 * and ColorVertices then fill these ranges through m_Parts, so they must run after it. OnDraw
 * decides which of them are needed by comparing the skeleton with what was drawn last. The
 * skeleton itself is made on the first request once there is data.
 */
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
  // Needs m_Skeleton to be set already: SetSkin asks for the skeleton, and EnsureSkeleton would
  // otherwise come back here without end. When neither skin exists, m_Skin keeps its old name.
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
  // A skin need only hold what differs, since the default one fills the gaps. Null means that the
  // slot shows nothing.
  for (const SkeletonSkin* skin : {data.FindSkin(m_Skin), data.FindSkin("default")}) {
    if (!skin) continue;
    auto found = skin->Slots[slot].find(*m_Skeleton->Slots()[slot].Attachment);
    if (found != skin->Slots[slot].end()) return &found->second;
  }
  return nullptr;
}

void SkeletonRenderer::SetRim(Color color, float width) {
  if (color == m_RimColor && width == m_RimWidth) return;
  m_RimColor = color;
  m_RimWidth = width;
  m_ArePartsMade = false;
}

// --- Drawing ---

namespace {

// A dark line around a piece is a piece of its own, behind it.
bool IsLine(const SkeletonAttachment& attachment) {
  return attachment.Sprite.ends_with("-line");
}

// A rectangle that is wider on each side.
std::array<Vector2, 4> Grow(const std::vector<Vector2>& corners, float width) {
  // Corner 1 lies above corner 0 and corner 3 to its right, so each corner moves outwards along
  // both sides. A box from 0 to 1 with a width of 0.1 then reaches from -0.1 to 1.1.
  const Vector2 up = glm::normalize(corners[1] - corners[0]) * width;
  const Vector2 right = glm::normalize(corners[3] - corners[0]) * width;
  return {corners[0] - up - right, corners[1] + up - right, corners[2] + up + right, corners[3] - up + right};
}

}  // namespace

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
  // A held picture still needs its vertices placed once when the parts are new, as they have no
  // positions yet.
  if (isNew || (!IsHeld && (m_DrawnPlaces != m_Skeleton->Version() || m_DrawnGesture != Gesture)))
    PlaceVertices();
  if (m_DrawnShift != Aside + Shift) ShiftVertices();
  if (m_Drawn.Tint != m_Skeleton->Tint || m_Drawn.Flash != m_Skeleton->Flash || m_Drawn.Light != Light ||
      m_Drawn.Slots != m_Skeleton->Slots())
    ColorVertices();
}

bool SkeletonRenderer::ShowsOtherAttachments() const {
  if (!m_Skeleton) return false;
  // The tint of a slot does not count here, as ColorVertices can change it without new parts.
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
  // Marks the places as not drawn, just as the cleared slots above make OnDraw colour the new
  // vertices.
  m_DrawnPlaces = -1;
  bool hasRim = m_RimWidth <= 0;
  for (int i = 0; i < static_cast<int>(m_Skeleton->Slots().size()); ++i) {
    int slot = m_Drawn.Order ? (*m_Drawn.Order)[i] : i;
    const SkeletonAttachment* attachment = FindAttachment(slot);
    if (!attachment) continue;
    // It lies behind the whole figure, but on its shadow, which has another texture.
    if (!hasRim && IsLine(*attachment)) {
      AddRim();
      hasRim = true;
    }
    AddPart(slot, *attachment);
  }
}

void SkeletonRenderer::AddRim() {
  for (int slot = 0; slot < static_cast<int>(m_Skeleton->Slots().size()); ++slot) {
    const SkeletonAttachment* attachment = FindAttachment(slot);
    if (attachment && IsLine(*attachment)) AddPart(slot, *attachment, true);
  }
}

void SkeletonRenderer::AddPart(int slot, const SkeletonAttachment& attachment, bool isRim) {
  const Sprite* sprite = Atlas && !attachment.Sprite.empty() ? Atlas->Find(attachment.Sprite) : nullptr;
  if (!sprite && !attachment.Sprite.empty())
    return Console::Warning("'" + Name() + "' has no image '" + attachment.Sprite + "'");
  Texture* texture = sprite ? sprite->Texture() : nullptr;
  int place = m_Parts.empty() ? 0 : m_Parts.back().Item;
  // A draw item has one texture, so a change of texture begins the next item and the order from
  // back to front is kept: textures A, A, none, A give items 0, 0, 1, 2.
  if (!m_Parts.empty() && Item(place).Texture.Get() != texture) SetItemCount(++place + 1);

  DrawItem& item = Item(place);
  item.Texture = texture;
  auto& vertices = item.Geometry.Vertices;
  auto& indices = item.Geometry.Indices;
  m_Parts.push_back({slot, &attachment, place, vertices.size(), isRim});
  auto first = static_cast<uint16_t>(vertices.size());
  // A fan from the first corner: four corners give the triangles 0, 1, 2 and 0, 2, 3, counted from
  // where this part begins.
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
    auto put = [&](Vector2 corner) { (vertex++)->Position = Vector3(place.Apply(corner), 0); };
    if (part.IsRim)
      std::ranges::for_each(Grow(part.Attachment->Vertices, m_RimWidth), put);
    else
      std::ranges::for_each(part.Attachment->Vertices, put);
  }
  // The positions were written afresh without any shift, so OnDraw adds the whole of it next.
  m_DrawnShift = Vector2(0);
  MarkChanged();
}

void SkeletonRenderer::ShiftVertices() {
  // Only the difference to the shift that the positions already contain, such as 0.5 when 1 was
  // drawn and 1.5 is wanted.
  Vector3 way(Aside + Shift - m_DrawnShift, 0);
  for (const Part& part : m_Parts) {
    Vertex* vertex = &Item(part.Item).Geometry.Vertices[part.FirstVertex];
    for (size_t i = 0; i < part.Attachment->Vertices.size(); ++i) vertex[i].Position += way;
  }
  m_DrawnShift = Aside + Shift;
  MarkChanged();
}

void SkeletonRenderer::ColorVertices() {
  m_Drawn = {m_Skeleton->Slots(), m_Skeleton->SlotOrder(), m_Skeleton->Tint, m_Skeleton->Flash, Light};
  const bool isFlashing = m_Drawn.Flash != Color(0, 0, 0);
  // The alpha of the tint is taken out here because MarkChanged sets it as the item's opacity; it
  // would count twice otherwise.
  const Color tint = (isFlashing ? m_Drawn.Tint : m_Drawn.Tint * Light).WithAlpha(1);
  Color32 flash = m_Drawn.Flash.ToBytes();
  for (const Part& part : m_Parts) {
    Color color = m_Drawn.Slots[part.Slot].Tint * part.Attachment->Tint;
    color = part.IsRim ? m_RimColor.WithAlpha(color.A) : color * tint;
    // In the flash colour alpha serves as a mark, which sets the rim apart from the pieces.
    flash.A = part.IsRim ? Vertex::IsSilhouette : 0;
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
