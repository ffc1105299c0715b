// clang-format off
// clang++ -std=c++20 -O1 -g -fsanitize=fuzzer,address,undefined -Isrc -include src/precompiled.h src/engine/io/fuzz/ZipFuzz.cpp src/engine/io/{Files,Json*,OpenFile,ReplacingFile,Zip*}.cpp src/engine/core/*.cpp -lzip -lprotobuf -lcrypto -o /tmp/zip-fuzz && unzip -qo src/engine/io/tests/data/fuzzed-zip.zip -d /tmp/zip-found && /tmp/zip-fuzz -max_total_time=300 /tmp/zip-found
// clang-format on
#include <unistd.h>

#include <fstream>

#include "engine/core/Exceptions.h"
#include "engine/io/Files.h"
#include "engine/io/ZipReader.h"

using engine::Files;

// Nothing may appear beside the target folder.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  static const std::string folder = "/dev/shm/zip-fuzz-" + std::to_string(getpid());
  Files::MakeFolder(folder + "/target");
  std::ofstream(folder + "/archive").write(reinterpret_cast<const char*>(data), size);
  try {
    engine::ZipReader reader(folder + "/archive", folder + "/target");
    for (int steps = 0; steps < 100 && reader.Step(); ++steps)
      if (!(reader.Progress() >= 0 && reader.Progress() <= 1)) std::abort();
  } catch (const engine::InputOutputError&) {
  } catch (const engine::ArgumentError&) {
  }
  if (Files::List(folder) != std::vector<std::string>{"archive", "target/"}) std::abort();
  Files::Delete(folder);
  return 0;
}
