#include "features/events/TurntableDrawUIControl.h"

#include "engine/core/Class.h"
#include "engine/core/Clock.h"

namespace game {

void TurntableDrawUIControl::OnSetIndex(int sector, engine::Callback<> whenItRests) {
  m_IsTurning = true;
  m_Left = DegreesTo(sector);
  m_GatheredAt = m_Left - firstAngel;
  m_Braking = 0;
  m_WhenItRests = std::move(whenItRests);
}

// To its middle. The first sector begins half of its own angle before the top.
float TurntableDrawUIControl::DegreesTo(int sector) const {
  sector = std::clamp(sector, 0, static_cast<int>(allAngel.size()) - 1);  // a server may name another one
  float degrees = static_cast<float>(ARound) * 360 + Host()->LocalEuler().z;
  for (int i = 0; i < sector; ++i) degrees -= allAngel.at(static_cast<size_t>(i));
  return degrees + allAngel.at(static_cast<size_t>(sector)) / 2;
}

void TurntableDrawUIControl::OnFixedStep() {
  if (!m_IsTurning) return;
  constexpr float step = engine::Clock::FixedStep;
  if (m_Left <= thirdAngel) {
    // So much that the last step ends at the sector.
    if (m_Braking == 0) m_Braking = m_Speed * m_Speed / (2 * m_Left + m_Speed);
    m_Speed -= m_Braking;
  } else if (m_Left > m_GatheredAt) {
    m_Speed += firstAngel / firstTime * step * step;
  }
  if (m_Speed <= 0 || m_Speed >= m_Left) return Rest();
  Turn(m_Speed);
}

void TurntableDrawUIControl::Turn(float degrees) {
  m_Left -= degrees;
  Host()->SetLocalEuler({0, 0, Host()->LocalEuler().z - degrees});
}

void TurntableDrawUIControl::OnFinishedStop() {
  if (m_IsTurning) Rest();
}

void TurntableDrawUIControl::Rest() {
  Turn(m_Left);
  m_IsTurning = false;
  m_Speed = 0;
  if (auto tell = std::exchange(m_WhenItRests, nullptr)) tell();
}

REGISTER(TurntableDrawUIControl)

}  // namespace game
