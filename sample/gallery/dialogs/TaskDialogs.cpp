#include "bounty.pb.h"
#include "features/jobs/OfferARewardDelegateHeroDialog.h"
#include "features/jobs/OfferARewardTipsDialog.h"
#include "features/jobs/PlayerBounty.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tasks/TaskDialog.h"
#include "foundation/TimeUtils.h"
#include "gallery/DialogSample.h"
#include "model/PlayerData.h"
#include "task.pb.h"

namespace gallery {

using namespace game;

namespace {

// A day on which some things are done, and some rewards are taken.
void SpendADay() {
  ::GetTaskInfoResponse day;
  auto add = [&day](::TaskType type, int id, int value, bool isRewarded = false) {
    ::TaskInfo& task = *day.add_taskinfo();
    task.set_type(type);
    task.set_taskid(id);
    task.set_taskvalue(value);
    task.set_isreward(isRewarded);
  };
  add(::MAIN, 3, 2);
  add(::DAILY, 201, 1, true);
  add(::DAILY, 202, 3);
  add(::DAILY, 203, 0);
  add(::DAILY, 204, 1);
  add(::DAILY, 207, 0);
  add(::DAILY, 208, 0);
  add(::TRIGGER, 301, 6);
  day.mutable_taskinfo()->rbegin()->set_endtime(TimeUtils::GetServerTimeMS() + 100'000'000);
  day.set_dailytaskcount(1);
  PlayerData::Get().Record<PlayerTasks>().Load(day);
}

PlayerBounty& Board() {
  constexpr int64_t hour = 3'600'000;
  ::BountyInfoResponse board;
  board.mutable_info()->set_level(3);
  board.mutable_info()->set_exp(5);
  board.set_nextresettime(TimeUtils::GetServerTimeMS() + 9 * hour);
  auto add = [&board](int id, std::initializer_list<int64_t> crew, int64_t hoursLeft) {
    ::BountyTaskInfo& job = *board.add_task();
    job.set_uuid(id);
    job.set_taskid(id);
    job.mutable_heroid()->Add(crew.begin(), crew.end());
    job.set_starttime(TimeUtils::GetServerTimeMS() - 2 * hour);
    job.set_endtime(TimeUtils::GetServerTimeMS() + hoursLeft * hour);
  };
  add(41, {}, 0);
  add(31, {}, 0);
  add(22, {1}, 2);
  add(21, {3}, 0);
  auto& record = PlayerData::Get().Record<PlayerBounty>();
  record.OnLoadBountyInfo(board);
  return record;
}

const DialogSample<TaskDialog> tasks([](TaskDialog& dialog) {
  PlayerData::Get().CurMaxChapterID = 4;  // all tasks and jobs are open
  SpendADay();
  Board();
  dialog.SetData(game::TaskType::Daily);
});
const DialogSample<OfferARewardDelegateHeroDialog> crew([](OfferARewardDelegateHeroDialog& dialog) {
  dialog.OnInit(Board().BountyDataList().at(0));
  constexpr int64_t oda = 2;
  dialog.OnClickUnit(PlayerData::Get().GetPlayerHero(oda));
});
const DialogSample<OfferARewardTipsDialog> levels([](OfferARewardTipsDialog& dialog) {
  Board();
  dialog.RefreshSoon();
});

}  // namespace

}  // namespace gallery
