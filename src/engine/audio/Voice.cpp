#include "engine/audio/Voice.h"

#include "engine/audio/SoundDevice.h"

namespace engine {

Voice::Voice(std::unique_ptr<SoundReader> sound) : m_Sound(std::move(sound)) {
  SoundDevice::Add(this);
}

Voice::~Voice() {
  SoundDevice::Remove(this);
}

void Voice::AddTo(std::span<StereoSample> mix) {
  float left = Volume * std::min(1.f, 1 - Pan), right = Volume * std::min(1.f, 1 + Pan), pitch = Pitch;
  for (StereoSample& sample : mix) {
    for (m_Fraction += pitch; m_Fraction >= 1; --m_Fraction)
      if (!Step()) return;
    sample.Left += left * std::lerp(m_Previous.Left, m_Current.Left, m_Fraction);
    sample.Right += right * std::lerp(m_Previous.Right, m_Current.Right, m_Fraction);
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
