#pragma once

#include <mutex>
#include <span>

namespace engine {

class Voice;
struct StereoSample;

// The speakers or headphones of the machine.
class SoundDevice {
 public:
  // From now on sounds are heard, if there is a device.
  static void Start();
  static bool IsOpen();

  // What starts while this exists is heard from the same moment on, to the sample.
  class Together {
   public:
    Together();

   private:
    std::lock_guard<std::recursive_mutex> m_Lock;
  };

 private:
  friend class SoundRecording;
  friend class Voice;
  struct State;
  static State& Get();
  static void OpenForRecording();
  static void Mix(State& state, std::span<StereoSample> mix);
  static void Add(Voice* voice);
  static void Remove(Voice* voice);
};

}  // namespace engine
