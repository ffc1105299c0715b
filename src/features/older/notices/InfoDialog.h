#pragma once

#include <string>

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// Says something, and closes by its cross or by a button. A TipManagerDialog asks.
class InfoDialog : public AbstractDialog {
 public:
  void Init(const std::string& message);
  // In place of the cross.
  void ShowOkButton();
  engine::Callback<> OkButtonCallback;  // however the player closes it

  engine::Ref<engine::ui::Label> BodyText;
  engine::Ref<engine::SceneObject> OkButton, XButton;
  FIELDS(AbstractDialog, BodyText, OkButton, XButton)

  void OkButtonPressed();
  METHODS(AbstractDialog, OkButtonPressed)

  void OnBackPressed() override { OkButtonPressed(); }
  void DoReset() override;
};

// A text in front of a picture.
class AnnouncementDialog final : public InfoDialog {};

// There is a newer version of the game.
class VersionDialog final : public InfoDialog {
 public:
  // The player may have to go to the store. Without an address it is the usual one.
  void Init(const std::string& message, bool allowClose, const std::string& address = "");

  void GoToAppStore();
  METHODS(InfoDialog, GoToAppStore)

  void OnBackPressed() override;
  void DoReset() override {}  // Init says all

 private:
  std::string m_Address;
};

}  // namespace game
