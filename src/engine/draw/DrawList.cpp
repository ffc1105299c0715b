/*
 * Collects shown items and renderers into one vertex and one index buffer and draws them in few
 * calls. Draw keeps a fixed order: views, parts, sorting, batches, indices, upload, then the
 * cameras with a target texture, those on the screen, and the layer above all. Batches chain their
 * parts by index into m_Parts, so that list must stay as it is from batching to the last draw
 * call. What an item wrote is kept across frames while its geometry, placement, first vertex and
 * count are the same.
 */
#include "engine/draw/DrawList.h"

#include <GLES3/gl3.h>

#include <bit>
#include <glm/gtc/matrix_transform.hpp>
#include <numeric>

#include "engine/core/Four.h"
#include "engine/core/Static.h"
#include "engine/draw/Camera.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/Shader.h"
#include "engine/draw/Window.h"

namespace engine {

namespace {

Static<DrawList> drawList;

const int PaletteNames[PaletteColors] = {PropertyBlock::NumberOf("_PrimaryColor"),
                                         PropertyBlock::NumberOf("_SecondaryColor"),
                                         PropertyBlock::NumberOf("_TertiaryColor")};
const int MainTextureName = PropertyBlock::NumberOf("_MainTex");

bool IsPaletteName(int name) {
  return std::find(std::begin(PaletteNames), std::end(PaletteNames), name) != std::end(PaletteNames);
}

// Whether two renderers' own values allow one draw call.
bool AreAlike(const PropertyBlock* a, const PropertyBlock* b, bool hasPalette) {
  // Both lists are walked side by side, so equal values in another order count as different.
  // Palette colours are passed over where the shader has a palette, as ChoosePalette gives them to
  // the vertices: a block with only _PrimaryColor is then like no block at all.
  if (a == b) return true;
  static const PropertyBlock none;
  const auto& left = (a ? *a : none).Values();
  const auto& right = (b ? *b : none).Values();
  auto skip = [&](auto& value, const auto& values) {
    while (hasPalette && value != values.end() && IsPaletteName(value->Name)) ++value;
    return value == values.end();
  };
  auto first = left.begin(), second = right.begin();
  while (true) {
    bool isFirstOver = skip(first, left), isSecondOver = skip(second, right);
    if (isFirstOver || isSecondOver) return isFirstOver && isSecondOver;
    if (*first++ != *second++) return false;
  }
}

const ShaderValue* FindValue(const PropertyBlock* own, const Material& material, int name) {
  // The item's own value goes before the material's; null when neither has one.
  const ShaderValue* value = own ? own->Find(name) : nullptr;
  return value ? value : material.Find(name);
}

struct PixelArea {
  GLint Left = 0, Bottom = 0, Width = 0, Height = 0;
};

// The part of the view that a box in the world covers.
PixelArea AreaInView(Vector2 min, Vector2 max, const Matrix4& worldToClip, const PixelArea& view) {
  // The bounds start inside out, so a box beside the view ends without a size: one from 2 to 3 in
  // clip space leaves both edges at 1 and the width at 0.
  Vector2 from(1), to(-1);
  for (Vector2 corner : {min, max, Vector2(min.x, max.y), Vector2(max.x, min.y)}) {
    Vector4 place = worldToClip * Vector4(corner, 0, 1);
    from = glm::min(from, Vector2(place) / place.w);
    to = glm::max(to, Vector2(place) / place.w);
  }
  Vector2 size(view.Width, view.Height);
  // Rounded outwards, so that no partly covered pixel is lost. In a view 800 wide, a box from -0.5
  // to 0.25 covers the pixels 200 to 500.
  from = glm::floor((glm::max(from, Vector2(-1)) * 0.5f + 0.5f) * size);
  to = glm::ceil((glm::min(to, Vector2(1)) * 0.5f + 0.5f) * size);
  return {view.Left + static_cast<int>(from.x), view.Bottom + static_cast<int>(from.y),
          static_cast<int>(to.x - from.x), static_cast<int>(to.y - from.y)};
}

// All that there is room for: as the size hardly ever changes, drivers write over the last frame's memory
// and need no new.
template <class T>
void SendToBuffer(GLenum buffer, std::vector<T>& items) {
  // Afterwards the vector's size says nothing about how much of it is in use; m_VertexCount and
  // the batches' index counts do.
  items.resize(items.capacity());
  glBufferData(buffer, static_cast<GLsizeiptr>(items.size() * sizeof(T)), items.data(), GL_STREAM_DRAW);
}

void BindTexture(int unit, Texture* texture) {
  glActiveTexture(GL_TEXTURE0 + unit);
  glBindTexture(GL_TEXTURE_2D, (texture ? texture : Texture::White())->Prepare());
}

}  // namespace

void DrawItem::Show(const SceneObject* space) {
  // Two objects may have the same placement version, so comparing versions would not notice the
  // change of space. -1 forces a new write.
  if (m_Space != space) m_Written.Geometry = -1;
  m_Space = space;
  if (!IsShown()) DrawList::Get().Add(this);
}

void DrawItem::Hide() {
  if (IsShown()) DrawList::Get().Remove(this);
}

DrawList& DrawList::Get() {
  return *drawList;
}

DrawList::~DrawList() {
  DestroyNow(m_FadeTarget);
  // Items may outlive the list. Without a place, their Hide no longer calls it.
  for (DrawItem* item : m_Items)
    if (item) item->m_Place = -1;
  // The buffers can only be deleted while there is a window, and with it a GL context.
  if (!m_VertexArray || !Window::IsOpen()) return;
  GLuint buffers[] = {m_VertexBuffer, m_LimitBuffer, m_IndexBuffer};
  glDeleteBuffers(3, buffers);
  glDeleteVertexArrays(1, &m_VertexArray);
}

// --- What is listed ---

void DrawList::Add(DrawItem* item) {
  item->m_Place = static_cast<int>(m_Items.size());
  item->m_Written = {};
  m_Items.push_back(item);
}

void DrawList::Remove(DrawItem* item) {
  // A hole is left so that the places of the other items stay right. CloseGaps removes it later
  // and numbers them anew, in the same order.
  m_Items[item->m_Place] = nullptr;
  item->m_Place = -1;
  m_HasGaps = true;
}

void DrawList::Add(Renderer* renderer) {
  // What they wrote before may have been overwritten by others since, so all of it is written
  // again.
  for (const auto& item : renderer->m_Items) item->m_Written = {};
  m_Renderers.Add(renderer, renderer->ObjectId());
}

void DrawList::Remove(Renderer* renderer) {
  m_Renderers.Remove(renderer->ObjectId());
}

bool DrawList::IsEmpty() {
  CloseGaps();
  return m_Items.empty() && m_Renderers.Entries().empty();
}

void DrawList::CloseGaps() {
  if (!m_HasGaps) return;
  std::erase(m_Items, nullptr);
  for (size_t i = 0; i < m_Items.size(); ++i) m_Items[i]->m_Place = static_cast<int>(i);
  m_HasGaps = false;
}

// --- What is seen ---

void DrawList::FindViews(const std::vector<Camera*>& cameras) {
  m_Views.clear();
  for (const Camera* camera : cameras) {
    // Both bounds start at the lower left corner and are widened by the other three, which gives
    // an upright box around the view even when the camera is turned. At the origin, with a size of
    // 5 and an aspect of 2, it goes from (-10, -5) to (10, 5).
    View view{camera->ViewportToWorld({0, 0, 0}), camera->ViewportToWorld({0, 0, 0}), camera->CullingMask};
    for (Vector2 corner : {Vector2(1, 0), Vector2(0, 1), Vector2(1, 1)}) {
      Vector2 place = camera->ViewportToWorld(Vector3(corner, 0));
      view.Min = glm::min(view.Min, place);
      view.Max = glm::max(view.Max, place);
    }
    m_Views.push_back(view);
  }
}

bool DrawList::IsInView(Renderer& renderer) const {
  float reach = renderer.Reach();
  // An infinite reach counts as in view without a look at layers or places.
  if (std::isinf(reach)) return true;
  const Matrix4& placement = renderer.Host()->LocalToWorld();
  // The reach is a radius in the object's space. The longer axis is taken so that the circle still
  // holds everything when the scales differ: 2 at a scale of 1 by 3 becomes 6.
  reach *= std::max(glm::length(Vector3(placement[0])), glm::length(Vector3(placement[1])));
  Vector2 center(placement[3]);
  int layer = renderer.DrawnLayer();
  return std::ranges::any_of(m_Views, [&](const View& view) {
    return view.Layers >> layer & 1 && center.x + reach > view.Min.x && center.x - reach < view.Max.x &&
           center.y + reach > view.Min.y && center.y - reach < view.Max.y;
  });
}

// --- Parts ---

void DrawList::CollectParts() {
  m_Parts.clear();
  m_VertexCount = 0;
  m_Statistics.RewrittenItems = 0;
  m_Plain = Material::Shared(Shader::Plain().Name);
  // The loop below follows each pointer without a check, so holes must be gone by now. Items come
  // before renderers, which also decides between equal orders in SortParts.
  CloseGaps();
  for (DrawItem* item : m_Items) AddPart(*item, item->m_Space);
  m_Renderers.Run([this](Component* component) {
    auto* renderer = static_cast<Renderer*>(component);
    if (!IsInView(*renderer)) {
      for (const auto& item : renderer->m_Items) item->m_Written = {};  // others take its place in the buffer
      return;
    }
    Guarded([renderer] { renderer->PrepareToDraw(); });  // one that fails is drawn as it was
    for (const auto& item : renderer->m_Items) AddPart(*item, renderer->Host());
  });
}

void DrawList::AddPart(DrawItem& item, const SceneObject* space) {
  const Geometry& geometry = item.Geometry;
  auto count = static_cast<uint32_t>(geometry.Vertices.size());
  if (count == 0) return;
  int placement = space ? space->PlacementVersion() : 0;
  DrawItem::Written& written = item.m_Written;
  // Parts lie in the buffer without gaps, so one that changes its count moves all that follow.
  // When the first item grows from 4 to 8 vertices, the second starts at 8 instead of 4 and is
  // written again, though nothing in it changed.
  if (written.Geometry != geometry.Version() || written.Placement != placement ||
      written.FirstVertex != m_VertexCount || written.VertexCount != count) {
    // WriteIndices compares only first vertex, count and kind. Indices of the item's own can
    // change while those stay the same, so the version has to tell.
    if (written.Geometry != geometry.Version() && !geometry.Indices.empty()) m_AreIndicesChanged = true;
    written.Geometry = geometry.Version();
    written.Placement = placement;
    written.FirstVertex = m_VertexCount;
    written.VertexCount = count;
    Write(item, space);
  }
  m_VertexCount += count;

  Material* material = item.Material;
  if (!material) material = m_Plain;
  Texture* texture = item.Texture;
  if (!texture) texture = material->MainTexture();
  // The box comes from the last write, which may have been frames ago; an unchanged item isn't
  // measured again.
  m_Parts.emplace_back(
      item.Order, &item,
      Look{material, texture, item.Properties, item.Clip, item.Opacity, item.Layer,
           static_cast<bool>(item.OnRender)},
      Run{written.FirstVertex, static_cast<uint32_t>(geometry.IndexCount()), geometry.Indices.empty()},
      written.Min, written.Max);
}

void DrawList::Write(DrawItem& item, const SceneObject* space) {
  ++m_Statistics.RewrittenItems;
  m_AreVerticesChanged = true;
  DrawItem::Written& written = item.m_Written;
  size_t end = written.FirstVertex + written.VertexCount;
  // At least doubles, so that a slowly growing scene seldom moves the memory: from 100, a need of
  // 120 gives 200.
  if (m_Vertices.size() < end) m_Vertices.resize(std::max(end, m_Vertices.size() * 2));
  Vertex* to = &m_Vertices[written.FirstVertex];
  static const Matrix4 world(1);
  // Vertices are brought into the world here, not in the shader. A batch has only one matrix, and
  // this lets items of different objects share it.
  const Matrix4& placement = space ? space->LocalToWorld() : world;
  const auto* column = reinterpret_cast<const Four*>(&placement);
  const Four x = column[0], y = column[1], z = column[2], origin = column[3];
  // Inside out at first, so the first vertex sets both bounds.
  Four min = Four{} + std::numeric_limits<float>::max(), max = -min;
  for (const Vertex& vertex : item.Geometry.Vertices) {
    Four position = x * vertex.Position.x + y * vertex.Position.y + z * vertex.Position.z + origin;
    min = position < min ? position : min;
    max = position > max ? position : max;
    *to = vertex;
    to->Position = {position[0], position[1], position[2]};
    // Puts back the palette place of the last frame. If ChoosePalette finds the same one again, it
    // needn't touch the vertices.
    to->Flash.A |= written.Palette;
    ++to;
  }
  written.Min = {min[0], min[1]};
  written.Max = {max[0], max[1]};

  const auto& limits = item.Geometry.UVLimits;
  // As long as no item has limits, the array stays empty and the shader gets the constant that
  // Upload sets.
  if (m_UVLimits.empty() && limits.empty()) return;
  m_UVLimits.resize(m_Vertices.size());
  auto firstLimit = m_UVLimits.begin() + written.FirstVertex;
  // Vertices without a limit of their own may use the whole texture, from 0 to 1.
  std::fill_n(firstLimit, written.VertexCount, Vector4(0, 0, 1, 1));
  std::copy_n(limits.begin(), std::min<size_t>(limits.size(), written.VertexCount), firstLimit);
}

void DrawList::SortParts() {
  // With the same number of parts, last frame's order is still a valid permutation and often still
  // sorted, so one pass of is_sorted replaces the sort. Otherwise it starts anew from the order of
  // collection.
  if (m_SortedParts.size() != m_Parts.size()) {
    m_SortedParts.resize(m_Parts.size());
    std::iota(m_SortedParts.begin(), m_SortedParts.end(), 0);
  }
  auto isBefore = [this](int a, int b) {
    auto order = m_Parts[a].Order <=> m_Parts[b].Order;
    // Equal orders fall back to the order of collection. As no two parts then are equal, std::sort
    // needn't be stable, and parts don't flicker between frames.
    return order == 0 ? a < b : order < 0;
  };
  if (!std::is_sorted(m_SortedParts.begin(), m_SortedParts.end(), isBefore))
    std::sort(m_SortedParts.begin(), m_SortedParts.end(), isBefore);
}

// --- Batches ---

void DrawList::AddToBatch(int place) {
  const Part& part = m_Parts[place];
  // The first part of a batch becomes FirstPart, each later one the Next of the part before. Parts
  // 4, 9 and 2 give a FirstPart of 4, then 4 to 9 and 9 to 2, which is the order in which they are
  // drawn.
  Batch& batch = ChooseBatch(part);
  (batch.PartCount++ ? m_Parts[batch.LastPart].Next : batch.FirstPart) = place;
  batch.LastPart = place;
  batch.IndexCount += part.Vertices.IndexCount;
  if (batch.Look.Material->Shader().HasPalette) ChoosePalette(batch, *part.Item);
}

// The last batch, or an earlier one when nothing that was drawn since lies below the part: the units of a
// battle stand one behind the other, each with a bar, and still share their draw calls.
DrawList::Batch& DrawList::ChooseBatch(const Part& part) {
  constexpr int MostComparisons = 200;
  // Limits the walk, which otherwise could compare each part with all before it. A batch counts
  // before its parts are looked at, so one with 201 parts ends the walk unless the part can join
  // it.
  int comparisons = 0;
  for (auto batch = m_Batches.rbegin(); batch != m_Batches.rend(); ++batch) {
    // Say a bar, a soldier and a second bar come in this order. The second bar joins the first
    // one's batch and is drawn before the soldier, which nobody sees unless the two overlap. That
    // is why the walk ends at the first batch that it overlaps.
    if (CanJoin(*batch, part.Look)) return *batch;
    comparisons += batch->PartCount;
    if (comparisons > MostComparisons || batch->Look.Layer != part.Look.Layer || batch->Look.HasOnRender ||
        Overlaps(*batch, part))
      break;
  }
  return m_Batches.emplace_back(Batch{part.Item, part.Look, -1, -1, 0, 0, 0, {}});
}

bool DrawList::CanJoin(const Batch& batch, const Look& look) const {
  // A faded part stays alone, since DrawFaded measures only the first part of its batch. One with
  // OnRender does too, as the callback may change the material. A batch with all its palettes
  // taken refuses even a part whose colours it has, because these are looked up only after it has
  // joined.
  const Look& present = batch.Look;
  return present.Material == look.Material && present.Texture == look.Texture &&
         present.Layer == look.Layer && present.Clip == look.Clip && present.Opacity >= 1 &&
         look.Opacity >= 1 && !present.HasOnRender && !look.HasOnRender &&
         AreAlike(present.Properties, look.Properties, look.Material->Shader().HasPalette) &&
         batch.Palettes.size() < MaxPalettes;
}

bool DrawList::Overlaps(const Batch& batch, const Part& part) const {
  for (int i = batch.FirstPart; i >= 0; i = m_Parts[i].Next) {
    const Part& other = m_Parts[i];
    // Strict comparisons: boxes that only touch, such as 0 to 1 and 1 to 2, don't overlap, so
    // neighbouring tiles don't end the walk.
    if (part.Min.x < other.Max.x && other.Min.x < part.Max.x && part.Min.y < other.Max.y &&
        other.Min.y < part.Max.y)
      return true;
  }
  return false;
}

// Tells the item's vertices the place, in its batch, of the three colours that it is drawn with.
void DrawList::ChoosePalette(Batch& batch, DrawItem& item) {
  Palette palette;
  for (int i = 0; i < PaletteColors; ++i) {
    const ShaderValue* value = FindValue(item.Properties, *batch.Look.Material, PaletteNames[i]);
    const Vector4* color = value ? std::get_if<Vector4>(value) : nullptr;
    // A colour that neither the item nor the material has, or that isn't a vector, is white.
    palette.Colors[i] = color ? *color : Vector4(1);
  }
  auto present = std::find(batch.Palettes.begin(), batch.Palettes.end(), palette);
  // Below MaxPalettes, because CanJoin lets nothing into a batch that has that many.
  auto place = static_cast<uint8_t>(present - batch.Palettes.begin());
  if (present == batch.Palettes.end()) batch.Palettes.push_back(palette);
  DrawItem::Written& written = item.m_Written;
  if (written.Palette == place) return;
  written.Palette = place;
  for (uint32_t i = 0; i < written.VertexCount; ++i) {
    uint8_t& marks = m_Vertices[written.FirstVertex + i].Flash.A;
    // Flash.A holds two things: the silhouette mark, which belongs to the geometry and stays, and
    // the palette's place, which is replaced. Just adding the new bits would mix them with the old
    // place.
    marks = static_cast<uint8_t>((marks & Vertex::IsSilhouette) | place);
  }
  m_AreVerticesChanged = true;
}

void DrawList::WriteIndices() {
  // m_Layout remembers the runs in the order in which the index buffer has them. Each part is in
  // exactly one batch, so the walk below visits as many runs as there are parts.
  if (m_Layout.size() != m_Parts.size()) m_AreIndicesChanged = true;
  m_Layout.resize(m_Parts.size());
  auto run = m_Layout.begin();
  size_t count = 0;
  for (Batch& batch : m_Batches) {
    // Batches are made anew in each frame, so they need this even when the index buffer stays as
    // it is.
    batch.FirstIndex = count;
    count += batch.IndexCount;
    for (int i = batch.FirstPart; i >= 0; i = m_Parts[i].Next, ++run) {
      if (*run == m_Parts[i].Vertices) continue;
      *run = m_Parts[i].Vertices;
      m_AreIndicesChanged = true;
    }
  }
  if (!m_AreIndicesChanged) return;
  m_Indices.clear();
  // SendToBuffer sends the whole capacity. Powers of two keep that size steady while the count
  // varies: 700 and 900 indices both take 1024.
  m_Indices.reserve(std::bit_ceil(count));
  for (const Batch& batch : m_Batches) {
    for (int i = batch.FirstPart; i >= 0; i = m_Parts[i].Next) {
      const auto [firstVertex, indexCount, isQuads] = m_Parts[i].Vertices;
      if (isQuads) {
        // Six indices stand for four vertices. 12 indices from vertex 8 cover the vertices 8 to
        // 15, and the first quad becomes 8, 9, 10 and 8, 10, 11.
        for (uint32_t corner = firstVertex, end = corner + indexCount / 6 * 4; corner < end; corner += 4)
          for (uint32_t offset : {0, 1, 2, 0, 2, 3}) m_Indices.push_back(corner + offset);
      } else {
        const Geometry& geometry = m_Parts[i].Item->Geometry;
        // AddPart leaves out items without vertices, so this doesn't wrap around. An index beyond
        // the item's own vertices becomes the last of them instead of reaching into the next
        // item's.
        auto last = static_cast<uint32_t>(geometry.Vertices.size()) - 1;
        for (uint16_t index : geometry.Indices)
          m_Indices.push_back(firstVertex + std::min<uint32_t>(index, last));
      }
    }
  }
}

// --- Drawing ---

void DrawList::Upload() {
  if (!m_VertexArray) {
    GLuint buffers[3];
    glGenBuffers(3, buffers);
    m_VertexBuffer = buffers[0], m_LimitBuffer = buffers[1], m_IndexBuffer = buffers[2];
    glGenVertexArrays(1, &m_VertexArray);
    glBindVertexArray(m_VertexArray);
    // The vertex array remembers this binding, so later uploads of indices need only the vertex
    // array bound. It doesn't remember GL_ARRAY_BUFFER, which therefore is bound again before each
    // upload of vertices.
    glBindBuffer(GL_ELEMENT_ARRAY_BUFFER, m_IndexBuffer);
    glBindBuffer(GL_ARRAY_BUFFER, m_VertexBuffer);
    auto attribute = [](int number, int size, GLenum type, size_t offset) {
      glEnableVertexAttribArray(number);
      // Bytes are normalized: 255 arrives in the shader as 1.
      glVertexAttribPointer(number, size, type, type == GL_UNSIGNED_BYTE, sizeof(Vertex),
                            reinterpret_cast<const void*>(offset));
    };
    attribute(0, 3, GL_FLOAT, offsetof(Vertex, Position));
    attribute(1, 2, GL_FLOAT, offsetof(Vertex, UV));
    attribute(2, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, Color));
    attribute(3, 4, GL_UNSIGNED_BYTE, offsetof(Vertex, Flash));
    // Applies to all vertices as long as the array for attribute 4 is off: the whole texture.
    glVertexAttrib4f(4, 0, 0, 1, 1);
  }
  glBindVertexArray(m_VertexArray);
  if (m_AreVerticesChanged) {
    glBindBuffer(GL_ARRAY_BUFFER, m_VertexBuffer);
    SendToBuffer(GL_ARRAY_BUFFER, m_Vertices);
    if (!m_UVLimits.empty()) {
      // Sending the vertices may have lengthened their vector. The limits must be as many, since
      // both are read with the same index.
      m_UVLimits.resize(m_Vertices.size());
      glBindBuffer(GL_ARRAY_BUFFER, m_LimitBuffer);
      SendToBuffer(GL_ARRAY_BUFFER, m_UVLimits);
      glEnableVertexAttribArray(4);
      glVertexAttribPointer(4, 4, GL_FLOAT, false, 0, nullptr);
    }
    m_AreVerticesChanged = false;
  }
  if (m_AreIndicesChanged) {
    SendToBuffer(GL_ELEMENT_ARRAY_BUFFER, m_Indices);
    m_AreIndicesChanged = false;
  }
}

void DrawList::Draw(uint32_t framebuffer, int width, int height) {
  std::vector<Camera*> cameras = Camera::All();
  FindViews(cameras);
  CollectParts();
  SortParts();
  m_Batches.clear();
  for (int place : m_SortedParts) AddToBatch(place);
  WriteIndices();
  Upload();
  m_Statistics.DrawCalls = 0;

  // Everything is multiplied by its alpha already.
  glEnable(GL_BLEND);
  glBlendFunc(GL_ONE, GL_ONE_MINUS_SRC_ALPHA);
  // Cameras with a target texture go first, so that what the screen shows of these textures is
  // from this frame.
  for (Camera* camera : cameras) {
    Texture* target = camera->Target;
    if (!target) continue;
    glBindFramebuffer(GL_FRAMEBUFFER, target->PrepareTarget());
    glClearColor(0, 0, 0, 0);
    glClear(GL_COLOR_BUFFER_BIT);
    DrawCamera(*camera, target->Width(), target->Height());
  }
  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  glClearColor(0, 0, 0, 1);
  glClear(GL_COLOR_BUFFER_BIT);
  for (Camera* camera : cameras)
    if (!camera->Target) DrawCamera(*camera, width, height);
  DrawAboveAll(width, height);
}

void DrawList::DrawCamera(const Camera& camera, int width, int height) {
  // Edges are rounded, not sizes, so that neighbouring viewports meet without a gap or an overlap.
  // With a width of 101, the halves are 0 to 51 and 51 to 101.
  auto edge = [](float fraction, int size) {
    return static_cast<int>(std::lround(fraction * static_cast<float>(size)));
  };
  int left = edge(camera.Viewport.X, width), bottom = edge(camera.Viewport.Y, height);
  int right = edge(camera.Viewport.Right(), width), top = edge(camera.Viewport.Top(), height);
  if (right <= left || top <= bottom) return;
  glViewport(left, bottom, right - left, top - bottom);
  glScissor(left, bottom, right - left, top - bottom);
  // glClear ignores the viewport but obeys the scissor, so this keeps the clear below inside the
  // camera's part of the target.
  glEnable(GL_SCISSOR_TEST);
  if (Color color = camera.ClearColor; color.A > 0) {
    // Multiplied by its alpha, as all that is blended over it.
    glClearColor(color.R * color.A, color.G * color.A, color.B * color.A, color.A);
    glClear(GL_COLOR_BUFFER_BIT);
  }
  Matrix4 worldToClip = camera.WorldToClip();
  // AboveAll is -1, by which a mask can't be shifted, so it is ruled out before the mask is asked.
  for (const Batch& batch : m_Batches)
    if (int layer = batch.Look.Layer; layer != DrawItem::AboveAll && (camera.CullingMask >> layer & 1))
      Guarded([&] { DrawBatch(batch, worldToClip); });
  // Left on, it would cut the clear of the next target down to this camera's viewport.
  glDisable(GL_SCISSOR_TEST);
}

void DrawList::DrawAboveAll(int width, int height) {
  glViewport(0, 0, width, height);
  Matrix4 pixelsToClip = glm::ortho(0.f, static_cast<float>(width), 0.f, static_cast<float>(height));
  for (const Batch& batch : m_Batches)
    if (batch.Look.Layer == DrawItem::AboveAll) Guarded([&] { DrawBatch(batch, pixelsToClip); });
}

void DrawList::DrawBatch(const Batch& batch, const Matrix4& worldToClip) {
  // At an opacity of 0 or less nothing is drawn, and OnRender doesn't run either.
  if (batch.Look.Opacity >= 1)
    DrawOpaque(batch, worldToClip);
  else if (batch.Look.Opacity > 0)
    DrawFaded(batch, worldToClip);
}

// First by itself into a texture, which then is laid over the screen.
void DrawList::DrawFaded(const Batch& batch, const Matrix4& worldToClip) {
  // The caller may be drawing to the screen or to a camera's texture, so the current framebuffer
  // is asked for and bound again below.
  GLint framebuffer = 0;
  glGetIntegerv(GL_FRAMEBUFFER_BINDING, &framebuffer);
  PixelArea view;
  // Writes four numbers from Left on, so the fields of PixelArea must stay in the order left,
  // bottom, width, height.
  glGetIntegerv(GL_VIEWPORT, &view.Left);
  const Part& part = m_Parts[batch.FirstPart];
  PixelArea area = AreaInView(part.Min, part.Max, worldToClip, view);
  if (area.Width <= 0 || area.Height <= 0) return;
  // Reaches from 0 to the view's right and upper edges, so a pixel has the same coordinates here
  // as on the real target and the viewport can stay. A view 700 wide that begins at 100 needs a
  // width of 800.
  int width = view.Left + view.Width, height = view.Bottom + view.Height;
  if (!m_FadeTarget || m_FadeTarget->Width() != width || m_FadeTarget->Height() != height) {
    DestroyNow(m_FadeTarget);
    m_FadeTarget = Texture::CreateTarget(width, height);
  }

  // Clearing, drawing and laying over all stay within the item's box, which saves filling the rest
  // of the view. DrawAboveAll doesn't turn the test on, so it happens here.
  glEnable(GL_SCISSOR_TEST);
  glScissor(area.Left, area.Bottom, area.Width, area.Height);
  glBindFramebuffer(GL_FRAMEBUFFER, m_FadeTarget->PrepareTarget());
  glClearColor(0, 0, 0, 0);
  glClear(GL_COLOR_BUFFER_BIT);
  DrawOpaque(batch, worldToClip);

  glBindFramebuffer(GL_FRAMEBUFFER, framebuffer);
  const ShaderProgram& program = ShaderProgram::Of(*Shader::Find("Fade"), false);
  glUseProgram(program.Id);
  BindTexture(0, m_FadeTarget);
  glUniform1f(glGetUniformLocation(program.Id, "_Opacity"), batch.Look.Opacity);
  glDrawArrays(GL_TRIANGLE_STRIP, 0, 4);
  ++m_Statistics.DrawCalls;
  // Back to the box that DrawCamera set, for the batches that follow.
  glScissor(view.Left, view.Bottom, view.Width, view.Height);
}

void DrawList::DrawOpaque(const Batch& batch, const Matrix4& worldToClip) {
  // The first item speaks for the whole batch: CanJoin saw to it that clip and properties agree,
  // but for the palette colours.
  const DrawItem& item = *batch.First;
  // Has to run before the parameters are read from the material, or its changes would come too
  // late for this call.
  if (item.OnRender) item.OnRender(*batch.Look.Material);
  const ShaderProgram& program = ShaderProgram::Of(batch.Look.Material->Shader(), item.Clip != nullptr);
  glUseProgram(program.Id);
  glUniformMatrix4fv(program.WorldToClip, 1, false, &worldToClip[0][0]);
  if (item.Clip) SetClip(program, item.Clip);
  SetParameters(program, batch);
  // The last argument is an offset in bytes into the bound index buffer: a FirstIndex of 6 is 24.
  glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(batch.IndexCount), GL_UNSIGNED_INT,
                 reinterpret_cast<const void*>(batch.FirstIndex * sizeof(uint32_t)));
  ++m_Statistics.DrawCalls;
}

// The shader gets each region as a square from -1 to 1.
void DrawList::SetClip(const ShaderProgram& program, const ClipRegion* clip) {
  // A region that isn't there has everything in its middle.
  Matrix4 matrices[MaxClipRegions] = {Matrix4(0), Matrix4(0), Matrix4(0), Matrix4(0)};
  Vector2 sharpness[MaxClipRegions] = {Vector2(1), Vector2(1), Vector2(1), Vector2(1)};
  // Goes from the innermost region outwards, for at most MaxClipRegions of them.
  for (int i = 0; clip && i < MaxClipRegions; ++i, clip = clip->Outer) {
    // A region without a size would divide by zero.
    Vector2 half = glm::max(clip->Size * 0.5f, Vector2(0.0001f));
    Matrix4 toSquare = glm::scale(Matrix4(1), Vector3(1.f / half, 1));
    // Moves the centre to 0, then scales. With a centre at x = 10 and a width of 40, x = 30
    // becomes (30 - 10) / 20 = 1, the right edge.
    matrices[i] = glm::translate(toSquare, Vector3(-clip->Center, 0)) * clip->WorldToPanel;
    // How often the soft edge fits into half the size: 20 with a softness of 4 gives 5. The lower
    // bound turns a softness of 0 into 100000, a hard edge, instead of a division by zero.
    sharpness[i] = half / glm::max(clip->Softness, half * 0.00001f);
  }
  glUniformMatrix4fv(program.ClipMatrices, MaxClipRegions, false, &matrices[0][0][0]);
  // Two regions share one vec4, hence half the count.
  glUniform4fv(program.ClipSharpness, MaxClipRegions / 2, &sharpness[0][0]);
}

void DrawList::SetParameters(const ShaderProgram& program, const Batch& batch) {
  for (const ShaderProgram::Uniform& uniform : program.Uniforms) {
    // A value that is absent or of another type than the uniform gives way to the uniform's
    // default, or to the white texture. Each uniform is set in every call, so nothing is left over
    // from the batch before.
    const ShaderValue* value = FindValue(batch.First->Properties, *batch.Look.Material, uniform.Name);
    if (uniform.TextureUnit >= 0) {
      const Ref<Texture>* texture = value ? std::get_if<Ref<Texture>>(value) : nullptr;
      // The main texture comes from the batch's look, where an item's own texture has already
      // replaced the material's.
      BindTexture(uniform.TextureUnit, uniform.Name == MainTextureName && batch.Look.Texture
                                           ? batch.Look.Texture
                                       : texture ? texture->Get()
                                                 : nullptr);
    } else if (uniform.IsFloat) {
      const float* number = value ? std::get_if<float>(value) : nullptr;
      glUniform1f(uniform.Location, number ? *number : uniform.Default.x);
    } else {
      const Vector4* vector = value ? std::get_if<Vector4>(value) : nullptr;
      glUniform4fv(uniform.Location, 1, &(vector ? *vector : uniform.Default)[0]);
    }
  }
  // Sends the colours of all palettes in a row, three for each, so the place p in a vertex means
  // the colours from 3 * p on.
  if (program.Palette >= 0)
    glUniform4fv(program.Palette, static_cast<GLsizei>(batch.Palettes.size()) * PaletteColors,
                 &batch.Palettes[0].Colors[0][0]);
}

}  // namespace engine
