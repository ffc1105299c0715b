// clang-format off
// clang++ -std=c++20 -O1 -g -fsanitize=fuzzer,address,undefined -Isrc -include src/precompiled.h src/engine/io/fuzz/JsonFuzz.cpp src/engine/io/Json*.cpp src/engine/core/*.cpp -lprotobuf -lcrypto -o /tmp/json-fuzz && unzip -qo src/engine/io/tests/data/fuzzed-json.zip -d /tmp/json-found && /tmp/json-fuzz -max_total_time=300 /tmp/json-found
// clang-format on
#include "engine/io/Json.h"

using engine::Json;

namespace {

// Reads every value in every way.
void Use(const Json& json) {
  auto read = [](auto function) {
    try {
      function();
    } catch (const engine::Exception&) {
    }
  };
  read([&] { json.AsInt(); });
  read([&] { json.AsLong(); });
  read([&] { json.AsFloat(); });
  read([&] { json.AsBool(); });
  json.AsText();
  int size = 0;
  for (const auto& [name, value] : json.Members()) {
    if (json[name].Write() != value.Write()) std::abort();
    ++size;
    Use(value);
  }
  for (const Json& element : json) {
    ++size;
    Use(element);
  }
  if (size != json.Size()) std::abort();
}

}  // namespace

extern "C" int LLVMFuzzerTestOneInput(const uint8_t* data, size_t size) {
  try {
    Json json = Json::Parse({reinterpret_cast<const char*>(data), size});
    std::string text = json.Write();
    if (Json::Parse(text).Write() != text || Json::Parse(json.WriteIndented()).Write() != text) std::abort();
    Use(json);
    if (!json.IsObject()) return 0;
    for (const auto& [name, value] : json.Members()) {
      json.Set(name + "2", value);
      json.Remove(name);
      json.Set(name, 1);
      if (json.Int(name) != 1) std::abort();
    }
    json.Write();
  } catch (const engine::JsonError&) {
  }
  return 0;
}
