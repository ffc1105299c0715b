#pragma once

namespace engine {

class Voice;

// The speakers or headphones of the machine.
class SoundDevice {
 public:
  // From now on sounds are heard, if there is a device.
  static void Start();
  static bool IsOpen();

 private:
  friend class Voice;
  static void Add(Voice* voice);
  static void Remove(Voice* voice);
};

}  // namespace engine
