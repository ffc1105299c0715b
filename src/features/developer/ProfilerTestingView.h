#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"

namespace game {

class UnitInstance;

class ProfilerTestingState final : public AbstractGameState {
 public:
  ProfilerTestingState() : AbstractGameState("profiler_testing", "ProfilerTestingView") {}
  void OnBackPressed() override;
};

// A crowd before a tower that doesn't fall, to see what units cost: their drawing, their minds.
class ProfilerTestingView final : public AbstractUIView {
 public:
  engine::Ref<engine::ui::Label> UnitCountLabel;
  engine::Ref<engine::SceneObject> Cameras, World;  // templates, as for each battle
  FIELDS(AbstractUIView, UnitCountLabel, Cameras, World)

  void AddUnit();
  void ToggleSkeleton();
  void ToggleFSM();
  void ChangeVSync();
  METHODS(AbstractUIView, AddUnit, ToggleSkeleton, ToggleFSM, ChangeVSync)

  void Activate(AbstractGameState* state) override;
  void Cleanup(AbstractGameState* state) override;

 private:
  engine::Routine Begin();

  engine::Ref<engine::SceneObject> m_Camera, m_World, m_Scenery;
  std::vector<engine::Ref<UnitInstance>> m_Units;
  bool m_IsSkeletonActive = true, m_IsFSMActive = true;
};

}  // namespace game
