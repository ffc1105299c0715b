#pragma once

#include "engine/audio/MediaStream.h"
#include "engine/core/Object.h"

namespace engine {

// A recorded sound or piece of music, from an .ogg, .mp3 or .wav file. It stays encoded: playing decodes it.
class AudioClip final : public Object {
 public:
  // Throws InputOutputError.
  AudioClip(std::span<const uint8_t> file, std::string name);

  // In seconds.
  float Length() const { return m_Length; }
  const MediaFile& File() const { return m_File; }

 private:
  MediaFile m_File;
  float m_Length;
};

}  // namespace engine
