#include "battle/report/BattleRecording.h"
#include "engine/io/Files.h"
#include "testing/BattleTest.h"

namespace game {
namespace {

using RecordingTest = BattleTest;

// Each file beside this one is a battle, with its end. When rules or tables were changed on purpose:
//   TAKE_NEW_ENDS=1 ./test battle/report
TEST_F(RecordingTest, EachBattleComesToItsEndAgain) {
  const std::string folder = "src/battle/report/tests/recordings/";
  std::vector<std::string> names = engine::Files::List(folder);
  ASSERT_FALSE(names.empty());
  for (const std::string& name : names) {
    auto recorded = BattleRecording::Read(engine::Files::Read(folder + name));
    recorded.Play();
    BattleRecording played = BattleRecording::Take();
    if (std::getenv("TAKE_NEW_ENDS"))
      engine::Files::Write(folder + name, played.Write());
    else
      EXPECT_EQ(played.Write(), engine::Files::Read(folder + name)) << name;
    Stage.Cleanup();
  }
}

}  // namespace
}  // namespace game
