// What the mixer needs of the sound device's thread when all voices sound, and what the sounds need of
// memory.
#include <sys/resource.h>

#include <chrono>
#include <cstdio>
#include <fstream>

#include "engine/audio/AudioSource.h"
#include "engine/audio/SoundRecording.h"
#include "engine/io/Resources.h"
#include "engine/scene/SceneObject.h"

using namespace engine;

namespace {

double Megabytes() {
  long total = 0, resident = 0;
  std::ifstream("/proc/self/statm") >> total >> resident;
  return static_cast<double>(resident) * 4096 / 1e6;
}

// The source loops, so that its voice still sounds at the end of the 30 seconds that Load
// measures.
void Play(AudioClip* clip, float pitch) {
  auto* source = SceneObject::Create("Source")->Add<AudioSource>();
  source->Clip = clip;
  source->Loop = true;
  source->Pitch = pitch;
  source->Play();
}

// Of the device's time, in percent.
double Load(SoundRecording& heard) {
  // The sound is asked for in blocks of 1024 samples, not in one piece; at 48000 samples a second
  // a block would last 21.3 ms.
  constexpr double Block = 1024.0 / SoundReader::SamplesPerSecond, Seconds = 30;
  auto start = std::chrono::steady_clock::now();
  for (double time = 0; time < Seconds; time += Block) heard.Continue(Block);
  // If mixing 30 seconds takes 0.6, that is 2 %.
  return std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count() / Seconds * 100;
}

}  // namespace

int main() {
  SoundRecording heard;
  double before = Megabytes();
  std::vector<AudioClip*> effects = Resources::FindAll<AudioClip>("Sounds");
  std::printf("%zu recordings of effects: %.1f MB\n", effects.size(), Megabytes() - before);

  // Read anew, so that the music's figure leaves out the effects found above.
  before = Megabytes();
  for (const char* layer : {"Music/battle", "Music/battle-drums"}) Play(Resources::Find<AudioClip>(layer), 1);
  std::printf("Both layers of a battle's music: %.2f %% of a core, %.1f MB\n", Load(heard),
              Megabytes() - before);
  // Spreads the 24 voices evenly over the list: of 48 effects it takes 0, 2, 4 and so on. The
  // music still plays, so the last figure includes it.
  for (int voice = 0; voice < 24; ++voice) Play(effects[voice * effects.size() / 24], 1.02f);
  std::printf("With 24 effects: %.2f %% of a core\n", Load(heard));
}
