#pragma once

#include "engine/core/Static.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractUIView.h"
#include "ui/GameStateManager.h"

namespace engine {
class Atlas;
}

namespace game {

// The first state of each start, and after a reload.
class TitleScreenState final : public AbstractGameState {
 public:
  TitleScreenState() : AbstractGameState("title_screen", "UI/Screen/TitleScreenView") {}
  // Closes the game at once.
  void OnBackPressed() override;
};

// Launches the game, and lets the player in. Who gets there within a second neither sees nor hears the title,
// which takes longer to load than all answers of the server.
class TitleScreenView final : public AbstractUIView {
 public:
  engine::Ref<engine::AudioClip> TitleMusic, LobbyMusic;  // one after the other
  engine::Ref<engine::ui::Label> Version;
  engine::Ref<engine::Localizer> Status;     // says what the player waits for
  engine::Ref<engine::SceneObject> Loading;  // covers the title when only the lobby isn't ready yet
  engine::Ref<engine::ui::ProgressBar> LoadBar;
  engine::Ref<engine::ui::Label> Percent;
  std::vector<engine::Ref<engine::Atlas>> LobbyDrawings;  // what the main screen needs of any player
  FIELDS(AbstractUIView, TitleMusic, LobbyMusic, Version, Status, Loading, LoadBar, Percent, LobbyDrawings)

  // To the main screen. A new player sees the film of the first chapter, and is in his first battle …
  static void LetIn();
  // Set when something else shall be shown at the start (./play --show): then new players begin in the lobby,
  // too.
  static engine::Static<bool> LobbyForNewPlayers;

  void Activate(AbstractGameState*) override;
  void Cleanup(AbstractGameState*) override {}

 private:
  engine::Routine Appear();
  engine::Routine Launch();
  engine::Routine PrepareLobby();
};

}  // namespace game
