#include "boss.pb.h"
#include "camp.pb.h"
#include "endless.pb.h"
#include "features/challenges/RaceBattleRankDialog.h"
#include "features/familymatters/PlayerCamps.h"
#include "features/familymatters/RaceActivityBattleLevelDialog.h"
#include "features/familymatters/RaceMainActivityDialog.h"
#include "features/houserules/FunnyBattleDialog.h"
#include "features/houserules/FunnyBattleRewardDialog.h"
#include "features/houserules/PlayerFunny.h"
#include "features/longwayround/EndLessBattleReadyDialog.h"
#include "features/longwayround/PlayerEndless.h"
#include "features/somebodylarge/BossBattleActivityKillRewardDialog.h"
#include "features/somebodylarge/BossBattleReadDialog.h"
#include "features/somebodylarge/PlayerBoss.h"
#include "features/stairs/ClimbingTowerDialog.h"
#include "features/stairs/PlayerTower.h"
#include "foundation/TimeUtils.h"
#include "funny.pb.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"
#include "rank.pb.h"
#include "tower.pb.h"

namespace gallery {

using namespace game;

const DialogSample<ClimbingTowerDialog> stairs([](ClimbingTowerDialog& dialog) {
  auto progress = std::make_shared<::TowerInfoResponse>();
  progress->set_level(13);
  progress->set_starttime(TimeUtils::GetServerTimeMS());
  progress->add_receiveid(1);
  progress->add_receiveid(2);
  PlayerData::Get().Record<PlayerTower>().TowerActivityData = progress;
  dialog.OnInit();
});
void ShowCamps() {
  auto today = std::make_shared<::CampInfoResponse>();
  today->set_nextresettime(TimeUtils::GetServerTimeMS() + 9 * 3600 * 1000);
  for (int id = 1; id <= 4; ++id) {
    CampInfo& camp = *today->add_campinfo();
    camp.set_campid(id);
    camp.set_camplevel(id == 1 ? 7 : 4);
    camp.set_isopen(id == 1 || id == 3);
    camp.set_battlecount(id == 1 ? 1 : 0);
  }
  PlayerData::Get().Record<PlayerCamps>().CampActivityData = today;
}
const DialogSample<RaceMainActivityDialog> families([](RaceMainActivityDialog& dialog) {
  ShowCamps();
  dialog.RefreshSoon();
});
const DialogSample<RaceActivityBattleLevelDialog> family([](RaceActivityBattleLevelDialog& dialog) {
  ShowCamps();
  dialog.OnInit(1);
});
const DialogSample<RaceBattleRankDialog> ranks([](RaceBattleRankDialog& dialog) {
  dialog.OnInit(::TOWER_RANK);
});
void ShowLarge() {
  auto today = std::make_shared<::BossInfoResponse>();
  today->set_level(7);
  today->set_bosscount(1);
  for (int size : {1, 2, 3, 4}) today->add_receivelevel(size);
  today->set_nextresettime(TimeUtils::GetServerTimeMS() + 9 * 3600 * 1000);
  PlayerData::Get().Record<PlayerBoss>().BossActivityData = today;
}
const DialogSample<BossBattleReadDialog> large([](BossBattleReadDialog& dialog) {
  ShowLarge();
  dialog.RefreshSoon();
});
const DialogSample<BossBattleActivityKillRewardDialog> firstTime(
    [](BossBattleActivityKillRewardDialog& dialog) {
      ShowLarge();
      dialog.RefreshSoon();
    });

void ShowLongWay() {
  auto today = std::make_shared<::EndlessInfo>();
  today->set_endlessareaid(3);
  today->set_maxscore(1640);
  today->set_weekmaxscore(1640);
  today->add_rewardid(1);
  today->add_rewardid(2);
  PlayerData::Get().Record<PlayerEndless>().EndLessActivityData = today;
}
const DialogSample<EndLessBattleReadyDialog> longWay([](EndLessBattleReadyDialog& dialog) {
  ShowLongWay();
  dialog.RefreshSoon();
});

void ShowRules() {
  auto today = std::make_shared<::FunnyInfoResponse>();
  today->set_funnyid(1);
  today->set_curlevel(4);
  today->set_rewardlevel(3);
  today->set_battlecount(1);
  today->set_isreceiveparticipate(true);
  today->set_nextresettime(TimeUtils::GetServerTimeMS() + 9 * 3600 * 1000);
  for (int wish : {3, 2, 5}) {
    FunnyTaskInfo& task = *today->add_funnytask();
    task.set_taskindex(today->funnytask_size());
    task.set_taskid(wish);
    task.set_isfinish(wish == 3);
  }
  PlayerData::Get().Record<PlayerFunny>().FunnyActivityData = today;
}
const DialogSample<FunnyBattleDialog> rules([](FunnyBattleDialog& dialog) {
  ShowRules();
  dialog.RefreshSoon();
});
const DialogSample<FunnyBattleRewardDialog> takingPart([](FunnyBattleRewardDialog& dialog) {
  ShowRules();
  dialog.RefreshSoon();
});

}  // namespace gallery
