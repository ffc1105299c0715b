#include "activity.pb.h"
#include "battleToken.pb.h"
#include "features/passes/LevelRewardDialog.h"
#include "features/passes/PlayerLevelPass.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "features/sevendays/SevenDayDialog.h"
#include "features/sevendays/SevenDayPrototype.h"
#include "features/signin/PlayerSignIn.h"
#include "features/signin/SignInDialog.h"
#include "foundation/TimeUtils.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"
#include "weekly.pb.h"

namespace gallery {

using namespace game;

const DialogSample<SignInDialog> mornings([](SignInDialog& dialog) {
  SevenDayInfoResponse week;
  week.set_round(1);
  week.set_loginday(8);
  for (int day : {1, 2, 3, 4, 6, 7}) week.add_receiveday(day);
  PlayerData::Get().Record<PlayerSignIn>().HandleSignInInfo(week);
  dialog.ShowContent();
});

const DialogSample<SevenDayDialog> wetDays([](SevenDayDialog& dialog) {
  constexpr int64_t day = 86'400'000;
  WeeklyTaskInfo week;
  week.set_round(1);
  week.set_starttime(TimeUtils::GetServerTimeMS() / day * day - 2 * day);
  for (const SevenDayPrototype& row : SevenDayDatas) {
    WeeklyTask& task = *week.add_task();
    task.set_id(row.Id);
    task.set_progress(row.Day < 3 || row.Sort == 1 ? 20 : 1);
    task.set_isreward(row.Day == 1 || (row.Day > 3 && row.Sort < 3));
  }
  PlayerData::Get().Record<PlayerSevenDayTasks>().UpdateData(week);
  dialog.SetData();
  dialog.ChangeTab(3);
});

const DialogSample<LevelRewardDialog> growingUp([](LevelRewardDialog& dialog) {
  LevelBattleTokenInfo pass;
  pass.set_isdiamond(true);
  pass.add_receiveid(1);
  PlayerData::Get().Record<PlayerLevelPass>().Load(pass);
  dialog.Init();
  dialog.RefreshSoon();
});

}  // namespace gallery
