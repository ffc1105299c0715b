/*
 * Mixes the sounding voices into one stream of stereo floats. Voices enter and leave the list by
 * themselves through Add and Remove. Mix, called by SDL's audio thread or by a recording, lays
 * down the tails of removed voices, adds the voices and then limits the sum. One recursive lock
 * guards the lists and the peak, so a thread that holds it through Together can still add and
 * remove voices while mixing waits.
 */
#include "engine/audio/SoundDevice.h"

#include <SDL2/SDL.h>

#include "engine/audio/Voice.h"
#include "engine/core/Console.h"
#include "engine/core/Static.h"

namespace engine {

struct SoundDevice::State {
  ~State() {
    // Closing ends the callback before the members that it uses are destroyed.
    if (Device) SDL_CloseAudioDevice(Device);
  }
  SDL_AudioDeviceID Device = 0;
  bool IsOpen = false;  // or somebody records
  // Guards what follows: the device's thread works through it.
  std::recursive_mutex Lock;
  std::vector<Voice*> Voices;
  std::vector<StereoSample> Endings;  // of the voices that were ended before their sound
  float Peak = 0;                     // of the last moments
};

namespace {

// Many sounds at once may be louder than the device can play. Then all become softer for a moment.
void Limit(std::span<StereoSample> mix, float& peak) {
  constexpr float Loudest = 0.85f;
  // Per sample, so a peak sinks to about 37% within 0.1 s, which is 4800 samples.
  constexpr float Calming = 1 - 1 / (0.1f * SoundReader::SamplesPerSecond);
  for (StereoSample& sample : mix) {
    // The peak rises at once but sinks slowly, so the volume doesn't wobble with each wave. A peak
    // of 1.7 halves the samples: 1.7 becomes 0.85. Both sides share it, which keeps their balance.
    peak = std::max({peak * Calming, std::abs(sample.Left), std::abs(sample.Right)});
    if (peak <= Loudest) continue;
    sample.Left *= Loudest / peak;
    sample.Right *= Loudest / peak;
  }
}

}  // namespace

SoundDevice::State& SoundDevice::Get() {
  static Static<State> state;
  return *state;
}

void SoundDevice::Start() {
  State& state = Get();
  if (state.IsOpen) return;
  SDL_AudioSpec wanted{};
  wanted.freq = SoundReader::SamplesPerSecond;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;  // 21 ms
  wanted.userdata = &state;
  wanted.callback = [](void* self, uint8_t* stream, int bytes) {
    Mix(*static_cast<State*>(self), {reinterpret_cast<StereoSample*>(stream), bytes / sizeof(StereoSample)});
  };
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
    state.Device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  state.IsOpen = state.Device != 0;
  if (state.IsOpen)
    SDL_PauseAudioDevice(state.Device, 0);
  else
    Console::Log(std::string("There is no sound: ") + SDL_GetError());
}

void SoundDevice::OpenForRecording() {
  Get().IsOpen = true;
}

bool SoundDevice::IsOpen() {
  return Get().IsOpen;
}

SoundDevice::Together::Together() : m_Lock(Get().Lock) {}

void SoundDevice::Mix(State& state, std::span<StereoSample> mix) {
  std::lock_guard lock(state.Lock);
  // A tail may outlast this mix; what is left moves to the front for the next one. Where the tails
  // end, silence has to be written, since voices only add to what is there.
  size_t ending = std::min(mix.size(), state.Endings.size());
  std::copy_n(state.Endings.begin(), ending, mix.begin());
  std::fill(mix.begin() + ending, mix.end(), StereoSample());
  state.Endings.erase(state.Endings.begin(), state.Endings.begin() + ending);

  for (Voice* voice : state.Voices) voice->AddTo(mix);
  Limit(mix, state.Peak);
}

void SoundDevice::Add(Voice* voice) {
  State& state = Get();
  std::lock_guard lock(state.Lock);
  state.Voices.push_back(voice);
}

void SoundDevice::Remove(Voice* voice) {
  State& state = Get();
  std::lock_guard lock(state.Lock);
  // A voice that was never mixed has nothing audible to fade out.
  if (std::erase(state.Voices, voice) == 0 || !voice->HasBegun()) return;
  std::vector<StereoSample> rest(static_cast<size_t>(voice->FadeSeconds * SoundReader::SamplesPerSecond));
  voice->AddTo(rest);
  // Tails of several voices overlap and are summed, so the list grows only to the longest. With
  // the default fade of 0.005 s a tail has 240 samples.
  if (state.Endings.size() < rest.size()) state.Endings.resize(rest.size());
  for (size_t i = 0; i < rest.size(); ++i) {
    float share = 1 - static_cast<float>(i) / static_cast<float>(rest.size());
    state.Endings[i].Left += rest[i].Left * share;
    state.Endings[i].Right += rest[i].Right * share;
  }
}

}  // namespace engine
