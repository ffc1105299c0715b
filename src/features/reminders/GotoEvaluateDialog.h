#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "evaluate.names.h"
#include "net/Command.h"
#include "ui/AbstractDialog.h"

namespace game {

extern const Command<Nothing, GetEvaluateRewardResponse> GetEvaluateRewardCommand;

// Has the player rate the game without leaving it, for a small reward. The store doesn't tell whether he did:
// who begins gets the reward at once, as he is asked only once and may leave in any way.
class GotoEvaluateDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::Layout> RewardNode;
  engine::Ref<engine::Localizer> EvaluateButtonText;
  FIELDS(AbstractDialog, RewardNode, EvaluateButtonText)

  // Rates; a moment later it says "Done", and closes the window.
  void GotoEvaluateClick();
  METHODS(AbstractDialog, GotoEvaluateClick)

  // As the reward table numbers them.
  static std::vector<int> Rewards();

  bool DoShow() override;
  void OnUpdate() override;

 private:
  engine::Routine Review();

  int64_t m_CanClaimAt = 0;  // by the server's clock; 0 before the player has begun
  bool m_CanClaim = false;   // the button says "Done"
};

}  // namespace game
