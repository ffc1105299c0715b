#pragma once

#include "engine/scene/Component.h"

namespace game {

// Runs step routines for code that has no component of its own:
//   ServiceLocator::GetService<IStepRoutineService>()->Process(ShowLater());
class IStepRoutineService {
 public:
  virtual engine::RoutineHandle Process(engine::Routine work) = 0;
  virtual void Stop(const engine::RoutineHandle& workRef) = 0;

 protected:
  ~IStepRoutineService() = default;
};

// The service for as long as this component exists. It stands in the first scene, before the managers.
class StepRoutineManager final : public engine::Component, public IStepRoutineService {
 public:
  // One that a battle starts lives by its steps, and ends with it.
  engine::RoutineHandle Process(engine::Routine work) override;
  void Stop(const engine::RoutineHandle& workRef) override { StopRoutine(workRef); }

  void OnCreate() override;
  void OnDestroy() override;
};

}  // namespace game
