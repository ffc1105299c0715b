#pragma once

#include "foundation/Singleton.h"

namespace game {

struct GameEndedEvent;

// Now and then the lobby asks the player for a favour: to rate the game, or to look at its page. After one
// battle he can do so at once.
class ReminderPopups final : public Singleton<ReminderPopups> {
 public:
  // The player has come to the lobby. At most one dialog opens, a second later.
  void CheckForPopups();
  // He has left it again.
  void CancelPopupsCheck();

  void OnStart() override;

 private:
  void OnBattleEnded(const GameEndedEvent& event);
  engine::Routine Check();
  bool IsTimeForPopup();
  static bool ShouldShowLikeDialogReminder();

  engine::RoutineHandle m_Check;
  int m_ViewCounter = 0;  // visits since the last one
};

}  // namespace game
