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
  struct Palette {
    Vector4 Colors[3];
    bool operator==(const Palette&) const = default;
  };
  // An item that has something to draw.
  struct Part {
    DrawItem* Item;
    uint32_t FirstVertex, IndexCount;
    Vector2 Min, Max;  // the box around it, in the world
    int Next;          // in its batch, or -1
  };
  // What goes out in one draw call.
  struct Batch {
    const DrawItem* First;
    engine::Material* Material;
    engine::Texture* Texture;
    int FirstPart, LastPart, PartCount;
    size_t FirstIndex, IndexCount;
    std::vector<Palette> Palettes;
  };

  void Sort();
  void Number();
  void BuildParts();
  void Write(DrawItem& item);
  void AddToBatch(const Part& part);
  Batch& ChooseBatch(const Part& part, Material* material, Texture* texture);
  bool CanJoin(const Batch& batch, const DrawItem& item, const Material* material,
               const Texture* texture) const;
  bool Overlaps(const Batch& batch, const Part& part) const;
  void ChoosePalette(Batch& batch, DrawItem& item);
  void WriteIndices();
  void Upload();

  void DrawCamera(const Camera& camera, int width, int height);
  void DrawAboveAll(int width, int height);
  void DrawBatch(const Batch& batch, const Matrix4& worldToClip);
  void SetClip(const ShaderProgram& program, const ClipRegion* clip);
  void SetParameters(const ShaderProgram& program, const Batch& batch);

  std::vector<Entry> m_Entries;
  bool m_HasGaps = false;
  ComponentList m_Renderers;
  Material* m_Plain = nullptr;
  std::vector<Part> m_Parts;
  std::vector<Batch> m_Batches;

  // The buffers as the graphics card has them, except for what has changed.
  std::vector<Vertex> m_Vertices;
  std::vector<Vector4> m_UVLimits;  // empty while nothing has any
  std::vector<uint32_t> m_Indices;
  size_t m_VertexCount = 0;  // the used part
  // Which vertices the indices name, to see whether that has changed.
  struct Run {
    uint32_t FirstVertex, IndexCount;
    bool IsQuads;
    bool operator==(const Run&) const = default;
  };
  std::vector<Run> m_Layout, m_NewLayout;
  bool m_AreVerticesChanged = false, m_AreIndicesChanged = false;
  uint32_t m_VertexArray = 0, m_VertexBuffer = 0, m_LimitBuffer = 0, m_IndexBuffer = 0;

  DrawStatistics m_Statistics;
};

}  // namespace engine
