/*
 * Moves a factor between 0 and 1 over time and hands its eased form to Show, which derived classes
 * implement. Restart and Launch set up and start a play; OnUpdate then waits out the delay,
 * advances m_Factor in m_Direction, wraps it and calls Sample. Sample eases, applies the curve and
 * calls Show, without changing m_Factor.
 */
#include "engine/tween/Tween.h"

#include "engine/core/Clock.h"

namespace engine {

namespace {

// Four falls, each lower than the one before.
float Bounce(float factor) {
  constexpr float strength = 7.5625f;
  constexpr struct {
    float End, Middle, Floor;
  } falls[] = {{1 / 2.75f, 0, 0},
               {2 / 2.75f, 1.5f / 2.75f, 0.75f},
               {2.5f / 2.75f, 2.25f / 2.75f, 0.9375f},
               {2, 2.625f / 2.75f, 0.984375f}};
  // The parabolas meet at 1: at 1/2.75 the first has risen to 1, and the second gives 0.25 + 0.75.
  for (const auto& fall : falls)
    if (factor < fall.End) return strength * (factor - fall.Middle) * (factor - fall.Middle) + fall.Floor;
  return 1;
}

}  // namespace

float Ease(Easing easing, float factor) {
  constexpr float quarterTurn = glm::half_pi<float>();
  switch (easing) {
    case Easing::Linear:
      return factor;
    case Easing::EaseIn:
      return 1 - std::cos(quarterTurn * factor);
    case Easing::EaseOut:
      return std::sin(quarterTurn * factor);
    case Easing::EaseInOut:
      return (1 - std::cos(2 * quarterTurn * factor)) / 2;
    case Easing::BounceIn:
      return 1 - Bounce(1 - factor);
    case Easing::BounceOut:
      return Bounce(factor);
    case Easing::CubicIn:
      return factor * factor * factor;
    case Easing::CubicOut:
      return 1 + std::pow(factor - 1, 3.f);
    case Easing::BackOut: {
      constexpr float overshoot = 1.2f;
      float rest = factor - 1;
      return 1 + rest * rest * ((overshoot + 1) * rest + overshoot);
    }
  }
  return factor;
}

void Tween::Restart(float duration) {
  Duration = duration;
  Delay = 0;
  Easing = Easing::Linear;
  Curve = {};
  Wrap = WrapMode::Once;
  m_Direction = 1;
  // Reads m_Direction, so that is set first. OnFinished and IgnoreTimeScale are kept from the
  // earlier use.
  Rewind();
}

void Tween::Launch() {
  if (Duration > 0) return SetEnabled(true);
  m_Factor = 1;
  Sample(1, true);
  SetEnabled(false);
}

void Tween::Play(int direction) {
  m_Direction = direction;
  SetEnabled(true);
  Sample(m_Factor);
}

void Tween::ResetToStart() {
  Rewind();
  Sample(m_Factor);
}

void Tween::Rewind() {
  m_Factor = m_Direction > 0 ? 0.f : 1.f;
  m_Waited = 0;
}

void Tween::Sample(float factor, bool isFinished) {
  float eased = Ease(Easing, glm::clamp(factor, 0.f, 1.f));
  Show(Curve.Keys().empty() ? eased : Curve.Evaluate(eased), isFinished);
}

void Tween::OnUpdate() {
  float passed = IgnoreTimeScale ? Clock::RealFrameTime() : Clock::FrameTime();
  if (m_Waited < Delay) {
    m_Waited += passed;
    if (m_Waited < Delay) return;
    // The rest of the frame counts: with a delay of 0.5, frames of 0.4 and 0.35 leave 0.25 to
    // move.
    passed = m_Waited - Delay;
  }
  m_Factor += m_Direction * (Duration > 0 ? passed / Duration : 1);

  switch (Wrap) {
    case WrapMode::Loop:
      m_Factor -= std::floor(m_Factor);
      break;
    case WrapMode::PingPong: {
      // A round is 2 long, and factor f on the way back lies at 2 - f. Going forward to 1.25 gives
      // 0.75 and turns the direction.
      float onTheRound = std::fmod(m_Direction > 0 ? m_Factor : 2 - m_Factor, 2.f);
      m_Direction = onTheRound < 1 ? 1 : -1;
      m_Factor = onTheRound < 1 ? onTheRound : 2 - onTheRound;
      break;
    }
    default:
      if (m_Direction > 0 ? m_Factor < 1 : m_Factor > 0) break;
      m_Factor = m_Direction > 0 ? 1.f : 0.f;
      // Off before Show and OnFinished, so that a callback which starts the tween again is not
      // undone.
      SetEnabled(false);
      Sample(m_Factor, true);
      return OnFinished();
  }
  Sample(m_Factor);
}

}  // namespace engine
