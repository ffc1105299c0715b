#pragma once

#include <vector>

#include "ui/Refreshed.h"

namespace game {

enum class RedPointFunctionBranch;

// Beside a dialog to which the player comes for what waits there: with the last of it he is back where he
// was. Who comes when nothing waits may look around as long as he likes.
//   "ClosesWhenTaken": { "Branches": ["HasSignInRewardCanGet"] }
class ClosesWhenTaken final : public Refreshed {
 public:
  std::vector<RedPointFunctionBranch> Branches;
  FIELDS(Refreshed, Branches)

  void OnEnable() override;
  void Refresh() override;

 private:
  bool m_IsWaiting = false;
};

}  // namespace game
