#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/skeleton/SkeletonData.h"

namespace game {

class UnitInstance;

// What happens when an animation comes to a certain moment: dust where somebody falls. A new kind says in
// ReactToEvent what it does.
class AbstractEventReactor : public engine::Component {
 public:
  float Delay = 0;  // seconds after the moment
  FIELDS(Component, Delay)

  void OnSkeletonEvent(const engine::SkeletonEvent& event);
  // The model has just been taken into use.
  virtual void Reset() {}

 protected:
  virtual void ReactToEvent() = 0;
  const engine::SkeletonEvent& Event() const { return m_Event; }  // the last one
  // Whose model it is; none on a screen.
  UnitInstance* ActingUnit() const;

 private:
  static engine::Routine ReactLater(engine::Ref<AbstractEventReactor> reactor);

  engine::SkeletonEvent m_Event;
};

// Beside the SkeletonAnimation of a model: tells the reactors of an object when an event of that name comes.
//   "SkeletonEventReactor": { "EventTargets": [{ "Event": "Fallen", "Target": "." }] },
//   "ER_SpawnCompiledVFX": { "CompiledVfxFile": "fall-dust" }
class SkeletonEventReactor final : public engine::Component {
 public:
  struct EventTarget {
    std::string Event;
    engine::Ref<engine::SceneObject> Target;
    RECORD(Event, Target)
  };
  std::vector<EventTarget> EventTargets;
  FIELDS(Component, EventTargets)

  void OnEnable() override;
  void OnDisable() override;

 private:
  void Tell(const engine::SkeletonEvent& event);
};

}  // namespace game
