#pragma once

#include <cstdint>
#include <memory>
#include <vector>

namespace engine {

class PictureReader;
class SoundReader;

// An encoded sound or movie, shared by the asset and those that are reading it.
using MediaFile = std::shared_ptr<const std::vector<uint8_t>>;

// Opens sounds and movies, whatever their format. It is a library of its own, `src/decoder`, loaded by the
// first call of Get: the many libraries below it would keep the player waiting for the first picture.
class Decoder {
 public:
  // Throws InputOutputError when the library can't be loaded.
  static const Decoder& Get();

  // They decode little by little. Both throw InputOutputError when the file is damaged or has nothing of that
  // kind.
  virtual std::unique_ptr<SoundReader> OpenSound(MediaFile file) const = 0;
  virtual std::unique_ptr<PictureReader> OpenPictures(MediaFile file) const = 0;

 protected:
  ~Decoder() = default;
};

}  // namespace engine

// What the library answers.
extern "C" const engine::Decoder* GetDecoder();
