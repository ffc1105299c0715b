/*
 * Reads, writes and copies what a machine does: its variables, states, actions and transitions.
 * Reading adds to what the program already holds, so a second read can change values, replace
 * whole states and redirect global events. Field types report to the ProgramReader, which puts the
 * place in front and passes the problem to the outer reader; then reading goes on. Both reading
 * and copying complete the variables first and then open a VariableScope, in which the actions
 * find their bindings by name.
 */
#include "engine/fsm/Program.h"

#include "engine/core/Class.h"
#include "engine/core/Console.h"

namespace engine::fsm {

namespace {

template <class Items>
auto* FindNamed(const Items& items, std::string_view name) {
  auto found =
      std::find_if(items.begin(), items.end(), [&](const auto& item) { return item->Name() == name; });
  return found == items.end() ? nullptr : found->Get();
}

// Puts the state and action in front of what is reported.
class ProgramReader final : public FieldReader {
 public:
  ProgramReader(Program& program, FieldReader& outer) : m_Program(program), m_Outer(outer) {}

  Object* FindObject(const std::string& reference, const std::type_info& wanted) override {
    return m_Outer.FindObject(reference, wanted);
  }
  // For example: state 'Idle', Wait.Time: there is no variable 'Speed'
  void Report(const std::string& problem) override {
    m_Outer.Report(m_Place + (m_Place.empty() ? "" : ": ") + problem);
  }

  void Read(const Json& json) {
    for (const auto& [name, value] : json["variables"].Members()) {
      m_Place = "variable '" + name + "'";
      if (Pin<Variable> variable = ReadVariable(name, value, *this)) SetVariable(std::move(variable));
    }
    VariableScope scope(m_Program.Variables);
    for (const auto& [name, state] : json["states"].Members()) ReadState(name, state);
    m_Place = "events";
    for (Transition& transition : ReadTransitions(json["events"])) SetEvent(std::move(transition));
    // A start that is already set stays if the JSON gives none; the first state is the last
    // resort.
    m_Program.Start = json.Text("start", m_Program.Start);
    if (m_Program.Start.empty() && !m_Program.States.empty())
      m_Program.Start = m_Program.States.front()->Name();
    // Comes last, since a transition may name a state that is read after it.
    CheckStates();
  }

 private:
  static std::vector<Transition> ReadTransitions(const Json& json) {
    std::vector<Transition> transitions;
    for (const auto& [event, state] : json.Members()) transitions.push_back({event, state.AsText()});
    return transitions;
  }

  // What is there already keeps its place, and the actions that are bound to it.
  void SetVariable(Pin<Variable> variable) {
    Variable* present = m_Program.FindVariable(variable->Name());
    if (!present) return m_Program.Variables.push_back(std::move(variable));
    try {
      present->Assign(*variable);
    } catch (const InvalidCast& wrongKind) {
      Report(wrongKind.Message());
    }
  }

  void SetEvent(Transition transition) {
    // A second transition for the same event would have no effect, since the machine takes the
    // first it finds.
    for (Transition& present : m_Program.Events)
      if (present.Event == transition.Event) return void(present = std::move(transition));
    m_Program.Events.push_back(std::move(transition));
  }

  void ReadState(const std::string& name, const Json& json) {
    // Unlike a variable, a state that is already there is replaced as a whole: its old actions and
    // transitions don't carry over. The new one takes the same place in the list, so the first
    // state stays first.
    Pin<State> state = new State(name);
    auto present = std::find_if(m_Program.States.begin(), m_Program.States.end(),
                                [&](const auto& other) { return other->Name() == name; });
    if (present == m_Program.States.end())
      m_Program.States.push_back(state);
    else
      *present = state;
    state->Events = ReadTransitions(json["events"]);
    state->Finished = json.Text("finished");
    for (const Json& action : json["actions"]) {
      m_Place = "state '" + name + "'";
      // An action is a bare name, such as "Wait", or an object with its parameters, such as
      // {"Wait": {"Time": 2}}. An object with several members gives several actions.
      if (action.IsText()) {
        ReadAction(*state, action.AsText(), {});
      } else {
        for (const auto& [type, parameters] : action.Members()) ReadAction(*state, type, parameters);
      }
    }
  }

  void ReadAction(State& state, const std::string& className, const Json& parameters) {
    // An unknown class is reported and left out; the state keeps its other actions.
    const Class* type = Class::Find(className);
    auto* action = type ? type->New<Action>() : nullptr;
    if (!action) return Report("there is no action '" + className + "'");
    state.Add(action);
    for (const auto& [name, value] : parameters.Members()) {
      m_Place = "state '" + state.Name() + "', " + className + "." + name;
      if (const Class::Field* field = type->FindField(name))
        field->Type->Read(field->In(*action), value, *this);
      else
        Report("there is no such parameter");
    }
  }

  // Reports, but changes nothing: at run time an event to a missing state is ignored, and a
  // missing finished state leaves the machine where it is. An empty name passes, since it stands
  // for no transition.
  void CheckStates() {
    auto check = [this](const std::string& from, const std::string& to) {
      m_Place = from;
      if (!to.empty() && !m_Program.FindState(to)) Report("there is no state '" + to + "' to go to");
    };
    check("start", m_Program.Start);
    for (const Transition& transition : m_Program.Events)
      check("event " + transition.Event, transition.State);
    for (const auto& state : m_Program.States) {
      check("state '" + state->Name() + "', finished", state->Finished);
      for (const Transition& transition : state->Events)
        check("state '" + state->Name() + "', event " + transition.Event, transition.State);
    }
  }

  Program& m_Program;
  FieldReader& m_Outer;
  std::string m_Place;
};

Json WriteTransitions(const std::vector<Transition>& transitions) {
  Json json = Json::NewObject();
  for (const Transition& transition : transitions) json.Set(transition.Event, transition.State);
  return json;
}

Json WriteAction(const Action& action) {
  const Class* type = Class::Of(action);
  // Without a registered class there is neither a name nor a list of fields to write.
  if (!type) return nullptr;
  Json parameters = Json::NewObject();
  for (const Class::Field& field : type->Fields())
    parameters.Set(field.Name, field.Type->Write(field.In(action)));
  return Json::NewObject({{type->Name(), parameters}});
}

// Builds each action anew and copies it field by field, so members that aren't registered as
// fields start as constructed. The copied state still has to join its machine, as
// Machine::OnAfterLoad makes its states do.
Pin<State> CopyState(const State& original, const ObjectMap& copies) {
  auto* state = new State(original.Name());
  state->Events = original.Events;
  state->Finished = original.Finished;
  for (const auto& action : original.Actions()) {
    const Class* type = Class::Of(*action);
    if (!type) {
      Console::Error("can't copy the action " + ReadableTypeName(typeid(*action).name()) +
                     ": its class has no REGISTER line");
      continue;
    }
    auto* copy = type->New<Action>();
    state->Add(copy);
    for (const Class::Field& field : type->Fields())
      field.Type->Copy(field.In(*copy), field.In(*action), copies);
  }
  return state;
}

}  // namespace

State* Program::FindState(std::string_view name) const {
  return FindNamed(States, name);
}
Variable* Program::FindVariable(std::string_view name) const {
  return FindNamed(Variables, name);
}

void ReadField(Program& field, const Json& value, FieldReader& reader) {
  ProgramReader(field, reader).Read(value);
}

Json WriteField(const Program& field) {
  Json variables = Json::NewObject(), states = Json::NewObject();
  for (const auto& variable : field.Variables) variables.Set(variable->Name(), WriteVariable(*variable));
  for (const auto& state : field.States) {
    // A list, because actions are entered in their order.
    Json actions = Json::NewList();
    for (const auto& action : state->Actions()) actions.Add(WriteAction(*action));
    states.Set(state->Name(), Json::NewObject({{"actions", actions},
                                               {"events", WriteTransitions(state->Events)},
                                               {"finished", state->Finished}}));
  }
  return Json::NewObject({{"start", field.Start},
                          {"variables", variables},
                          {"events", WriteTransitions(field.Events)},
                          {"states", states}});
}

// Until here the copy shares its variables and states with the original.
void MapField(Program& field, const ObjectMap& copies) {
  for (auto& variable : field.Variables) {
    variable = variable->Copy();
    variable->MapReferences(copies);
  }
  // Holds the copied variables, so that a copied action binds to its own machine's variable and
  // not to the original's. It has to be open before the first state is copied.
  VariableScope scope(field.Variables);
  for (auto& state : field.States) state = CopyState(*state, copies);
}

}  // namespace engine::fsm
