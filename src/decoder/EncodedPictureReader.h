/*
 * Declares a picture reader that pairs one picture stream with the converter and texture its
 * frames end up in.
 */
#pragma once

#include "decoder/MediaStream.h"
#include "engine/core/Object.h"
#include "engine/movie/PictureReader.h"

struct SwsContext;

namespace engine {

class EncodedPictureReader final : public PictureReader {
 public:
  explicit EncodedPictureReader(MediaFile file);
  ~EncodedPictureReader() override;

  double Length() const override { return m_Stream.Length(); }
  bool HasSound() const override { return m_Stream.HasAlso(MediaStream::Kind::Sound); }
  void ShowAt(double time) override;
  void Seek(double time) override;
  engine::Texture* Texture() const override { return m_Texture; }

 private:
  void Convert(const AVFrame& picture);

  MediaStream m_Stream;
  // Owned and freed here, unlike m_Next, which is the stream's frame and must not be freed.
  AVFrame* m_Shown;
  AVFrame* m_Next = nullptr;  // decoded, but its time has not come
  // Made by the first Convert and kept while size and format stay the same.
  SwsContext* m_Converter = nullptr;
  std::vector<uint8_t> m_Pixels;
  Ref<engine::Texture> m_Texture;
};

}  // namespace engine
