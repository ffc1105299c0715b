/*
 * Each reminder closes itself first, then opens the PlayerProfileDialog and has it point at the
 * button that was meant, which PointAt takes as a pointer to member.
 */
#include "features/older/social/InviteFriendsDialog.h"

#include "engine/core/Class.h"
#include "features/older/social/PlayerProfileDialog.h"
#include "ui/DialogManager.h"

namespace game {

void InviteFriendsDialog::OnInvite() {
  CloseDialog();
  DialogManager::PopDialog<PlayerProfileDialog>()->PointAt(&PlayerProfileDialog::InviteFriends);
}

void GiveFriendGiftsDialog::OnGive() {
  CloseDialog();
  DialogManager::PopDialog<PlayerProfileDialog>()->PointAt(&PlayerProfileDialog::SendToAll);
}

REGISTER(InviteFriendsDialog)
REGISTER(GiveFriendGiftsDialog)

}  // namespace game
