#pragma once

#include <vector>

#include "ui/Refreshed.h"

namespace game {

enum class RedPointFunctionBranch;

// Beside a dialog to which the player comes for what waits there: soon after the last of it he is back where
// he was. Who touches anything there first, or comes when nothing waits, may look around as long as he likes.
//   "ClosesWhenTaken": { "Branches": ["HasSignInRewardCanGet"] }
class ClosesWhenTaken final : public Refreshed {
 public:
  std::vector<RedPointFunctionBranch> Branches;
  FIELDS(Refreshed, Branches)

  void OnEnable() override;
  void Refresh() override;
  void OnUpdate() override;

  // For a dialog that knows itself when he has taken all.
  void CloseSoon();

 private:
  bool m_IsWaiting = false;
  float m_SecondsLeft = 0;  // until it closes, while nothing covers it; 0 when it stays
};

}  // namespace game
