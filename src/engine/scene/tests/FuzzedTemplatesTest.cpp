// What the fuzzer found worth keeping: templates that reach every corner of their reader.
#include "engine/core/Static.h"
#include "engine/io/ZipFile.h"
#include "engine/scene/tests/EveryField.h"

namespace engine {

REGISTER(EveryField)

// Without EngineTest, since each fault in a template is an error in the console.
TEST(FuzzedTemplatesTest, WhatLoadsCanBeCopiedAndEnded) {
  ZipFile zip("src/engine/scene/tests/data/fuzzed-templates.zip");
  int good = 0;
  for (int i = 0; i < zip.Count(); ++i) {
    zip.Open(i);
    std::string text(zip.At(i).Size, '\0');
    zip.Read(text.data(), text.size());
    good += LoadCopyAndEnd(text);
  }
  EXPECT_GT(good, 50);
  StaticBase::ResetAll();
}

}  // namespace engine
