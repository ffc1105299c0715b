#pragma once

#include <span>

#include "engine/audio/Decoder.h"
#include "engine/core/Object.h"

namespace engine {

// A movie with or without sound, from a .webm or .mp4 file. It stays encoded: playing decodes it.
class MovieClip final : public Object {
 public:
  // Throws InputOutputError.
  MovieClip(std::span<const uint8_t> file, std::string name);

  // In seconds.
  double Length() const { return m_Length; }
  bool HasSound() const { return m_HasSound; }
  const MediaFile& File() const { return m_File; }

 private:
  MediaFile m_File;
  double m_Length;
  bool m_HasSound;
};

}  // namespace engine
