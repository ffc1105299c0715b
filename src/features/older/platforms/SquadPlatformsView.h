#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"

namespace game {

class PurchaseSquadSlotWidget;
class SnappingCameraManipulator;
class SquadDotsGrid;
struct CurrentArmySwitchedEvent;

// The player's squads on their platforms. The one that he looks at is the current one.
class SquadPlatformsState final : public AbstractGameState {
 public:
  SquadPlatformsState()
      : AbstractGameState("squad_platforms", "UI/Screen/SquadPlatformsView", "UI/TopHud/MarketTopHud") {}
};

class SquadPlatformsView final : public AbstractUIView {
 public:
  engine::Ref<engine::SceneObject> Left, Right;  // buttons
  engine::Ref<engine::SceneObject> SquadTemplate;
  engine::Ref<PurchaseSquadSlotWidget> Slot;  // of the current squad
  engine::Ref<SquadDotsGrid> Dots;
  FIELDS(AbstractUIView, Left, Right, SquadTemplate, Slot, Dots)

  void Activate(AbstractGameState*) override;
  void Cleanup(AbstractGameState*) override;
  void Refresh() override;
  void OnUpdate() override;

  void OnLeft();
  void OnRight();
  METHODS(AbstractUIView, OnLeft, OnRight)

 private:
  void RecenterArmy(const CurrentArmySwitchedEvent& event);

  engine::Ref<engine::SceneObject> m_Lobby;  // in the world behind the screen
  engine::Ref<SnappingCameraManipulator> m_Camera;
};

}  // namespace game
