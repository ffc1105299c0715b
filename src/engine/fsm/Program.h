#pragma once

#include "engine/fsm/State.h"

namespace engine::fsm {

// What a machine does: its states, variables and events. In a template it reads
//   "Machine": { "Program": {
//     "start": "Idle",
//     "variables": { "Pause": { "Float": 1.5 }, "Hits": { "Int": 0 } },
//     "events": { "DEAD": "Dying" },
//     "states": {
//       "Idle": { "actions": [{ "Wait": { "Time": { "variable": "Pause" } } }], "finished": "Walk" },
//       "Walk": { "events": { "BLOCKED": "Idle" } },
//       "Dying": {} } } }
// The events beside the states hold in every state that has none of its own for the event. Without "start",
// the first state is the start. An action is its class with its parameters; one without any may be just the
// name. A parameter is a value, { "variable": name }, or null for none.
// A template that starts from another one names only what is different: the states, variables and events of
// the same name are exchanged, the others stay.
struct Program {
  std::string Start;
  std::vector<Pin<Variable>> Variables;
  std::vector<Transition> Events;
  std::vector<Pin<State>> States;

  State* FindState(std::string_view name) const;
  Variable* FindVariable(std::string_view name) const;
};

void ReadField(Program& field, const Json& value, FieldReader& reader);
Json WriteField(const Program& field);
void MapField(Program& field, const ObjectMap& copies);

}  // namespace engine::fsm
