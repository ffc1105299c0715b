/*
 * Checks in which order a machine enters, updates and leaves its states, and what it does when
 * hooks send events, fail, or change the machine under their own feet. The steps write into a log
 * shared with the fixture: a name with + on entry, with - on exit, and bare on an update. A test
 * builds its states, drives the machine by frames or by Send, and compares the log. TakeLog
 * empties it, so each comparison covers only what happened since the last one.
 */
#include "engine/fsm/Machine.h"
#include "engine/fsm/StockActions.h"
#include "engine/testing/EngineTest.h"

namespace engine::fsm {
namespace {

using testing::ElementsAre;
using Log = std::vector<std::string>;

// Does what the test says, and writes down what happens to it.
class Step : public Action {
 public:
  using Work = std::function<void(Step&)>;
  using Action::Finish;
  using Action::FinishLater;
  using Action::Send;

  void OnEnter() override {
    // Noted before the work runs, so whatever the work sets off stands after it in the log.
    Note("+");
    if (Enter) Enter(*this);
  }
  void OnUpdate() override {
    Note("");
    if (Update) Update(*this);
  }
  void OnExit() override {
    Note("-");
    if (Exit) Exit(*this);
  }

  std::string Name;
  std::shared_ptr<fsm::Log> Log;
  Work Enter, Update, Exit;

 private:
  void Note(std::string what) {
    // A named step needs its Log set before the first hook; the fixture's Add sees to that.
    if (!Name.empty()) Log->push_back(what + Name);
  }
};

struct MachineTest : EngineTest {
  Machine* NewMachine(std::string name = "Brain") {
    return SceneObject::Create(std::move(name))->Add<Machine>();
  }
  // A nameless step writes nothing.
  Step* Add(State& state, std::string name, Step::Work enter = {}) {
    Step* step = state.Add<Step>();
    step->Name = name;
    step->Log = m_Log;
    step->Enter = std::move(enter);
    return step;
  }
  fsm::Log TakeLog() { return std::exchange(*m_Log, {}); }
  static void Finish(Step& step) { step.Finish(); }

 private:
  std::shared_ptr<fsm::Log> m_Log = std::make_shared<fsm::Log>();  // exit hooks write until the very end
};

TEST_F(MachineTest, GoesOnWhenAllActionsHaveFinished) {
  Machine* machine = NewMachine();
  Step* slow = Add(machine->AddState("Walk").OnFinished("Rest"), "slow");
  Add(*machine->FindState("Walk"), "quick", Finish);
  Add(machine->AddState("Rest"), "rest", Finish);
  EXPECT_EQ(machine->CurrentState(), nullptr);

  // Enters the start state and updates it in the same frame. The quick step finished on entry and
  // therefore gets no update.
  Frame();
  EXPECT_THAT(TakeLog(), ElementsAre("+slow", "+quick", "slow"));
  // Finishing twice counts once. Both steps get their exit, although the quick one finished a
  // frame earlier.
  slow->Finish();
  slow->Finish();
  Frame();
  EXPECT_THAT(TakeLog(), ElementsAre("-slow", "-quick", "+rest"));
  // The step's state has been left by now, so this must not move the machine.
  slow->Finish();
  Frames(3);
  EXPECT_THAT(TakeLog(), ElementsAre());  // without a finished transition it stays
  EXPECT_EQ(machine->CurrentState()->Name(), "Rest");
}

TEST_F(MachineTest, StaysWhenTheNextStateIsMissing) {
  Machine* machine = NewMachine();
  // No state is called "Rset", so the finished transition has nowhere to lead.
  Add(machine->AddState("Walk").OnFinished("Rset"), "", Finish);
  Frames(2);
  EXPECT_EQ(machine->CurrentState()->Name(), "Walk");
}

TEST_F(MachineTest, EventsSwitchStates) {
  Machine* machine = NewMachine();
  State& idle = machine->AddState("Idle").On("Hit", "Hurt");
  Add(idle, "idle");
  Add(machine->AddState("Hurt"), "hurt");
  Add(machine->AddState("Dead").On("Hit", "Dead"), "dead");
  machine->On("Die", "Dead");
  machine->On("Hit", "Idle");

  machine->Send("Hit");  // the start state is entered first; its own transition wins
  EXPECT_THAT(TakeLog(), ElementsAre("+idle", "-idle", "+hurt"));
  machine->Send("Unknown");
  machine->Send("");
  EXPECT_THAT(TakeLog(), ElementsAre());
  // Hurt has no transition for "Hit", so the machine's own leads to Idle. In Dead the state's
  // transition wins again and leads back to Dead, which counts as a real switch with exit and
  // entry.
  machine->Send("Hit");
  machine->Send("Die");
  machine->Send("Hit");
  EXPECT_THAT(TakeLog(), ElementsAre("-hurt", "+idle", "-idle", "+dead", "-dead", "+dead"));
}

TEST_F(MachineTest, AnEventInAHookSkipsActionsNotYetEntered) {
  Machine* machine = NewMachine();
  State& first = machine->AddState("First").On("Go", "Second").OnFinished("Third");
  Add(first, "a");
  // The switch waits until the hook has returned, hence the line between "+b" and "-a". The third
  // step is never entered and so has no exit either, and the Finish after the event does not lead
  // to Third.
  Add(first, "b", [](Step& step) {
    step.Send("Go");
    step.Log->push_back("b goes on");
    step.Finish();
  });
  Add(first, "c");
  Add(machine->AddState("Second"), "second");
  Add(machine->AddState("Third"), "third");
  // No transition knows this event; sending it merely makes the machine enter its start state
  // without a frame.
  machine->Send("Start");
  EXPECT_THAT(TakeLog(), ElementsAre("+a", "+b", "b goes on", "-a", "-b", "+second"));
}

TEST_F(MachineTest, ADeathInAHookIsNotLostToALaterEvent) {
  Machine* machine = NewMachine();
  State& attack = machine->AddState("Attack").On("Next", "Idle");
  // Both events have a transition from Attack. The first one sent has to win, and Dead has none
  // for "Next" that could lead on from there.
  Add(attack, "", [](Step& step) {
    step.Send("Die");
    step.Send("Next");
  });
  machine->AddState("Idle");
  machine->AddState("Dead");
  machine->On("Die", "Dead");
  Frame();
  EXPECT_EQ(machine->CurrentState()->Name(), "Dead");
}

// A unit's brain asks its targeting machine, which answers at once, and starts its ability for each target.
TEST_F(MachineTest, ThreeMachinesRunThroughEachOtherInOneCall) {
  Machine *brain = NewMachine("Brain"), *targeting = NewMachine("Targeting"),
          *ability = NewMachine("Ability");
  struct Battle {
    std::vector<std::string> Targets;
    std::string Target;
    std::function<void()> OnTargets;
    int Done = 0;
  };
  // Shared, because the steps' lambdas capture by value and all have to see the same targets and
  // count.
  auto battle = std::make_shared<Battle>();

  brain->AddState("Idle").On("Attack", "Aim");
  Add(brain->AddState("Aim").On("Found", "Strike"), "aim", [=](Step& step) {
    // Called while this step's entry hook is still running, so "Found" takes effect only after the
    // hook returns. That is why "-answer" comes before "-aim" in the log.
    battle->OnTargets = [&step] { step.Send("Found"); };
    targeting->Send("GetTargets");
  });
  Add(brain->AddState("Strike").On("Done", "Idle"), "strike", [=](Step& step) {
    for (const std::string& target : battle->Targets) {
      battle->Target = target;
      // Each call has to take the ability through Hit and Notify back to Idle before it returns:
      // only Idle knows "Start", so the next target's event would otherwise be lost.
      ability->Send("Start");
    }
    // Reaches 3 here only if all three runs are over, one each for wolf, bear and tower.
    if (battle->Done == 3) step.Send("Done");
  });

  targeting->AddState("Idle");
  targeting->On("GetTargets", "Collect");
  Add(targeting->AddState("Collect").OnFinished("Answer"), "collect", [=](Step& step) {
    battle->Targets = {"wolf", "bear", "tower"};
    step.Finish();
  });
  Add(targeting->AddState("Answer").OnFinished("Idle"), "answer", [=](Step& step) {
    battle->OnTargets();
    step.Finish();
  });

  ability->AddState("Idle").On("Start", "Hit");
  Add(ability->AddState("Hit").OnFinished("Notify"), "", [=](Step& step) {
    step.Log->push_back("hit " + battle->Target);
    step.Finish();
  });
  Add(ability->AddState("Notify").OnFinished("Idle"), "", [=](Step& step) {
    ++battle->Done;
    step.Finish();
  });

  // This one call runs everything: brain to Aim, targeting through Collect and Answer, brain to
  // Strike, the ability three times, and brain back to Idle. No frame is needed.
  brain->Send("Attack");
  EXPECT_THAT(TakeLog(), ElementsAre("+aim", "+collect", "-collect", "+answer", "-answer", "-aim", "+strike",
                                     "hit wolf", "hit bear", "hit tower", "-strike"));
  for (Machine* machine : {brain, targeting, ability}) EXPECT_EQ(machine->CurrentState()->Name(), "Idle");
}

TEST_F(MachineTest, AnEndlessLoopIsReportedAndGoesOnInTheNextFrame) {
  Machine* machine = NewMachine("Spinner");
  int entries = 0;
  Add(machine->AddState("Left").OnFinished("Right"), "", Finish);
  // Left and Right finish on entry and would chase each other forever; the loop ends by itself at
  // the 700th entry to Right.
  Add(machine->AddState("Right").OnFinished("Left"), "", [&](Step& step) {
    if (++entries < 700) step.Finish();
  });
  ExpectError("Spinner");
  Frame();
  // The frame has to give up in time: with at most 599 entries made, at least 101 are left for the
  // next frame, which must take the loop up again and reach exactly 700.
  EXPECT_LT(entries, 600);
  Frame();
  EXPECT_EQ(entries, 700);
}

TEST_F(MachineTest, DelayedEventsRunInGameTime) {
  Machine* machine = NewMachine();
  State& think = machine->AddState("Think").On("Yes", "Act").On("No", "Rest").OnFinished("Rest");
  // Finishing at once would lead to Rest, but the delayed "Yes" is still on its way and holds the
  // state.
  Add(think, "", [](Step& step) {
    step.Send("Yes", 0.5f);
    step.Finish();
  });
  int acts = 0;
  Add(machine->AddState("Act").On("No", "Rest").On("Soon", "Think"), "", [&](Step& step) {
    ++acts;
    step.Send("No", 10);
    // Leads back to Think long before "No" is due, so that "No" is dropped together with Act.
    step.Send("Soon", 0.001f);
  });
  // Rest answers "Yes" so that a delayed event that outlived its state would show up as Act at the
  // end.
  machine->AddState("Rest").On("Yes", "Act");

  Frame();
  EXPECT_EQ(machine->CurrentState()->Name(), "Think");  // the finished transition waits for the event
  Clock::SetTimeScale(0);
  RunSeconds(1);
  EXPECT_EQ(acts, 0) << "game time stands still";
  Clock::SetTimeScale(1);
  EXPECT_TRUE(RunUntil([=] { return machine->CurrentState()->Name() == "Act"; }));
  Frame();
  EXPECT_EQ(machine->CurrentState()->Name(), "Think");
  // Think was entered anew and has sent another "Yes", due in half a second. The second that
  // follows would bring it out if it were still pending.
  machine->Send("No");  // "Yes" is dropped with the state
  RunSeconds(1);
  EXPECT_EQ(machine->CurrentState()->Name(), "Rest");
}

TEST_F(MachineTest, AFailingActionCountsAsFinished) {
  Machine* machine = NewMachine("Soldier");
  State& attack = machine->AddState("Attack").OnFinished("Idle");
  // Never calls Finish; the exception stands in for it. The second step is still entered, and the
  // failed one still gets its exit.
  Add(attack, "a", [](Step&) { throw InvalidOperation("no weapon"); });
  Add(attack, "b", Finish);
  machine->AddState("Idle");
  ExpectError("Soldier");
  Frame();
  EXPECT_EQ(machine->CurrentState()->Name(), "Idle");
  EXPECT_THAT(TakeLog(), ElementsAre("+a", "+b", "-a", "-b"));
}

TEST_F(MachineTest, RestartsOrGoesOnWhenSwitchedOnAgain) {
  Machine* machine = NewMachine();
  Add(machine->AddState("Start").On("Go", "Walk"), "start");
  Add(machine->AddState("Walk"), "walk");
  machine->On("DEAD", "Start");
  // Takes the log with each call, so every expectation holds only what came after the one before.
  auto expect = [&](const char* what, fsm::Log expected) { EXPECT_EQ(TakeLog(), expected) << what; };
  machine->Send("Go");
  TakeLog();

  machine->Host()->SetActive(false);
  expect("switching off leaves the state", {"-walk"});
  machine->Send("Go");
  expect("a machine that is off takes no events", {});
  machine->Host()->SetActive(true);
  // Sent right after switching on, without a frame: the machine enters Start first and then takes
  // the event there.
  machine->Send("Go");
  expect("it starts anew", {"+start", "-start", "+walk"});

  machine->RestartOnEnable = false;
  machine->SetEnabled(false);
  // Would lead to Start from any state here, so the empty log shows that a parked machine ignores
  // it.
  machine->Send("DEAD");
  Frame();
  machine->SetEnabled(true);
  expect("parked, it keeps its state", {});
  // Only an update follows, without "+walk", because the state was never left.
  Frame();
  expect("and goes on there", {"walk"});

  machine->SetEnabled(false);
  // Set while the machine is already off, so it is the value at switching on that counts. Parking
  // had skipped the exit of Walk, which is now made up for.
  machine->RestartOnEnable = true;
  machine->SetEnabled(true);
  expect("told to restart after all, it leaves the old state first", {"-walk"});
  Frame();
  expect("then starts", {"+start", "start"});
}

TEST_F(MachineTest, MayEndOrRestartItselfInAHook) {
  Machine* machine = NewMachine();
  State& start = machine->AddState("Start").On("Go", "Work");
  State& work = machine->AddState("Work").OnFinished("Start");
  Add(start, "start");
  Step* first = Add(work, "a");
  Add(work, "b");

  // Switching off exits the running step at once, so the second one is never entered. The new
  // start waits until the step has written its line, and the Finish at the end belongs to an entry
  // that is over.
  first->Enter = [](Step& step) {  // returned to a pool and taken out again by its own action
    step.Owner()->SetActive(false);
    step.Owner()->SetActive(true);
    step.Log->push_back("reused");
    step.Machine()->Send("Nothing");
    step.Finish();
  };
  machine->Send("Go");
  EXPECT_THAT(TakeLog(), ElementsAre("+start", "-start", "+a", "-a", "reused", "+start"));

  first->Enter = [](Step& step) {
    // What follows must have no effect: Finish would otherwise lead to Start, but the log ends
    // with the exit and the second step is not entered.
    Destroy(step.Owner());
    step.Send("Go");
    step.Finish();
  };
  machine->Send("Go");
  Frame();
  EXPECT_THAT(TakeLog(), ElementsAre("-start", "+a", "-a"));
}

TEST_F(MachineTest, AnActionMayReplaceTheWholeProgram) {
  Machine* machine = NewMachine();
  State& start = machine->AddState("Start");
  auto replace = [this](Step& step) {
    auto* own = step.Machine().Get();
    // Drops the states, among them the one whose step is running. The test relies on that step
    // outliving them, as its log and name are used further down.
    own->Program = {};
    own->OnAfterLoad();
    // The first state of the emptied program, and therefore its start.
    Add(own->AddState("New"), "new");
    step.Log->push_back("replaced by " + step.Name);
    step.Finish();
  };
  Add(start, "a", replace);
  Add(start, "b");
  // The new state is entered and updated within the same frame, and the old second step never
  // appears.
  Frame();
  EXPECT_THAT(TakeLog(), ElementsAre("+a", "-a", "replaced by a", "+new", "new"));

  State& next = machine->AddState("Next");
  machine->On("Go", "Next");
  // Replacing during an update differs from replacing on entry: the new start state is entered in
  // the same frame, but gets no update in it.
  Add(next, "c")->Update = replace;
  machine->Send("Go");
  Frame();
  EXPECT_THAT(TakeLog(), ElementsAre("-new", "+c", "c", "-c", "replaced by c", "+new"));
}

TEST_F(MachineTest, ALateFinishEndsOnlyItsOwnEntry) {
  Machine* machine = NewMachine();
  std::vector<Callback<>> ends;
  // Each entry hands out its own callback: ends[0] comes from the first frame, ends[1] from
  // entering Work again.
  Add(machine->AddState("Work").On("Again", "Work").OnFinished("Done"), "",
      [&](Step& step) { ends.push_back(step.FinishLater()); });
  machine->AddState("Done");
  Frame();
  machine->Send("Again");
  // The entry it belongs to is over. If it counted for the current one, the next frame would lead
  // to Done.
  ends[0]();
  Frame();
  EXPECT_EQ(machine->CurrentState()->Name(), "Work");
  ends[1]();
  Frame();
  EXPECT_EQ(machine->CurrentState()->Name(), "Done");
  DestroyNow(machine);
  // The callback may outlive its machine; calling it then does nothing.
  ends[1]();
}

TEST_F(MachineTest, WaitsAndDelayedEventsStandStillWhileParked) {
  Machine *waiting = NewMachine(), *expecting = NewMachine();
  // Two ways to wait one second: an action that finishes, and a delayed event from a step that
  // never does.
  waiting->AddState("Guard").OnFinished("Rest").Add<Wait>()->Time = 1;
  Add(expecting->AddState("Guard").On("Tired", "Rest"), "", [](Step& step) { step.Send("Tired", 1); });
  auto forBoth = [&](auto act) {
    for (Machine* machine : {waiting, expecting}) act(machine);
  };
  forBoth([](Machine* machine) {
    machine->AddState("Rest");
    machine->RestartOnEnable = false;
  });
  RunSeconds(0.5f);
  forBoth([](Machine* machine) { machine->SetEnabled(false); });
  // Far more than the second they wait for, so both would be through at once if parked time
  // counted.
  RunSeconds(5);
  forBoth([](Machine* machine) { machine->SetEnabled(true); });
  // 0.5 and 0.4 make 0.9 seconds of running time, just short of the second; the 0.2 below bring it
  // to 1.1.
  RunSeconds(0.4f);
  forBoth([](Machine* machine) { EXPECT_EQ(machine->CurrentState()->Name(), "Guard"); });
  RunSeconds(0.2f);
  forBoth([](Machine* machine) { EXPECT_EQ(machine->CurrentState()->Name(), "Rest"); });
}

TEST_F(MachineTest, ParametersStandForVariables) {
  Machine* machine = NewMachine();
  machine->AddVariable<float>("Speed", 2);
  machine->AddVariable<int>("Count");
  machine->AddVariable<Array>("Path", {new VariableOf<Vector2>("", {1, 2})});

  Action::Float speed = 1;
  Action::Text name = "Axe";
  Action::Store<int> count;
  speed = 3;
  count = 5;  // not bound: dropped
  EXPECT_EQ(speed, 3);
  EXPECT_EQ(name, "Axe");
  // From here on the variable's 2 counts instead of the parameter's own 3, and assignments go to
  // the variable.
  speed.Bind(machine->FindVariable("Speed"));
  count.Bind(machine->FindVariable("Count"));
  EXPECT_EQ(speed, 2);
  speed = 4;
  count = 6;
  EXPECT_EQ(*machine->FindVariable<float>("Speed"), 4);
  EXPECT_EQ(*machine->FindVariable<int>("Count"), 6);
  // Looking up a variable as the wrong kind gives null, whereas binding a parameter to one throws.
  EXPECT_EQ(machine->FindVariable<int>("Speed"), nullptr);
  EXPECT_THROW(speed.Bind(machine->FindVariable("Count")), InvalidCast);
  speed.SetNone();
  EXPECT_TRUE(speed.IsNone());

  auto snapshot = machine->CopyVariables();
  // Changes an element in place, which would reach the snapshot too if the copies shared their
  // elements.
  machine->FindVariable<Array>("Path")->at(0)->As<Vector2>() = {8, 9};
  machine->FindVariable<Array>("Path")->emplace_back(new VariableOf<bool>("", true));
  *machine->FindVariable<float>("Speed") = 7;
  EXPECT_EQ(machine->FindVariable("Path")->ToText(), R"([{"Vector2":[8,9]},{"Bool":true}])");
  // Brings back the values by name: the path loses its added element, and Speed returns from 7 to
  // 4.
  for (const auto& old : snapshot) machine->FindVariable(old->Name())->Assign(*old);
  EXPECT_EQ(machine->FindVariable("Path")->ToText(), R"([{"Vector2":[1,2]}])");
  EXPECT_EQ(*machine->FindVariable<float>("Speed"), 4);
  EXPECT_THROW(machine->FindVariable("Speed")->Assign(*machine->FindVariable("Count")), InvalidCast);
}

}  // namespace
}  // namespace engine::fsm
