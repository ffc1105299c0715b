// clang-format off
// clang++ -std=c++20 -O1 -g -fsanitize=fuzzer,address,undefined -Isrc -include src/precompiled.h src/engine/net/fuzz/SessionMessageFuzz.cpp src/engine/net/{SessionMessage,ParameterObject}.cpp src/engine/core/Exceptions.cpp -lprotobuf -o /tmp/session-fuzz && /tmp/session-fuzz -max_total_time=300
// clang-format on
#include "engine/core/Exceptions.h"
#include "engine/net/SessionMessage.h"

using namespace engine;

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  std::string_view bytes(reinterpret_cast<const char*>(data), size);
  SessionMessageReader whole, pieces;
  std::string heard[2];
  auto drain = [&](SessionMessageReader& reader, std::string& into) {
    for (SessionMessage message; reader.Next(message);) into += message.ToFrame();
  };
  try {
    whole.Add(bytes);
    drain(whole, heard[0]);
  } catch (const InputOutputError&) {
  }
  // However the bytes are cut on their way, the same messages come out.
  try {
    for (size_t at = 0, step = 1; at < size; at += step, step = step % 7 + 1) {
      pieces.Add(bytes.substr(at, step));
      drain(pieces, heard[1]);
    }
  } catch (const InputOutputError&) {
  }
  if (heard[0] != heard[1]) __builtin_trap();
  // And what was written reads back the same.
  SessionMessageReader again;
  std::string written;
  again.Add(heard[0]);
  drain(again, written);
  if (written != heard[0]) __builtin_trap();
  return 0;
}
