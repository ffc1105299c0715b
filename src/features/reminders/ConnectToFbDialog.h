#pragma once

#include "ui/AbstractDialog.h"

namespace game {

// Asks the player to connect an account of the social network, and who doesn't want to whether he is sure.
// No screen opens them.
class ConnectToFbDialog final : public AbstractDialog {
 public:
  void OnConnectToFB() { CloseDialog(); }
  void OnSkip();
  METHODS(AbstractDialog, OnConnectToFB, OnSkip)
};

class FacebookWarningDialog final : public AbstractDialog {
 public:
  void OnConfirm();
  void OnCancel() { CloseDialog(); }
  METHODS(AbstractDialog, OnConfirm, OnCancel)
};

}  // namespace game
