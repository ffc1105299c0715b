#pragma once

#include "engine/audio/Decoder.h"

struct AVFrame;

namespace engine {

// Decodes one stream of a file, whatever its format.
class MediaStream {
 public:
  enum class Kind { Sound, Picture };
  // Throws InputOutputError when the file is damaged or has no such stream.
  MediaStream(MediaFile file, Kind kind);
  ~MediaStream();

  // In seconds, of the whole file.
  double Length() const;
  // Whether there is a stream of that kind in the same file.
  bool HasAlso(Kind kind) const;

  // Valid until the next call; none at the end.
  AVFrame* Next();
  // When the frame is due, in seconds.
  double TimeOf(const AVFrame& frame) const;
  // What comes next begins at that time or somewhat before.
  void Seek(double seconds);

 private:
  struct Parts;
  std::unique_ptr<Parts> m_Parts;
};

}  // namespace engine
