// clang-format off
// clang++ -std=c++20 -O1 -g -fsanitize=fuzzer,address,undefined -fno-sanitize=vptr -Isrc -include src/precompiled.h src/engine/scene/fuzz/TemplateFuzz.cpp src/engine/{core,io,scene}/*.cpp src/engine/draw/Layers.cpp -lzip -lprotobuf -lcrypto -o /tmp/template-fuzz && unzip -qo src/engine/scene/tests/data/fuzzed-templates.zip -d /tmp/template-found && /tmp/template-fuzz -max_total_time=300 /tmp/template-found > /dev/null
// clang-format on
#include "engine/scene/tests/EveryField.h"

namespace engine {
REGISTER(EveryField)
}

// What loads can be copied, runs, and ends. Faults go to the console.
extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  engine::LoadCopyAndEnd({reinterpret_cast<const char*>(data), size});
  return 0;
}
