#pragma once

#include "engine/net/ParameterObject.h"

namespace engine {

// What client and server send each other. docs/session-protocol.md tells the form of the bytes.
struct SessionMessage {
  enum class Kind : uint8_t { Connect = 1, Login = 2, Extension = 3, Ping = 4 };
  static constexpr const char* Protocol = "1";
  static constexpr size_t MaxBytes = 16 << 20;
  static constexpr int MaxDepth = 16;  // of objects in objects

  Kind Type = Kind::Ping;
  ParameterObject Parameters;

  // The message as one frame. Throws ArgumentError when it would be too large.
  std::string ToFrame() const;
};

// Cuts a stream of bytes into messages.
class SessionMessageReader {
 public:
  void Add(std::string_view bytes) { m_Bytes += bytes; }
  // False when the next message has not arrived whole. Throws InputOutputError on what is no message: the
  // stream is of no use after that.
  bool Next(SessionMessage& message);

 private:
  std::string m_Bytes;
  size_t m_Read = 0;
};

}  // namespace engine
