/*
 * Holds the picture of a figure still after a blow and, for the victim, shifts it sideways. Strike
 * sets only the hold; Recoil also starts the shift, which OnLateUpdate leads through trembling, a
 * slide out over 2 frames and a return over 12. Disabling clears hold and shift at once.
 */
#include "battle/view/HitReaction.h"

#include "engine/core/Clock.h"
#include "engine/core/Random.h"
#include "engine/skeleton/SkeletonRenderer.h"

namespace game {

namespace {

constexpr float Frame = 1 / 60.f;
constexpr float Out = 2 * Frame, Back = 12 * Frame;
constexpr float Tremble = 0.03f;

}  // namespace

engine::SkeletonRenderer* HitReaction::Picture() {
  if (!m_Picture) m_Picture = Get<engine::SkeletonRenderer>();
  return m_Picture;
}

void HitReaction::Strike(float hold) {
  m_IsContact = true;
  m_HoldLeft = hold;
}

void HitReaction::Recoil(float hold, float way) {
  Strike(hold);
  m_Hold = hold;
  m_Way = way;
  m_Time = 0;
}

void HitReaction::OnDisable() {
  m_HoldLeft = 0;
  m_Time = -1;
  Picture()->IsHeld = false;
  Picture()->Shift = {0, 0};
}

void HitReaction::OnLateUpdate() {
  // The frame of the hit itself is still shown; the picture stands still after it.
  Picture()->IsHeld = !m_IsContact && m_HoldLeft > Frame / 2;
  // The hold begins to run down one frame after the contact.
  if (!std::exchange(m_IsContact, false)) m_HoldLeft -= engine::Clock::FrameTime();
  if (m_Time < 0) return;
  m_Time += engine::Clock::FrameTime();
  float since = m_Time - m_Hold;
  engine::Vector2 shift{0};
  // Below 0 the hold still lasts. Halfway back, a way of 0.4 has shrunk to 0.1, as the rest is
  // squared.
  if (since < 0)
    shift.x = engine::Random::Shared().Range(-Tremble, Tremble);
  else if (since < Out)
    shift.x = m_Way * since / Out;
  else if (since < Out + Back)
    shift.x = m_Way * std::pow(1 - (since - Out) / Back, 2.f);
  else
    m_Time = -1;
  Picture()->Shift = shift;
}

}  // namespace game
