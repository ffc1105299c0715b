/*
 * Draws a glow with a second widget on a child object, which repeats the quads of the original
 * one, widened by some room on every side. The effect creates that widget when it is first enabled
 * and calls Light in each update to pass on size, strength and colour. Changes of the original's
 * vertices, or a size that outgrows the room, have the quads built anew through Fill.
 */
#include "engine/ui/GlowEffect.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/draw/Material.h"
#include "engine/draw/Texture.h"

namespace engine::ui {

REGISTER(GlowEffect)
REGISTER(GlowEffectInstance)

void GlowEffect::OnEnable() {
  if (!Find<Widget>()) return;
  if (!m_Glow) {
    // Made once and kept; disabling only switches its object off. Follow must come before Light,
    // which needs the effect and the original.
    m_Glow = SceneObject::Create("Glow", Host())->Add<GlowEffectInstance>();
    m_Glow->Follow(this);
  }
  m_Glow->Host()->SetActive(true);
  m_Glow->Light();
}

void GlowEffect::OnDisable() {
  if (m_Glow) m_Glow->Host()->SetActive(false);
}

void GlowEffect::Blink(float duration, float minGlowSize, float maxGlowSize) {
  // A blink that has begun keeps its times and sizes; further calls change nothing.
  if (m_HalfPeriod > 0) return;
  m_HalfPeriod = duration;
  m_Smallest = minGlowSize;
  m_Largest = maxGlowSize > 0 ? maxGlowSize : GlowSize;
  m_Since = Clock::RealTime();
}

float GlowEffect::PresentSize() const {
  if (m_HalfPeriod <= 0) return GlowSize;
  // Runs from 0 to 2, up in the first half and down in the second: with a duration of 0.5, after
  // 0.75 seconds it is 1.5, halfway down again.
  const auto turn = static_cast<float>(std::fmod((Clock::RealTime() - m_Since) / m_HalfPeriod, 2));
  return glm::mix(m_Smallest, m_Largest, turn < 1 ? turn : 2 - turn);
}

void GlowEffect::OnUpdate() {
  if (m_Glow) m_Glow->Light();
}

// --- What is drawn ---

void GlowEffectInstance::Follow(GlowEffect* effect) {
  m_Effect = effect;
  m_Original = effect->Get<Widget>();
  m_Original->OnVerticesChanged += {this, [this] { MarkChanged(); }};
  SetMaterial(engine::Material::Shared("Image/GlowShader"));
}

void GlowEffectInstance::Light() {
  constexpr float ofShader = 25;
  const float size = m_Effect->PresentSize();
  // One below the original, so that without an offset the two have different depths.
  SetDepth(m_Original->Depth() - 1 + m_Effect->LayerOffset);
  SetVisible(size > 0 && m_Effect->GlowStrengh > 0);
  engine::Material& light = *OwnMaterial();
  light.SetFloat("_GlowStrength", m_Effect->GlowStrengh / ofShader);
  // Converted from units to pixels of the texture, with the ratio that Fill found last.
  light.SetFloat("_GlowSize", size * m_PixelsInUnit);
  light.SetColor("_GlowColor", m_Effect->GlowColor);
  // The room never shrinks. A size of 10 makes it 20, and only a size above 20 leads to the next
  // rebuild.
  if (size <= m_Room) return;
  m_Room = 2 * size;  // so that it is not built anew while it grows
  MarkChanged();
}

Rect GlowEffectInstance::Area() const {
  if (!m_Original) return Widget::Area();
  const Rect area = m_Original->Area();
  // The room is added on both sides, hence twice to width and height.
  return {area.X - m_Room, area.Y - m_Room, area.Width + 2 * m_Room, area.Height + 2 * m_Room};
}

engine::Texture* GlowEffectInstance::DrawnTexture() const {
  return m_Original ? m_Original->Drawn().Texture.Get() : nullptr;
}

void GlowEffectInstance::Fill(Geometry& geometry) {
  if (!m_Original || !m_Original->IsShown() || !DrawnTexture()) return;
  const Geometry& original = m_Original->Drawn().Geometry;
  if (!original.Indices.empty()) return;  // cut or bent: its edges are not those of the picture
  const Vector2 pixels(DrawnTexture()->Width(), DrawnTexture()->Height());
  const engine::Color color(1, 1, 1, FinalAlpha());
  // Four vertices make a quad, and the first and third are opposite corners.
  for (size_t i = 0; i + 3 < original.Vertices.size(); i += 4) {
    const Vertex &lower = original.Vertices[i], &upper = original.Vertices[i + 2];
    const Vector2 size = Vector2(upper.Position - lower.Position), part = upper.UV - lower.UV;
    // An empty or reversed quad gets no glow; the size is a divisor below.
    if (size.x <= 0 || size.y <= 0) continue;
    m_PixelsInUnit = std::abs(part.x) * pixels.x / size.x;
    // The room in texture coordinates, so that the picture keeps its scale within the larger quad:
    // 0.5 across 100 units with a room of 20 gives 0.1 more on each side.
    const Vector2 more = part / size * m_Room;
    geometry.AddQuad(
        {lower.Position.x - m_Room, lower.Position.y - m_Room, size.x + 2 * m_Room, size.y + 2 * m_Room},
        {lower.UV.x - more.x, lower.UV.y - more.y, part.x + 2 * more.x, part.y + 2 * more.y},
        color.ToBytes());
    // A mirrored picture has its coordinates the other way round, so the smaller and the larger
    // are sorted out first.
    const Vector2 first = glm::min(lower.UV, upper.UV), last = glm::max(lower.UV, upper.UV);
    // The range of the original without the room, once for each of the four vertices just added.
    geometry.UVLimits.insert(geometry.UVLimits.end(), 4, {first, last});
  }
}

}  // namespace engine::ui
