/*
 * Turns decoded frames into the pixels of one texture. ShowAt takes frames from the stream until
 * one lies after the asked time; the last one due goes through Convert, and the early one waits in
 * m_Next for a later call.
 */
#include "decoder/EncodedPictureReader.h"

#include "engine/draw/Texture.h"

extern "C" {
#include <libavutil/frame.h>
#include <libswscale/swscale.h>
}

namespace engine {

EncodedPictureReader::EncodedPictureReader(MediaFile file)
    : m_Stream(std::move(file), MediaStream::Kind::Picture), m_Shown(av_frame_alloc()) {}

EncodedPictureReader::~EncodedPictureReader() {
  av_frame_free(&m_Shown);
  sws_freeContext(m_Converter);
  Destroy(m_Texture);
}

void EncodedPictureReader::ShowAt(double time) {
  bool isNew = false;
  if (!m_Next) m_Next = m_Stream.Next();
  while (m_Next && m_Stream.TimeOf(*m_Next) <= time) {
    av_frame_unref(m_Shown);
    // m_Next points to the stream's own frame, which the next call of Next fills again, so its
    // contents are moved out first.
    av_frame_move_ref(m_Shown, m_Next);
    m_Next = m_Stream.Next();
    isNew = true;
  }
  if (isNew) Convert(*m_Shown);
}

void EncodedPictureReader::Seek(double time) {
  m_Stream.Seek(time);
  // The waiting frame is from before the jump.
  m_Next = nullptr;
}

void EncodedPictureReader::Convert(const AVFrame& picture) {
  int width = picture.width, height = picture.height;
  if (!m_Texture || m_Texture->Width() != width || m_Texture->Height() != height) {
    Destroy(m_Texture);
    m_Texture = new engine::Texture(width, height);
    m_Pixels.resize(static_cast<size_t>(width) * height * 4);
  }
  m_Converter =
      sws_getCachedContext(m_Converter, width, height, static_cast<AVPixelFormat>(picture.format), width,
                           height, AV_PIX_FMT_RGBA, SWS_FAST_BILINEAR, nullptr, nullptr, nullptr);
  // A texture's rows go from the bottom up.
  int row = width * 4;
  // At 3 by 2 pixels a row is 12 bytes: the picture's first row lands at byte 12, its second at 0.
  uint8_t* top = m_Pixels.data() + static_cast<size_t>(height - 1) * row;
  int step = -row;
  sws_scale(m_Converter, picture.data, picture.linesize, 0, height, &top, &step);
  m_Texture->SetPixels(0, 0, width, height, m_Pixels.data());
}

}  // namespace engine
