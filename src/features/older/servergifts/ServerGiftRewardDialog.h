#pragma once

#include "engine/text/Localizer.h"
#include "ui/AbstractDialog.h"

namespace game {

// Gifts of the server that wait for the player (DataTableManager::GetPendingClaimCalls). Nothing closes it
// before he has taken them.
class ServerGiftRewardDialog final : public AbstractDialog {
 public:
  // Fetches them, and then calls ClaimDone.
  engine::Callback<void(const std::vector<std::string>& claimIds)> OnClaim;
  void ClaimDone();

  engine::Ref<engine::Localizer> Body;
  FIELDS(AbstractDialog, Body)

  void ClaimButtonTapped();
  METHODS(AbstractDialog, ClaimButtonTapped)

  void Refresh() override;
  void OnBackPressed() override;
};

}  // namespace game
