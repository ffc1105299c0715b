#pragma once

#include "engine/audio/MediaStream.h"
#include "engine/core/Object.h"

struct SwsContext;

namespace engine {

class Texture;

// Shows the pictures of a movie in a texture.
class PictureReader {
 public:
  explicit PictureReader(MediaFile file);
  ~PictureReader();

  // The picture of that moment, in seconds. Moments come in order, except after a Seek.
  void ShowAt(double time);
  void Seek(double time);

  // None before the first picture.
  engine::Texture* Texture() const { return m_Texture; }

 private:
  void Convert(const AVFrame& picture);

  MediaStream m_Stream;
  AVFrame* m_Shown;
  AVFrame* m_Next = nullptr;  // decoded, but its time has not come
  SwsContext* m_Converter = nullptr;
  std::vector<uint8_t> m_Pixels;
  Ref<engine::Texture> m_Texture;
};

}  // namespace engine
