#pragma once

#include <span>

#include "engine/audio/Decoder.h"
#include "engine/core/Object.h"

namespace engine {

// A whole sound, decoded. Hundreds of them stay in memory, so they are kept small.
struct DecodedSound {
  bool IsStereo = false;
  std::vector<int16_t> Values;  // left and right in turn, when it is stereo
};

// A recorded sound or piece of music, from an .ogg, .mp3 or .wav file.
class AudioClip final : public Object {
 public:
  // Throws InputOutputError.
  AudioClip(std::span<const uint8_t> file, std::string name);

  // In seconds.
  float Length() const { return m_Length; }
  // For a device that plays it.
  std::unique_ptr<SoundReader> Open();

 private:
  MediaFile m_File;  // of a long one, which is decoded while it plays
  float m_Length;
  std::shared_ptr<const DecodedSound> m_Decoded;
};

}  // namespace engine
