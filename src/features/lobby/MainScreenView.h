/*
 * Describes the home screen as a state, a view and a top bar. The state refers to the other two by
 * text, and the view plays its Music when shown and also offers it through MenuMusic.
 */
#pragma once

#include "engine/ui/Widgets.h"
#include "startup/GameStateManager.h"
#include "ui/AbstractTopHud.h"
#include "ui/AbstractUIView.h"

namespace game {

// Where the player is at home.
class MainScreenState final : public AbstractGameState {
 public:
  // The last two strings spell the class names of the view and the top bar, so renaming either
  // class has to change them too.
  MainScreenState() : AbstractGameState("home_screen", "MainScreenView", "MainScreenTopHud") {}
};

class MainScreenView final : public AbstractUIView {
 public:
  engine::Ref<engine::AudioClip> Music;
  FIELDS(AbstractUIView, Music)

  void OnBattle();
  METHODS(AbstractUIView, OnBattle)

  engine::AudioClip* MenuMusic() const override { return Music; }
  void Activate(AbstractGameState*) override;
  void OnShow() override;
  void Cleanup(AbstractGameState*) override;
};

class MainScreenTopHud final : public AbstractTopHud {
 public:
  engine::Ref<engine::ui::Label> PlayerName;
  FIELDS(AbstractTopHud, PlayerName)

  void ShowHud(IHudParent* parent) override;
  // Asks whether to close the game.
  void OnBackButton() override;
};

}  // namespace game
