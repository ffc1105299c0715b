#pragma once

#include "startup/GameStateManager.h"
#include "ui/AbstractUIView.h"

namespace game {

class PlayStageState final : public AbstractGameState {
 public:
  PlayStageState() : AbstractGameState("battle", "GameStageView", "UI/TopHud/PlayStageBar") {}

  // A paused battle has its own way out.
  void OnBackPressed() override;
  bool CanSaveData() const override;
  // What it holds, the battle needs.
  bool CanClearCacheOnLowMemory() const override { return false; }
  engine::Routine OnExit(GameStateTransitionOption transition) override;
};

// The screen of a battle.
class GameStageView final : public AbstractUIView {
 public:
  // Stops the battle, and asks whether the player gives it up.
  void OnPause();
  METHODS(AbstractUIView, OnPause)

  void Activate(AbstractGameState*) override {}
  void Cleanup(AbstractGameState*) override {}
};

}  // namespace game
