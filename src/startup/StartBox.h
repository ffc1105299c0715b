#pragma once

#include "engine/core/EnumTable.h"
#include "engine/text/Localizer.h"
#include "ui/AbstractDialog.h"

namespace engine::ui {
class Grid;
class Label;
class Sprite;
}  // namespace engine::ui

namespace game {

// What can hold up the way into the game. Each has its texts: "Start/Box/Full/Title", "…/Heading", "…/Text",
// and "…/Button" where the player can do something better than to try again.
ENUM(StartProblem, Unreachable, Full, Unwritable, Damaged, DamagedUpdate, Maintenance, Refused, NewVersion,
     MobileData, Restart, Running, Unforeseen);

// Tells the player what holds up the start. He does what the main button says, or closes the game.
//   co_await StartBox::Ask(StartProblem::Unreachable);
class StartBox final : public AbstractDialog {
 public:
  // Ends with the main button. Where waiting may help, time presses it. A text of the publisher's own takes
  // the place of the usual one.
  static engine::Routine Ask(StartProblem problem, std::vector<engine::TextParameter> parameters = {},
                             std::string text = "");

  engine::Ref<engine::ui::Sprite> Portrait, Picture;
  engine::Ref<engine::Localizer> Title, Heading, Text, MainText;
  engine::Ref<engine::ui::Grid> Buttons;
  engine::Ref<engine::SceneObject> News;   // the way to the game's page, while the servers are closed
  engine::Ref<engine::Localizer> Account;  // the number of who isn't let in, for when he writes to us
  FIELDS(AbstractDialog, Portrait, Picture, Title, Heading, Text, MainText, Buttons, News, Account)

  void OnMain();
  void OnNews();
  void OnQuitGame();
  METHODS(AbstractDialog, OnMain, OnNews, OnQuitGame)

  void OnBackPressed() override { OnQuitGame(); }
  void OnUpdate() override;

 private:
  void Show(StartProblem problem, std::vector<engine::TextParameter> parameters, const std::string& text);

  bool m_IsAnswered = false;
  double m_NextTry = 0;  // in real time; 0 waits for the player
  int m_ShownSeconds = 0;
};

}  // namespace game
