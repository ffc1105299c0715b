#pragma once

#include "ui/AbstractDialog.h"

namespace game {

// They remind the player of his friends, and lead to the button that invites them or gives them something.
class InviteFriendsDialog final : public AbstractDialog {
 public:
  void OnInvite();
  METHODS(AbstractDialog, OnInvite)
};

class GiveFriendGiftsDialog final : public AbstractDialog {
 public:
  void OnGive();
  METHODS(AbstractDialog, OnGive)
};

}  // namespace game
