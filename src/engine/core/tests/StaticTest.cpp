#include "engine/core/Static.h"

#include "engine/testing/EngineTest.h"

namespace engine {

namespace {

Static<int> count;

// A plain number begins at 0 too, whatever lay in its memory.
TEST(StaticTest, ValuesBeginAnewAfterAReset) {
  EXPECT_EQ(*count, 0);
  *count = 7;
  EXPECT_EQ(*count, 7);
  StaticBase::ResetAll();
  EXPECT_EQ(*count, 0);
}

}  // namespace

}  // namespace engine
