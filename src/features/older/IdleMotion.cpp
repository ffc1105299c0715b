/*
 * Drives small idle effects: flip-book drawings, a scrolling texture, and things that begin after
 * a random delay. The first two count time in OnUpdate, while the delayed ones hold their targets
 * in OnStart and let a routine call Begin later.
 */
#include "features/older/IdleMotion.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/core/Format.h"
#include "engine/draw/Atlas.h"
#include "engine/tween/ClipPlayer.h"
#include "engine/ui/Image.h"
#include "engine/ui/Sprite.h"
#include "foundation/RandomUtil.h"

namespace game {

// --- Frames ---

void FrameAnim::OnStart() {
  if (autoPlay) Play();
}

void FrameAnim::Play() {
  // The map sorts by number, so "tree-10" follows "tree-2", which sorting by name would turn
  // round. Names without a number after the prefix get -1 and are left out.
  std::map<int, std::string> byNumber;
  for (const auto& [name, atlas] : engine::Atlas::Drawings())
    if (name.starts_with(Frames))
      if (int number = engine::ParseNumber(name.substr(Frames.size()), -1); number >= 0)
        byNumber[number] = name;
  m_Frames.clear();
  for (const auto& [number, name] : byNumber) m_Frames.push_back(name);
  // Play during play renews the list but keeps the place; after Pause it starts again from the
  // first drawing.
  if (m_Frames.empty() || std::exchange(m_IsPlaying, true)) return;
  m_Place = 0;
  ShowFrame();
}

void FrameAnim::ShowFrame() {
  // A speed below 1 counts as 1, so the division can't fail.
  m_Left = 1.f / static_cast<float>(std::max(speed, 1));
  Get<engine::ui::Sprite>()->SetSpriteName(m_Frames[m_Place]);
}

void FrameAnim::OnUpdate() {
  if (!m_IsPlaying) return;
  m_Left -= engine::Clock::FrameTime();
  if (m_Left > 0) return;
  // One step per update at most: a long frame delays the drawings but skips none.
  m_Place = (m_Place + 1) % m_Frames.size();
  ShowFrame();
}

// --- A texture ---

void ScrollingWidgetTexture::OnStart() {
  // Without Repeat, a part that runs over the texture's edge wouldn't show its other side.
  if (ApplyTexture && ApplyTexture->Texture()) ApplyTexture->Texture()->SetWrap(engine::TextureWrap::Repeat);
}

void ScrollingWidgetTexture::OnUpdate() {
  if (!ApplyTexture) return;
  engine::Rect part = ApplyTexture->UV();
  const engine::Vector2 way = TextureUvVector * engine::Clock::RealFrameTime();
  // With a wrap of 1, 0.98 + 0.05 becomes 0.03, so the offset stays small however long it runs.
  part.X = std::fmod(part.X + way.x, WrapTextureU);
  part.Y = std::fmod(part.Y + way.y, WrapTextureV);
  ApplyTexture->SetUV(part);
}

// --- What begins later ---

void Delayed::OnStart() {
  // Without a delay, Hold is left out too.
  if (MaxDelaySeconds <= 0) return Begin();
  Hold();
  StartRoutine(Wait(RandomUtil::Range(MinDelaySeconds, MaxDelaySeconds)));
}

engine::Routine Delayed::Wait(float seconds) {
  co_await engine::Seconds(seconds);
  Begin();
}

void DelayedAnimations::Hold() {
  for (const auto& player : Animations) player->Stop();
}

void DelayedAnimations::Begin() {
  for (const auto& player : Animations) player->Play();
}

void DelayedSceneObjectsToggle::Switch(bool isOn) const {
  for (const auto& object : SceneObjects)
    if (object) object->SetActive(isOn);
}

// Delayed isn't registered, as it is abstract.
REGISTER(FrameAnim)
REGISTER(ScrollingWidgetTexture)
REGISTER(DelayedAnimations)
REGISTER(DelayedSceneObjectsToggle)

}  // namespace game
