#pragma once

#include <string>
#include <vector>

#include "engine/audio/SoundReader.h"

namespace engine {

// Writes down what the speakers would play, without any: for tests, and to measure the game's loudness.
//   SoundRecording heard;
//   source->Play();
//   heard.Continue(0.5);
//   heard.Save("/tmp/it.wav");
class SoundRecording {
 public:
  // From now on sounds count as heard.
  SoundRecording();

  void Continue(double seconds);
  const std::vector<StereoSample>& Samples() const { return m_Samples; }
  // As a .wav file.
  void Save(const std::string& path) const;

 private:
  double m_Seconds = 0;
  std::vector<StereoSample> m_Samples;
};

}  // namespace engine
