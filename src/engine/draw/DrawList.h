#pragma once

#include "engine/draw/DrawItem.h"
#include "engine/scene/ComponentList.h"

namespace engine {

class Camera;
class Renderer;
class ShaderProgram;

// What the last drawing took.
struct DrawStatistics {
  int DrawCalls = 0;
  int RewrittenItems = 0;  // those that had changed or moved
};

// Everything that is on the screen, in draw order, and its way to the graphics card.
class DrawList {
 public:
  static DrawList& Get();
  ~DrawList();

  void Add(DrawItem* item);
  void Remove(DrawItem* item);
  void Add(Renderer* renderer);
  void Remove(Renderer* renderer);

  // What all cameras see: first those with a target texture, then those that share the screen.
  void Draw(uint32_t framebuffer, int width, int height);
  const DrawStatistics& Statistics() const { return m_Statistics; }

 private:
  struct Entry {
    DrawOrder Order;
    DrawItem* Item;
  };
  // Neighbours that go out in one draw call.
  struct Batch {
    const DrawItem* First;
    engine::Material* Material;
    engine::Texture* Texture;
    uint32_t FirstIndex, IndexCount;
    size_t FirstPalette, PaletteEnd;  // in m_Palettes
  };
  struct Palette {
    Vector4 Colors[3];
    bool operator==(const Palette&) const = default;
  };

  void Sort();
  void Number();
  void BuildBatches();
  bool CanJoin(const Batch& batch, const DrawItem& item, const Material* material,
               const Texture* texture) const;
  uint8_t ChoosePalette(const DrawItem& item);
  void StartBatch(const DrawItem& item, Material* material, Texture* texture, uint32_t firstIndex);
  void Write(DrawItem& item);
  void WriteIndices(const DrawItem& item);
  void Upload();

  void DrawCamera(const Camera& camera, int width, int height);
  void DrawBatch(const Batch& batch, const Matrix4& worldToClip);
  void SetClip(const ShaderProgram& program, const ClipRegion* clip);
  void SetParameters(const ShaderProgram& program, const Batch& batch);

  std::vector<Entry> m_Entries;
  bool m_HasGaps = false;
  ComponentList m_Renderers;
  std::vector<Batch> m_Batches;
  std::vector<Palette> m_Palettes;

  // The buffers as the graphics card has them, except for what has changed.
  std::vector<Vertex> m_Vertices;
  std::vector<Vector4> m_UVLimits;  // empty while nothing has any
  std::vector<uint32_t> m_Indices;
  bool m_AreVerticesChanged = false, m_AreIndicesChanged = false;
  size_t m_VertexCount = 0, m_IndexCount = 0;  // the used part
  uint32_t m_VertexArray = 0, m_VertexBuffer = 0, m_LimitBuffer = 0, m_IndexBuffer = 0;

  DrawStatistics m_Statistics;
};

}  // namespace engine
