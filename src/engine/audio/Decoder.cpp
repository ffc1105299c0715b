#include "engine/audio/Decoder.h"

#include <dlfcn.h>

#include "engine/core/Exceptions.h"

namespace engine {

namespace {

const Decoder& Load() {
  // Beside the engine's own library.
  void* library = dlopen("$ORIGIN/libdecoder.so", RTLD_NOW);
  void* get = library ? dlsym(library, "GetDecoder") : nullptr;
  if (!get)
    throw InputOutputError(std::string("the decoder of sounds and movies can't be loaded: ") + dlerror());
  return *reinterpret_cast<decltype(&GetDecoder)>(get)();
}

}  // namespace

const Decoder& Decoder::Get() {
  static const Decoder& decoder = Load();
  return decoder;
}

}  // namespace engine
