#include "activity.pb.h"
#include "activity_list.pb.h"
#include "features/events/ChristmasRouletteActivityRewardPreviewDialog.h"
#include "features/events/FlowerWinInfoDialog.h"
#include "features/events/PlayerSignActivity.h"
#include "features/events/SevendayRewardMainDialog.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "foundation/TimeUtils.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"

namespace gallery {

using namespace game;

namespace {

void HangLanterns() {
  SignActivityResponse lanterns;
  SignActivityInfo& info = *lanterns.add_info();
  info.set_id(1);
  info.set_loginday(3);
  info.add_receiveid(1);
  PlayerData::Get().Record<PlayerSignActivity>().Load(lanterns.info());
}

Activity& Begin(ActivityTag tag) {
  constexpr int64_t fiveDays = 5 * int64_t{86'400'000};
  Activity& activity = PlayerData::Get().Record<PlayerActivities>().Of(tag);
  activity.set_endtime(TimeUtils::GetServerTimeMS() + fiveDays);
  return activity;
}

void TurnWheel() {
  auto& wheel = *Begin(ActivityTag::ChristmasRouletteActivity).mutable_christmasroulette();
  wheel.set_id(1);
  wheel.add_receiveindex(2);
  wheel.add_receiveindex(5);
}

void GrowTree() {
  auto& tree = *Begin(ActivityTag::ChristmasTreeActivity).mutable_christmastree();
  tree.set_level(6);
  tree.set_exp(186);
  tree.set_levelreward(5);
  for (int level = 1; level <= 5; ++level) tree.add_receiveid(level);
}

void GiveFlowers() {
  auto& flowers = *Begin(ActivityTag::SendFlowerActivity).mutable_flowerinfo();
  flowers.add_receivedlist(1);
  flowers.add_receivedlist(2);
  for (int id : {1, 2}) {
    ActivityFlowerIntimacy& one = *flowers.add_intimacy();
    one.set_id(id);
    one.set_level(4 - id);
    one.set_exp(14 - id);
    one.set_totalflowercount(id == 1 ? 23 : 14);
    ValentinePkInfo& votes = *flowers.add_info();
    votes.set_id(id);
    votes.set_count(id == 1 ? 18'240 : 17'905);
  }
}

void DryOff() {
  constexpr int64_t twoDays = 2 * int64_t{86'400'000};
  auto& week = *Begin(ActivityTag::SevenDayActivity).mutable_weektaskinfo();
  week.set_round(1);
  week.set_starttime(TimeUtils::GetServerTimeMS() - twoDays);
  for (const SevenDayPrototype& row : ActivitySevenDayDatas) {
    ActivityWeekTask& task = *week.add_task();
    task.set_id(row.Id);
    task.set_progress(row.Day);
    task.set_isreward(row.Day == 2);
  }
  PlayerData::Get().Record<PlayerSevenDayActivity>().UpdateData(week);
}

}  // namespace

const DialogSample<SevendayRewardMainDialog> events([](SevendayRewardMainDialog& dialog) {
  HangLanterns();
  TurnWheel();
  GrowTree();
  GiveFlowers();
  DryOff();
  dialog.OnInit();
});
const DialogSample<ChristmasRouletteActivityRewardPreviewDialog> wheels(
    [](ChristmasRouletteActivityRewardPreviewDialog& dialog) { dialog.OnInit(); });
const DialogSample<FlowerWinInfoDialog> flowers([](FlowerWinInfoDialog& dialog) { dialog.SetData(1); });

}  // namespace gallery
