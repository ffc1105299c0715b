/*
 * Loads the decoder library on the first Get and keeps its one object for good; the library is
 * never closed, as that object lives in it.
 */
#include "engine/audio/Decoder.h"

#include <dlfcn.h>

#include <filesystem>

#include "engine/core/Exceptions.h"

namespace engine {

namespace {

const Decoder& Load() {
  // Beside the engine's own library.
  Dl_info engine;
  // Any function of this library would do: its address reveals the file it was loaded from.
  dladdr(reinterpret_cast<void*>(&Decoder::Get), &engine);
  auto path = std::filesystem::path(engine.dli_fname).replace_filename("libdecoder.so");
  void* library = dlopen(path.c_str(), RTLD_NOW);
  void* get = library ? dlsym(library, "GetDecoder") : nullptr;
  if (!get)
    throw InputOutputError(std::string("the decoder of sounds and movies can't be loaded: ") + dlerror());
  return *reinterpret_cast<decltype(&GetDecoder)>(get)();
}

}  // namespace

const Decoder& Decoder::Get() {
  // If Load throws, the next call tries again.
  static const Decoder& decoder = Load();
  return decoder;
}

}  // namespace engine
