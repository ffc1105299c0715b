#pragma once

#include "engine/core/Callback.h"
#include "engine/ui/Widgets.h"
#include "startup/GameStateManager.h"
#include "ui/AbstractUIView.h"

namespace engine {
class AudioClip;
class HttpRequest;
}  // namespace engine

namespace game {

// The first state of each start, and after a reload.
class TitleScreenState final : public AbstractGameState {
 public:
  TitleScreenState() : AbstractGameState("title_screen", "UI/Screen/TitleScreenView") {}
  // Closes the game at once.
  void OnBackPressed() override;
};

// The way into the game while it has no launcher: signs in at the sample server, connects, shows who plays,
// and lets him in.
class TitleScreenView final : public AbstractUIView {
 public:
  engine::Ref<engine::Localizer> Status, Level;
  engine::Ref<engine::ui::Label> PlayerName, Gold, Gems;
  engine::Ref<engine::SceneObject> Player, FailureBox;
  engine::Ref<engine::AudioClip> TitleMusic, LobbyMusic;  // one after the other
  FIELDS(AbstractUIView, Status, Level, PlayerName, Gold, Gems, Player, FailureBox, TitleMusic, LobbyMusic)

  void OnPlay();
  void OnTryAgain();
  METHODS(AbstractUIView, OnPlay, OnTryAgain)

  void Activate(AbstractGameState*) override;
  void Cleanup(AbstractGameState*) override;

 private:
  void SignIn();
  void OnSignedIn(const engine::HttpRequest& request);
  void OnSignInFailed(const std::string& error);
  void OnConnected(bool isLoggedIn);
  // Asks the player; the answer counts as having seen it.
  void ShowFailure(engine::Callback<void(int)> answer);
  // Once the server has sent the player's state.
  engine::Routine ShowPlayer();

  engine::Callback<void(int)> m_FailureSeen;
};

}  // namespace game
