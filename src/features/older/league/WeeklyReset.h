#pragma once

#include <vector>

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"
#include "ui/RankingList.h"
#include "ui/Refreshed.h"

namespace game {

class Countdown;
struct DivisionTierPrototype;

// The league's week is over: that is seen before anybody reads what it brought. A tap takes the player there,
// or some seconds do.
class WeeklyResetAnimController final : public AbstractDialog {
 public:
  // His tier, and who else was in his division.
  void OnInit(const DivisionTierPrototype& tier, std::vector<RankEntry> players);

  float AutoSkipSeconds = 3;
  FIELDS(AbstractDialog, AutoSkipSeconds)

  bool DoShow() override;

 private:
  engine::Routine AutoSkip();
};

// Until when the league's week lasts; hidden from who is too young for the league.
class WeeklyTimer final : public Refreshed {
 public:
  engine::Ref<Countdown> TimerLabel;
  engine::Ref<engine::SceneObject> Offline;  // instead, while nobody tells how the league does
  FIELDS(Refreshed, TimerLabel, Offline)

  void Refresh() override;
  bool IsTimed() const override { return true; }
};

// The points of the week, or a lock. A finger on it learns why.
class LeagueHudWidget final : public Refreshed {
 public:
  engine::Ref<engine::SceneObject> Lock;
  engine::Ref<engine::ui::Label> Score;
  FIELDS(Refreshed, Lock, Score)

  static bool IsOpen();

  void Refresh() override;
};

}  // namespace game
