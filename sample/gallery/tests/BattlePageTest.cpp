#include "engine/fsm/Machine.h"
#include "engine/testing/ScreenTest.h"
#include "gallery/Gallery.h"

namespace gallery {

using engine::Nobody;

namespace {

struct BattlePageTest : engine::ScreenTest {};

TEST_F(BattlePageTest, TheSoldierAttacksUntilTheTowerHasHadEnough) {
  MakeScene();
  OpenPage("Battle");
  std::vector<std::string> states;
  for (const char* name : {"Soldier", "Tower"})
    engine::World::FindObject("Battle(Clone)")->Find(name)->Get<engine::fsm::Machine>()->OnStateEntered +=
        {Nobody,
         [&states, name](engine::fsm::State* state) { states.push_back(name + (" " + state->Name())); }};
  EXPECT_TRUE(RunUntil([&] { return !states.empty() && states.back() == "Soldier Fall"; }, 1000));
  EXPECT_THAT(states, testing::ElementsAre("Tower Whole", "Soldier March", "Soldier Strike", "Tower Shaken",
                                           "Tower Cracked", "Soldier Rest", "Soldier Strike",
                                           "Tower Breaking", "Tower Angry", "Soldier Rest", "Soldier Fall"));
  EXPECT_TRUE(RunUntil([&] { return states.back() == "Soldier March"; }));
}

}  // namespace
}  // namespace gallery
