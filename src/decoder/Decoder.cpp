/*
 * Hands the engine one lasting object that opens encoded sounds and movies. The caller looks
 * GetDecoder up by its plain C name, so its declaration must stay extern "C".
 */
#include "engine/audio/Decoder.h"

#include "decoder/EncodedPictureReader.h"
#include "decoder/EncodedSoundReader.h"

namespace engine {

namespace {

class MediaDecoder final : public Decoder {
 public:
  std::unique_ptr<SoundReader> OpenSound(MediaFile file) const override {
    return std::make_unique<EncodedSoundReader>(std::move(file));
  }
  std::unique_ptr<PictureReader> OpenPictures(MediaFile file) const override {
    return std::make_unique<EncodedPictureReader>(std::move(file));
  }
};

}  // namespace

}  // namespace engine

const engine::Decoder* GetDecoder() {
  static const engine::MediaDecoder decoder;
  return &decoder;
}
