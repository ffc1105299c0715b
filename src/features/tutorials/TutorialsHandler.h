#pragma once

#include "engine/core/FieldType.h"
#include "engine/scene/Component.h"

namespace game {

class BaseTutorialsHandler;

// A step of a section: see TutorialPrototype.
struct TutorialId {
  int sectionId = -1, stepId = -1;
  auto operator<=>(const TutorialId&) const = default;
};
// As [10, 101].
void ReadField(TutorialId& id, const engine::Json& value, engine::FieldReader& reader);
engine::Json WriteField(const TutorialId& id);

// An asset that knows a moment: what the player has reached, and what the object shows that asks.
class BaseTutorialsCondition : public engine::Object {
 public:
  // Whatever is missing: no.
  bool Check(const BaseTutorialsHandler& handler) const;

 private:
  virtual bool Holds(const BaseTutorialsHandler& handler) const = 0;
};

// An asset that does one thing of a step, for whichever handler names it.
class BaseTutorialsTask : public engine::Object {
 public:
  virtual void Execute(BaseTutorialsHandler&) {}
  // Once in each frame until the step ends.
  virtual void Update(BaseTutorialsHandler&) {}
  // Puts things back. None when the handler has gone.
  virtual void Reverse(BaseTutorialsHandler*) {}
};

// What a handler does in a step, once the condition holds.
struct TutorialsPasser {
  TutorialId Id;
  engine::Ref<BaseTutorialsCondition> condition;
  std::vector<engine::Ref<BaseTutorialsTask>> tasks;
  RECORD(Id, condition, tasks)
};

// Stands on an object of a screen, and says in which steps it takes part.
class BaseTutorialsHandler : public engine::Component {
 public:
  std::vector<TutorialsPasser> TutorialsPassers;
  FIELDS(Component, TutorialsPassers)
};

// When triggers look whether their section can begin. At the login all of them do; those of a battle do so
// again and again while it is fought.
ENUM(ETutorialsTriggerTiming, INVALID, EnterBattle, SwitchState, HudEnable, DialogClose, HudFunctionUnlcok,
     DuringBattle, Login = 255);

// Begins a section at its first step. What it stands on is what the section teaches: whoever has used that,
// by himself or when told, knows it.
class BaseTutorialsTrigger final : public BaseTutorialsHandler {
 public:
  ETutorialsTriggerTiming Timing{};
  FIELDS(BaseTutorialsHandler, Timing)

  void OnStart() override;
  void OnEnable() override;

  // Its section begins, if the moment has come and the player doesn't know it.
  void Offer(const TutorialsPasser& passer);
  // The section was interrupted. It begins again when its object is next visible.
  void OfferAgain(TutorialId id) { m_Interrupted = id; }

 private:
  void OnUsed();
  TutorialId m_Interrupted;
};

}  // namespace game
