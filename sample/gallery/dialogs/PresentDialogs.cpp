#include "activity.pb.h"
#include "battleToken.pb.h"
#include "features/goodmorning/PlayerSignIn.h"
#include "features/goodmorning/SignInDialog.h"
#include "features/passes/LevelRewardDialog.h"
#include "features/passes/PlayerLevelPass.h"
#include "features/passes/PlayerStoryPass.h"
#include "features/passes/PlayerWarToken.h"
#include "features/passes/StoryRewardDialog.h"
#include "features/passes/WarTokenDialog.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "features/sevendays/SevenDayDialog.h"
#include "features/sevendays/SevenDayPanel.h"
#include "features/shop/PlayerRecharges.h"
#include "features/thankyou/FirstRechargeDialog.h"
#include "features/thankyou/PlayerFirstRecharge.h"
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

const DialogSample<FirstRechargeDialog> thanks([](FirstRechargeDialog& dialog) {
  PlayerData::Get().Record<PlayerRecharges>().TotalRecharge = 6;
  PlayerData::Get().Record<PlayerFirstRecharge>().IsLoaded = true;
  dialog.RefreshSoon();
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
  dialog.Days->ChangeTab(3);
  dialog.RefreshSoon();
});

const DialogSample<LevelRewardDialog> growingUp([](LevelRewardDialog& dialog) {
  LevelBattleTokenInfo pass;
  pass.set_isdiamond(true);
  pass.add_receiveid(1);
  PlayerData::Get().Record<PlayerLevelPass>().Load(pass);
  dialog.Init();
  dialog.RefreshSoon();
});

const DialogSample<StoryRewardDialog> travelPass([](StoryRewardDialog& dialog) {
  constexpr int64_t farAway = 4'102'444'800'000;
  StoryBattleTokenInfo pass;
  pass.set_stage(1);
  pass.set_endtime(farAway);
  pass.add_receiveid(11);
  PlayerData::Get().Record<PlayerStoryPass>().Load(pass);
  dialog.Init();
  dialog.RefreshSoon();
});

const DialogSample<WarTokenDialog> seasonTicket([](WarTokenDialog& dialog) {
  constexpr int64_t day = 86'400'000;
  BattleTokenInfo season;
  season.set_period(1);
  season.set_level(7);
  season.set_exp(30);
  season.set_endtime(TimeUtils::GetServerTimeMS() + 12 * day);
  for (int level = 1; level < 6; ++level) season.add_receiveid(level);
  PlayerData::Get().Record<PlayerWarToken>().LoadPlayerWarTokenList(season);
  dialog.OnInit();
});

}  // namespace gallery
