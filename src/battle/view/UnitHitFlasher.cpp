/*
 * Colours a figure's skeleton for a short time: it keeps a stack of lights and writes the last
 * one's colour to the skeleton whenever the stack changes.
 */
#include "battle/view/UnitHitFlasher.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/skeleton/SkeletonRenderer.h"

namespace game {

REGISTER(UnitHitFlasher)

void UnitHitFlasher::PushColor(engine::Color color, float seconds) {
  // With 0.2 and 0.05 seconds left, a new light of 0.1 drops the 0.05, so the times still fall
  // towards the end.
  std::erase_if(m_Colors, [seconds](const Entry& entry) { return entry.TimeLeft < seconds; });
  m_Colors.push_back({color, seconds});
  Show();
}

void UnitHitFlasher::ClearColors() {
  m_Colors.clear();
  Show();
}

void UnitHitFlasher::OnLateUpdate() {
  if (m_Colors.empty()) return;
  size_t before = m_Colors.size();
  // Expired lights go before time is taken off, so one that reaches 0 now still shows until the
  // next frame.
  std::erase_if(m_Colors, [](const Entry& entry) { return entry.TimeLeft <= 0; });
  for (Entry& entry : m_Colors) entry.TimeLeft -= engine::Clock::FrameTime();
  if (m_Colors.size() != before) Show();
}

void UnitHitFlasher::Show() {
  auto* model = Host()->FindInTree<engine::SkeletonRenderer>(engine::Include::Inactive);
  if (!model || !model->Skeleton()) return;
  constexpr engine::Color None{0, 0, 0};
  model->Skeleton()->Flash = m_Colors.empty() ? None : m_Colors.back().Color;
}

}  // namespace game
