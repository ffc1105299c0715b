#include "engine/audio/SoundDevice.h"

#include <SDL2/SDL.h>

#include "engine/audio/Voice.h"
#include "engine/core/Console.h"
#include "engine/core/Static.h"

namespace engine {

namespace {

struct State {
  ~State() {
    if (Device) SDL_CloseAudioDevice(Device);
  }
  SDL_AudioDeviceID Device = 0;
  // The device's thread works through them; they change under its lock.
  std::vector<Voice*> Voices;
};
Static<State> state;

void Mix(void* self, uint8_t* stream, int bytes) {
  std::span mix(reinterpret_cast<StereoSample*>(stream), bytes / sizeof(StereoSample));
  std::fill(mix.begin(), mix.end(), StereoSample());
  for (Voice* voice : static_cast<State*>(self)->Voices) voice->AddTo(mix);
  for (StereoSample& sample : mix) {
    sample.Left = std::clamp(sample.Left, -1.f, 1.f);
    sample.Right = std::clamp(sample.Right, -1.f, 1.f);
  }
}

}  // namespace

void SoundDevice::Start() {
  if (IsOpen()) return;
  SDL_AudioSpec wanted{};
  wanted.freq = SoundReader::SamplesPerSecond;
  wanted.format = AUDIO_F32SYS;
  wanted.channels = 2;
  wanted.samples = 1024;  // 21 ms
  wanted.callback = &Mix;
  wanted.userdata = &*state;
  if (SDL_InitSubSystem(SDL_INIT_AUDIO) == 0)
    state->Device = SDL_OpenAudioDevice(nullptr, 0, &wanted, nullptr, 0);
  if (state->Device)
    SDL_PauseAudioDevice(state->Device, 0);
  else
    Console::Log(std::string("There is no sound: ") + SDL_GetError());
}

bool SoundDevice::IsOpen() {
  return state->Device != 0;
}

void SoundDevice::Add(Voice* voice) {
  SDL_LockAudioDevice(state->Device);
  state->Voices.push_back(voice);
  SDL_UnlockAudioDevice(state->Device);
}

void SoundDevice::Remove(Voice* voice) {
  SDL_LockAudioDevice(state->Device);
  std::erase(state->Voices, voice);
  SDL_UnlockAudioDevice(state->Device);
}

}  // namespace engine
