/*
 * Plays a clip through a voice while keeping its own account of the position by the real clock.
 * That account, not the device, decides when playing ends, so it also works without a voice. Late
 * updates pass changed settings on to the voice.
 */
#include "engine/audio/AudioSource.h"

#include "engine/audio/SoundDevice.h"
#include "engine/audio/Voice.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"

namespace engine {

// Defined here because the header only declares Voice, which unique_ptr must know fully to delete.
AudioSource::AudioSource() = default;
AudioSource::~AudioSource() = default;

void AudioSource::Play(double from) {
  Stop();
  if (!Clip || !IsOn()) return;
  m_IsPlaying = true;
  m_Length = Clip->Length();
  m_Position = from;
  m_LastUpdate = Clock::RealTime();
  SoundDevice::Together withItsVolume;
  if (SoundDevice::IsOpen() && from < m_Length) {
    auto sound = Clip->Open();
    if (from > 0) sound->Seek(from);
    m_Voice = std::make_unique<Voice>(std::move(sound));
  }
  UpdateVoice();
}

void AudioSource::Stop() {
  m_IsPlaying = false;
  m_Voice = nullptr;
}

void AudioSource::OnLateUpdate() {
  if (!m_IsPlaying) return;
  double now = Clock::RealTime();
  // Half a second at pitch 2 moves on by 1 second; a negative pitch stands still.
  m_Position += (now - m_LastUpdate) * std::max(0.f, Pitch);
  m_LastUpdate = now;
  if (m_Position < m_Length)
    UpdateVoice();
  else if (Loop && m_Length > 0)
    m_Position = std::fmod(m_Position, m_Length);
  else
    m_IsPlaying = false;  // the device may still be at the last bit
}

void AudioSource::UpdateVoice() {
  if (!m_Voice) return;
  m_Voice->Volume = Volume * Dimming;
  m_Voice->Pitch = std::max(0.f, Pitch);
  m_Voice->Pan = Pan;
  m_Voice->Loop = Loop;
  m_Voice->FadeSeconds = FadeSeconds;
}

REGISTER(AudioSource)

}  // namespace engine
