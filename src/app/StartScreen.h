#pragma once

#include "engine/core/Event.h"
#include "engine/scene/Component.h"

namespace engine {
class AudioClip;
class HttpRequest;
class Localizer;
namespace ui {
class Label;
}
}  // namespace engine

namespace app {

// The way into the game while it has no launcher: signs in at the sample server, connects, and shows who
// plays.
class StartScreen : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Status, Level;
  engine::Ref<engine::ui::Label> PlayerName, Gold, Gems;
  engine::Ref<engine::SceneObject> Player, FailureBox;
  engine::Ref<engine::AudioClip> TitleMusic, MenuMusic;  // one after the other
  FIELDS(Component, Status, Level, PlayerName, Gold, Gems, Player, FailureBox, TitleMusic, MenuMusic)

  void OnOpenGallery();
  void OnTryAgain();
  METHODS(Component, OnOpenGallery, OnTryAgain)

  void OnStart() override;
  void OnDestroy() override;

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

// Brings up the managers that stay, and the design tables, if that hasn't happened yet.
void StartGame();

// The scene "Start": the managers that stay, the design tables, and this screen.
void MakeStartScene();

}  // namespace app
