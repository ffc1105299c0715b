/*
 * Shows how many gifts wait and hands their ids to OnClaim; the list is emptied only in ClaimDone,
 * so until then the gifts stay pending and the back button does nothing.
 */
#include "features/older/servergifts/ServerGiftRewardDialog.h"

#include "data/DataTableManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"

namespace game {

void ServerGiftRewardDialog::Refresh() {
  Body->SetParameter("Value", engine::ToText(DataTableManager::GetPendingClaimCalls().size()));
}

void ServerGiftRewardDialog::ClaimButtonTapped() {
  if (OnClaim) OnClaim(DataTableManager::GetPendingClaimCalls());
}

void ServerGiftRewardDialog::ClaimDone() {
  DataTableManager::SavePendingClaimCalls({});
  CloseDialog();
}

void ServerGiftRewardDialog::OnBackPressed() {
  if (DataTableManager::GetPendingClaimCalls().empty()) CloseDialog();
}

REGISTER(ServerGiftRewardDialog)

}  // namespace game
