/*
 * Runs small state machines, mostly read from JSON templates, and checks which state they are in
 * after simulated seconds or sent events. The Guard program serves two tests: once as it is, and
 * once as the base that another template changes. Another test feeds faulty programs to the reader
 * and expects its errors, which are announced before the read that causes them. The last one
 * builds its machine in code.
 */
#include "engine/fsm/Machine.h"
#include "engine/fsm/StockActions.h"
#include "engine/io/Files.h"
#include "engine/scene/Template.h"
#include "engine/testing/EngineTest.h"

namespace engine::fsm {
namespace {

using testing::AllOf;
using testing::HasSubstr;

// Walk waits 0.5 s, then Count sets Rounds to 5 and, as 5 > 3, sends TIRED, which leads to Rest. A
// second later AGAIN leads back to Walk, where the wait is now 2 s, because Count changed Pause
// too. SetVariables has to come before CompareInts: with the first value, 0, TIRED would not be
// sent.
const char* const Guard = R"({
  "name": "Guard",
  "Machine": { "Program": {
    "variables": {
      "Pause": { "Float": 0.5 }, "Rounds": { "Int": 0 }, "IsTired": { "Bool": false },
      "Lamp": { "SceneObject": "Lamp" }, "Path": { "Array": [{ "Vector2": [1, 2] }, { "Text": "gate" }] }
    },
    "events": { "DEAD": "Dead" },
    "states": {
      "Walk": { "actions": [{ "Wait": { "Time": { "variable": "Pause" } } }], "finished": "Count" },
      "Count": {
        "actions": [
          { "SetVariables": { "Values": { "Rounds": { "Int": 5 }, "Pause": { "Float": 2 } } } },
          { "CompareInts": { "A": { "variable": "Rounds" }, "B": 3, "Greater": "TIRED" } }
        ],
        "events": { "TIRED": "Rest" }
      },
      "Rest": {
        "actions": [
          { "ActivateObject": { "Target": { "variable": "Lamp" }, "Active": false } },
          { "SendEvent": { "Name": "DARK", "Target": "Helper" } },
          { "SendEvent": { "Name": "AGAIN", "Delay": 1 } }
        ],
        "events": { "AGAIN": "Walk" }
      },
      "Dead": {}
    }
  } },
  "children": [
    { "name": "Lamp" },
    { "name": "Helper", "Machine": { "Program": { "states": { "Idle": { "events": { "DARK": "Lit" } }, "Lit": {} } } } }
  ]
})";

struct ProgramTest : EngineTest {
  static std::string StateOf(Machine* machine) {
    return machine->CurrentState() ? machine->CurrentState()->Name() : "";
  }
};

TEST_F(ProgramTest, ATemplateRunsWithVariablesOfItsOwn) {
  SceneObject* guard = ReadTemplate("units/Guard", Guard);
  Machine* first = Instantiate(guard->Get<Machine>());
  Machine* second = Instantiate(guard->Get<Machine>());
  *second->FindVariable<float>("Pause") = 100;
  // The first guard leaves Walk at 0.5 s and gets to Rest; the second, with its Pause of 100, is
  // still in Walk.
  RunSeconds(0.6f);
  EXPECT_EQ(StateOf(first), "Rest");
  EXPECT_FALSE(first->Host()->Find("Lamp")->IsActive());
  EXPECT_EQ(StateOf(first->Host()->Find("Helper")->Get<Machine>()), "Lit");
  EXPECT_EQ(*first->FindVariable<int>("Rounds"), 5);
  RunSeconds(1);
  EXPECT_EQ(StateOf(first), "Walk");

  EXPECT_EQ(StateOf(second), "Walk");
  EXPECT_TRUE(second->Host()->Find("Lamp")->IsActive());
  EXPECT_EQ(*second->FindVariable<int>("Rounds"), 0);
  // Clearing the array of one machine must leave both elements in the other, so instances can't
  // share it.
  first->FindVariable<Array>("Path")->clear();
  EXPECT_EQ(second->FindVariable<Array>("Path")->size(), 2u);
  second->Send("DEAD");
  EXPECT_EQ(StateOf(second), "Dead");
  DestroyNow(guard);
}

TEST_F(ProgramTest, ATemplateChangesOnlyWhatItNamesOfAnother) {
  Files::UseFolders({TestFolder(), TestFolder(), TestFolder()});
  Files::Write(TestFolder() + "/resources/Guard.template", Guard);
  SceneObject* captain = ReadTemplate("Captain", R"({ "template": "Guard", "Machine": { "Program": {
    "variables": { "Pause": { "Float": 2 }, "Medals": { "Int": 3 } },
    "events": { "DEAD": "Honoured" },
    "states": { "Count": { "finished": "Walk" }, "Honoured": {} } } } })");
  Machine* machine = Instantiate(captain->Get<Machine>());
  EXPECT_EQ(*machine->FindVariable<int>("Medals"), 3);
  // With Guard's own Pause of 0.5 he would have left Walk by now.
  RunSeconds(1);
  EXPECT_EQ(StateOf(machine), "Walk") << "the state of the other waits by the new value";
  // At 2.1 s the wait of 2 s is over. Had Count kept its comparison and its TIRED event, 5 > 3
  // would have led to Rest.
  RunSeconds(1.1f);
  EXPECT_EQ(StateOf(machine), "Walk") << "he never rests";
  machine->Send("DEAD");
  EXPECT_EQ(StateOf(machine), "Honoured");
  DestroyNow(captain);
}

TEST_F(ProgramTest, WhatIsWrongIsToldWithItsPlace) {
  auto read = [](const char* program) {
    std::string text = R"({"name": "Guard", "Machine": {"Program": )";
    DestroyNow(ReadTemplate("units/Guard", text + program + "}}"));
  };
  // One read has to report all four: a mistake does not end the reading.
  ExpectError("state 'Walk': there is no action 'Fly'");
  ExpectError("state 'Walk', Wait.Tiem: there is no such parameter");
  ExpectError("state 'Walk', Wait.Time: there is no variable 'Speed'");
  ExpectError("state 'Walk', finished: there is no state 'Run'");
  read(R"({"states": {"Walk": {
    "actions": ["Fly", {"Wait": {"Tiem": 3, "Time": {"variable": "Speed"}}}], "finished": "Run" }}})");
  ExpectError("is of the kind Text, not Float");
  read(R"({"variables": {"Speed": {"Text": "fast"}},
           "states": {"Walk": {"actions": [{"Wait": {"Time": {"variable": "Speed"}}}]}}})");
}

TEST_F(ProgramTest, BranchesByChance) {
  Machine* machine = SceneObject::Create("Dice")->Add<Machine>();
  auto* branch = machine->AddState("Roll").On("A", "A").On("B", "B").On("C", "C").Add<RandomBranch>();
  for (const char* name : {"A", "B", "C"}) machine->AddState(name).On("Roll", "Roll");
  branch->Events = {"A", "B", "C"};
  // These belong to the Events by place. Of a sum of 4, A gets 1/4 of the 4000 rolls, C gets 3/4
  // and B none. The standard deviation is about 27, so a tolerance of 150 leaves chance ample
  // room.
  branch->Weights = {1, 0, 3};
  std::map<std::string, int> counts;
  for (int i = 0; i < 4000; ++i) {
    machine->Send("Roll");
    ++counts[StateOf(machine)];
  }
  EXPECT_NEAR(counts["A"], 1000, 150);
  EXPECT_EQ(counts["B"], 0);
  EXPECT_NEAR(counts["C"], 3000, 150);
}

}  // namespace
}  // namespace engine::fsm
