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

  bool IsEmpty();
  // What all cameras see: first those with a target texture, then those that share the screen.
  void Draw(uint32_t framebuffer, int width, int height);
  const DrawStatistics& Statistics() const { return m_Statistics; }

 private:
  struct Palette {
    Vector4 Colors[3];
    bool operator==(const Palette&) const = default;
  };
  // Which vertices the indices name.
  struct Run {
    uint32_t FirstVertex, IndexCount;
    bool IsQuads;
    bool operator==(const Run&) const = default;
  };
  // What an item shares with those that go out in the same draw call.
  struct Look {
    engine::Material* Material;
    engine::Texture* Texture;
    const PropertyBlock* Properties;
    const ClipRegion* Clip;
    float Opacity;
    int Layer;
    bool HasOnRender;
  };
  // An item that has something to draw, with all that is asked when the draw calls are made: the items
  // themselves lie far apart in memory, and each is visited only once in a frame.
  struct Part {
    DrawOrder Order;
    DrawItem* Item;
    DrawList::Look Look;
    Run Vertices;
    Vector2 Min, Max;  // the box around it, in the world
    int Next = -1;     // in its batch
  };
  // What goes out in one draw call.
  struct Batch {
    const DrawItem* First;
    DrawList::Look Look;
    int FirstPart, LastPart, PartCount;
    size_t FirstIndex, IndexCount;
    std::vector<Palette> Palettes;
  };

  // What a camera sees: a box in the world, and the layers in it.
  struct View {
    Vector2 Min, Max;
    uint32_t Layers;
  };

  void CloseGaps();
  void FindViews(const std::vector<Camera*>& cameras);
  bool IsInView(Renderer& renderer) const;
  void CollectParts();
  void AddPart(DrawItem& item, const SceneObject* space);
  void Write(DrawItem& item, const SceneObject* space);
  void SortParts();
  void AddToBatch(int place);
  Batch& ChooseBatch(const Part& part);
  bool CanJoin(const Batch& batch, const Look& look) const;
  bool Overlaps(const Batch& batch, const Part& part) const;
  void ChoosePalette(Batch& batch, DrawItem& item);
  void WriteIndices();
  void Upload();

  void DrawCamera(const Camera& camera, int width, int height);
  void DrawAboveAll(int width, int height);
  void DrawBatch(const Batch& batch, const Matrix4& worldToClip);
  void DrawFaded(const Batch& batch, const Matrix4& worldToClip);
  void DrawOpaque(const Batch& batch, const Matrix4& worldToClip);
  void SetClip(const ShaderProgram& program, const ClipRegion* clip);
  void SetParameters(const ShaderProgram& program, const Batch& batch);

  std::vector<DrawItem*> m_Items;  // none where one has gone
  bool m_HasGaps = false;
  ComponentList m_Renderers;  // they bring their own items
  std::vector<View> m_Views;
  Material* m_Plain = nullptr;
  std::vector<Part> m_Parts;       // as their vertices lie in the buffer
  std::vector<int> m_SortedParts;  // their places, in draw order
  std::vector<Batch> m_Batches;

  // The buffers as the graphics card has them, except for what has changed.
  std::vector<Vertex> m_Vertices;
  std::vector<Vector4> m_UVLimits;  // empty while nothing has any
  std::vector<uint32_t> m_Indices;
  size_t m_VertexCount = 0;   // the used part
  std::vector<Run> m_Layout;  // what the indices were made from
  bool m_AreVerticesChanged = false, m_AreIndicesChanged = false;
  Ref<Texture> m_FadeTarget;  // made when something fades
  uint32_t m_VertexArray = 0, m_VertexBuffer = 0, m_LimitBuffer = 0, m_IndexBuffer = 0;

  DrawStatistics m_Statistics;
};

}  // namespace engine
