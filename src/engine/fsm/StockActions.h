#pragma once

#include "engine/fsm/Action.h"

namespace engine::fsm {

// --- The actions that any machine can use. They finish at once where nothing else is said. ---

// Finishes after so many seconds of game time.
class Wait : public Action {
 public:
  Float Time = 1;
  Event FinishEvent;
  FIELDS(Action, Time, FinishEvent)

  void OnEnter() override;
  void OnUpdate() override;

 private:
  double m_End = 0;
};

// Sends what holds of A and B. With EveryFrame it goes on comparing, and does not finish.
template <class T>
class Compare : public Action {
 public:
  Parameter<T> A, B;
  Event Less, Equal, Greater;
  Bool EveryFrame;
  FIELDS(Action, A, B, Less, Equal, Greater, EveryFrame)

  void OnEnter() override {
    Test();
    if (!EveryFrame) Finish();
  }
  void OnUpdate() override { Test(); }

 private:
  void Test() { Send(A.Get() < B.Get() ? Less : B.Get() < A.Get() ? Greater : Equal); }
};
class CompareFloats : public Compare<float> {};
class CompareInts : public Compare<int> {};

class CompareTexts : public Action {
 public:
  Text A, B;
  Event Equal, Different;
  FIELDS(Action, A, B, Equal, Different)

  void OnEnter() override;
};

class TestBool : public Action {
 public:
  Bool Value;
  Event True, False;
  FIELDS(Action, Value, True, False)

  void OnEnter() override;
};

// Gives variables of its own machine new values.
class SetVariables : public Action {
 public:
  VariableEntries Values;
  FIELDS(Action, Values)

  void OnEnter() override;
};

// Sends one of the events, by the chance of its battle. A missing weight is 1.
class RandomBranch : public Action {
 public:
  std::vector<Event> Events;
  std::vector<float> Weights;
  FIELDS(Action, Events, Weights)

  void OnEnter() override;
};

// To its own machine, or to those on the target. A delay is game time; the event is dropped when the
// receiving machine leaves its state before.
class SendEvent : public Action {
 public:
  Event Name;
  Float Delay = 0;
  SceneObjectParameter Target;
  FIELDS(Action, Name, Delay, Target)

  void OnEnter() override;
};

// Switches the target, or its own object, on or off.
class ActivateObject : public Action {
 public:
  SceneObjectParameter Target;
  Bool Active = true;
  FIELDS(Action, Target, Active)

  void OnEnter() override;
};

}  // namespace engine::fsm
