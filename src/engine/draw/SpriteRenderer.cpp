/*
 * Turns a sprite into one textured quad, and builds it again only when the sprite, the colour or
 * the flip differs from what was drawn last.
 */
#include "engine/draw/SpriteRenderer.h"

#include "engine/core/Class.h"

namespace engine {

REGISTER(SpriteRenderer)

engine::Bounds SpriteRenderer::Bounds() const {
  const engine::Sprite* sprite = Sprite;
  if (!sprite) return {Host()->Position(), Vector3(0)};
  engine::Bounds bounds = sprite->Bounds();
  if (FlipX) bounds.Center.x = -bounds.Center.x;
  return ToWorld(bounds);
}

void SpriteRenderer::OnDraw() {
  if (!Sprite && Atlas) Sprite = Atlas->Find(SpriteName);
  const engine::Sprite* sprite = Sprite;
  // The 0 for no sprite differs from the initial -1, so the first call gets past the comparison
  // even then.
  int id = sprite ? sprite->ObjectId() : 0;
  if (id == m_DrawnSprite && Color == m_DrawnColor && FlipX == m_DrawnFlipX) return;
  m_DrawnSprite = id;
  m_DrawnColor = Color;
  m_DrawnFlipX = FlipX;

  DrawItem& item = Item();
  item.Geometry.Clear();
  item.Texture = sprite ? sprite->Texture() : nullptr;
  if (!sprite) return;
  Rect area = sprite->Area(), uv = sprite->UV();
  if (FlipX) {
    // Mirrored about the object's origin: an area from 1 to 3 now starts at -3.
    area.X = -area.Right();
    uv = {uv.Right(), uv.Y, -uv.Width, uv.Height};
  }
  item.Geometry.AddQuad(area, uv, Color.ToBytes());
}

}  // namespace engine
