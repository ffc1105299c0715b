/*
 * Reads a media file held in memory through FFmpeg and gives out the decoded frames of one of its
 * streams. The container fetches bytes through the callbacks Read and SeekByte, Next carries its
 * packets to the decoder, and TimeOf and Seek translate between seconds and the stream's own time
 * units. Everything FFmpeg allocates is held by Parts, which also frees it when the constructor
 * throws.
 */
#include "decoder/MediaStream.h"

#include "engine/core/Exceptions.h"

extern "C" {
#include <libavcodec/avcodec.h>
#include <libavformat/avformat.h>
}

namespace engine {

namespace {

constexpr int ReadAtOnce = 32 * 1024;

AVMediaType TypeOf(MediaStream::Kind kind) {
  return kind == MediaStream::Kind::Sound ? AVMEDIA_TYPE_AUDIO : AVMEDIA_TYPE_VIDEO;
}

[[noreturn]] void Fail(const char* problem) {
  throw InputOutputError(problem);
}

}  // namespace

struct MediaStream::Parts {
  ~Parts() {
    av_frame_free(&Frame);
    av_packet_free(&Packet);
    avcodec_free_context(&Decoder);
    // Closing the container leaves an input that was supplied from outside alone, so the input is
    // freed separately, and after the container that uses it.
    avformat_close_input(&Container);
    // FFmpeg may have replaced the buffer it was given, so the current one is freed, not the one
    // first allocated.
    if (Input) av_freep(&Input->buffer);
    avio_context_free(&Input);
  }

  static int Read(void* self, uint8_t* to, int size) {
    auto& parts = *static_cast<Parts*>(self);
    auto rest = static_cast<int64_t>(parts.File->size()) - parts.Position;
    // The end must be told by this code, not by a count of 0. Before it, a request for 32768 bytes
    // with 100 left gets 100.
    if (rest <= 0) return AVERROR_EOF;
    auto count = static_cast<int>(std::min<int64_t>(size, rest));
    std::copy_n(parts.File->data() + parts.Position, count, to);
    parts.Position += count;
    return count;
  }

  static int64_t SeekByte(void* self, int64_t offset, int from) {
    auto& parts = *static_cast<Parts*>(self);
    auto size = static_cast<int64_t>(parts.File->size());
    // Here FFmpeg asks only for the size, and the position must not move.
    if (from & AVSEEK_SIZE) return size;
    int64_t start = from == SEEK_CUR ? parts.Position : from == SEEK_END ? size : 0;
    // In a file of 1000 bytes, an offset of -128 from the end leads to 872; targets outside the
    // file stop at its edges.
    return parts.Position = std::clamp<int64_t>(start + offset, 0, size);
  }

  MediaFile File;
  int64_t Position = 0;
  AVIOContext* Input = nullptr;
  AVFormatContext* Container = nullptr;
  AVStream* Stream = nullptr;
  AVCodecContext* Decoder = nullptr;
  AVPacket* Packet = av_packet_alloc();
  AVFrame* Frame = av_frame_alloc();
};

MediaStream::MediaStream(MediaFile file, Kind kind) : m_Parts(std::make_unique<Parts>()) {
  av_log_set_level(AV_LOG_QUIET);  // problems come as exceptions
  Parts& parts = *m_Parts;
  parts.File = std::move(file);
  parts.Input = avio_alloc_context(static_cast<uint8_t*>(av_malloc(ReadAtOnce)), ReadAtOnce, 0, &parts,
                                   &Parts::Read, nullptr, &Parts::SeekByte);
  parts.Container = avformat_alloc_context();
  parts.Container->pb = parts.Input;
  // No name is given, so the format is found from the bytes alone. On failure FFmpeg frees the
  // container and sets the pointer to null, which the destructor's close accepts.
  if (avformat_open_input(&parts.Container, nullptr, nullptr, nullptr) < 0) Fail("it is no sound or movie");
  if (avformat_find_stream_info(parts.Container, nullptr) < 0) Fail("the sound or movie is damaged");

  const AVCodec* codec = nullptr;
  int stream = av_find_best_stream(parts.Container, TypeOf(kind), -1, -1, &codec, 0);
  if (stream < 0) Fail(kind == Kind::Sound ? "it has no sound" : "it has no pictures");
  parts.Stream = parts.Container->streams[stream];
  parts.Decoder = avcodec_alloc_context3(codec);
  avcodec_parameters_to_context(parts.Decoder, parts.Stream->codecpar);
  parts.Decoder->pkt_timebase = parts.Stream->time_base;
  // Pictures are decoded ahead on other threads.
  parts.Decoder->thread_count = kind == Kind::Picture ? 0 : 1;
  if (avcodec_open2(parts.Decoder, codec, nullptr) < 0) Fail("its format is unknown");
}

MediaStream::~MediaStream() = default;

double MediaStream::Length() const {
  int64_t duration = m_Parts->Container->duration;
  return duration > 0 ? static_cast<double>(duration) / AV_TIME_BASE : 0;
}

bool MediaStream::HasAlso(Kind kind) const {
  return av_find_best_stream(m_Parts->Container, TypeOf(kind), -1, -1, nullptr, 0) >= 0;
}

// Asks the decoder first and feeds it a packet only when it wants more, since one packet may give
// no frame or several. The same frame object is filled again each time. After the end it keeps
// returning null until Seek.
AVFrame* MediaStream::Next() {
  Parts& parts = *m_Parts;
  while (true) {
    int result = avcodec_receive_frame(parts.Decoder, parts.Frame);
    if (result == 0) return parts.Frame;
    if (result != AVERROR(EAGAIN)) return nullptr;
    if (av_read_frame(parts.Container, parts.Packet) < 0) {
      avcodec_send_packet(parts.Decoder, nullptr);  // the decoder gives out what it still holds
      continue;
    }
    // A damaged packet is left out.
    if (parts.Packet->stream_index == parts.Stream->index) avcodec_send_packet(parts.Decoder, parts.Packet);
    av_packet_unref(parts.Packet);
  }
}

double MediaStream::TimeOf(const AVFrame& frame) const {
  const AVStream& stream = *m_Parts->Stream;
  // Times count from the stream's start: with units of 1/90000 s and a start of 9000, a timestamp
  // of 99000 is 1 second.
  int64_t start = stream.start_time == AV_NOPTS_VALUE ? 0 : stream.start_time;
  return static_cast<double>(frame.best_effort_timestamp - start) * av_q2d(stream.time_base);
}

void MediaStream::Seek(double seconds) {
  Parts& parts = *m_Parts;
  int64_t start = parts.Stream->start_time == AV_NOPTS_VALUE ? 0 : parts.Stream->start_time;
  auto time = start + static_cast<int64_t>(seconds / av_q2d(parts.Stream->time_base));
  av_seek_frame(parts.Container, parts.Stream->index, time, AVSEEK_FLAG_BACKWARD);
  // Drops frames from before the jump and lets a decoder that had reached its end take packets
  // again.
  avcodec_flush_buffers(parts.Decoder);
}

}  // namespace engine
