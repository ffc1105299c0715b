#include "engine/audio/Voice.h"

#include "engine/audio/SoundDevice.h"

namespace engine {

namespace {

// std::lerp takes several times as long, for cases that don't occur here.
float Between(float from, float to, float share) {
  return from + (to - from) * share;
}

}  // namespace

Voice::Voice(std::unique_ptr<SoundReader> sound) : m_Sound(std::move(sound)) {
  SoundDevice::Add(this);
}

Voice::~Voice() {
  SoundDevice::Remove(this);
}

StereoSample Voice::FindGain() const {
  return {Volume * std::min(1.f, 1 - Pan), Volume * std::min(1.f, 1 + Pan)};
}

void Voice::AddTo(std::span<StereoSample> mix) {
  // A new volume is reached at the end of the mix: a jump would be heard as a click.
  StereoSample wanted = FindGain(), gain = m_Gain.value_or(wanted);
  auto length = static_cast<float>(mix.size());
  StereoSample change{(wanted.Left - gain.Left) / length, (wanted.Right - gain.Right) / length};
  m_Gain = wanted;
  float pitch = Pitch;
  for (StereoSample& sample : mix) {
    for (m_Fraction += pitch; m_Fraction >= 1; --m_Fraction)
      if (!Step()) return;
    gain.Left += change.Left;
    gain.Right += change.Right;
    sample.Left += gain.Left * Between(m_Previous.Left, m_Current.Left, m_Fraction);
    sample.Right += gain.Right * Between(m_Previous.Right, m_Current.Right, m_Fraction);
  }
}

// To the next sample. False after the last one.
bool Voice::Step() {
  if (m_IsOver) return false;
  if (m_Block.empty()) m_Block = m_Sound->Read();
  if (m_Block.empty() && Loop) {
    m_Sound->Seek(0);
    m_Block = m_Sound->Read();
  }
  m_IsOver = m_Block.empty();
  if (m_IsOver) return false;
  m_Previous = m_Current;
  m_Current = m_Block.front();
  m_Block = m_Block.subspan(1);
  return true;
}

}  // namespace engine
