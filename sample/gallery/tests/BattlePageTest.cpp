#include "engine/fsm/Machine.h"
#include "engine/testing/ScreenTest.h"
#include "gallery/Gallery.h"

namespace gallery {
namespace {

struct BattlePageTest : engine::ScreenTest {};

TEST_F(BattlePageTest, OdaAttacksUntilTheTowerHasHadEnough) {
  MakeScene();
  OpenPage("Battle");
  std::vector<std::string> states;
  for (const char* name : {"Oda", "Tower"})
    engine::World::FindObject("Battle(Clone)")->Find(name)->Get<engine::fsm::Machine>()->OnStateEntered +=
        [&states, name](engine::fsm::State* state) { states.push_back(name + (" " + state->Name())); };
  EXPECT_TRUE(RunUntil([&] { return !states.empty() && states.back() == "Oda Fall"; }, 1000));
  EXPECT_THAT(states,
              testing::ElementsAre("Tower Whole", "Oda March", "Oda Strike", "Tower Shaken", "Oda Rest",
                                   "Oda Strike", "Tower Cracked", "Oda Rest", "Oda Strike", "Tower Breaking",
                                   "Oda Rest", "Oda Strike", "Tower Angry", "Oda Fall"));
  EXPECT_TRUE(RunUntil([&] { return states.back() == "Oda March"; }));
}

}  // namespace
}  // namespace gallery
