/*
 * Shows what the tasks of a day or a chapter bring together, and claims it. SetData copies the
 * needed number, the rewards and the player's count into members, and CanReceive decides by these
 * what is shown and whether a claim may go out. So SetData must run before OnReceiveReward, and
 * again whenever the tasks have changed.
 */
#include "features/tasks/TotalRewardBar.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "features/bag/RoomInBag.h"
#include "features/tasks/DailyTotalRewardPrototype.h"
#include "features/tasks/MainTaskTotalRewardPrototype.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tasks/TaskCommands.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TakeAll.h"
#include "task.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/TipDialog.h"

namespace game {

// Serves as the row in DailyTotalRewardDatas, as the index sent in the request, and as what is
// looked for in DailyTaskReceiveId.
static constexpr int RewardOfTheDay = 1;

void TotalRewardBar::SetData(TaskType type) {
  const auto& tasks = PlayerData::Get().Record<PlayerTasks>();
  // Generic, as the two tables have rows of different types that share these fields.
  auto read = [this](const auto& row) {
    m_Needed = row.RequiedNum;
    m_Rewards = row.Rewards;
  };
  m_Type = type;
  if (type == TaskType::Daily) {
    read(DailyTotalRewardDatas[RewardOfTheDay]);
    m_Finished = tasks.DailyTaskFinishedCount;
    m_IsReceived = std::ranges::count(tasks.DailyTaskReceiveId, RewardOfTheDay) > 0;
  } else {
    // Trigger tasks pass through here too, but isWithinReach then hides the bar.
    read(MainTaskTotalRewardDatas[tasks.CurMainTaskChapter()]);
    m_Finished = tasks.MainTaskFinishedCount;
    m_IsReceived = tasks.IsChapterReward;
  }
  const auto rewards = RewardManager::GetRewardDatas(m_Rewards);
  // At first fewer tasks of the day are open than it takes.
  const bool isWithinReach =
      type == TaskType::Main ||
      (type == TaskType::Daily && std::ssize(tasks.Tasks.OfType(TaskType::Daily)) >= m_Needed);
  // Without rewards the bar stays hidden, as front() below needs at least one.
  const bool isThere = isWithinReach && !rewards.empty();
  Host()->SetActive(isThere);
  if (!isThere) return;

  Purpose->SetTerm(type == TaskType::Daily ? "UI/Task/DailyReward" : "UI/Task/ChapterReward");
  Count->SetText(engine::Format("{0} / {1}", std::min(m_Finished, m_Needed), m_Needed));
  // If nothing is needed the bar is full, instead of dividing by zero.
  Bar->SetValue(m_Needed > 0 ? static_cast<float>(m_Finished) / static_cast<float>(m_Needed) : 1);
  Reward->SetData(rewards.front());
  Reward->SetReceived(m_IsReceived);
  Reward->Glow->SetActive(CanReceive());
  Reward->SetClickCB({this, [this](BaseItemCell*) { OnReceiveReward(); }});
  Bar->Host()->SetActive(!CanReceive());
  Claim->SetActive(CanReceive());
}

void TotalRewardBar::OnReceiveReward() {
  // Callers needn't check first: a click that comes too early ends here.
  if (!CanReceive()) return;
  // For a chapter the count is not enough: the reward of each main task must have been taken as
  // well. The first task that fails this decides which tip is shown.
  if (m_Type == TaskType::Main)
    for (const auto& task : PlayerData::Get().Record<PlayerTasks>().Tasks.OfType(TaskType::Main)) {
      if (task->State == TaskState::NotComplete) return TipDialog::Show("UI/Task/ErrorTips1");
      if (task->State == TaskState::OnReceive) return TipDialog::Show("UI/Task/ErrorTips2");
    }
  if (WhyNoRoomInBag(RewardManager::GetRewardDatas(m_Rewards)).Tell()) return;
  if (m_Type == TaskType::Main) {
    ToNextChapterMainTaskCommand.Send();
    return;
  }
  GetDailyTotalRewardRequest request;
  request.set_index(RewardOfTheDay);
  // Not bound to this bar, which may be gone before the reply. The callback does nothing but keep
  // the gathered rewards alive until then.
  GetDailyTotalRewardCommand.Send(request, {engine::Nobody, [all = GatherRewards()](const auto&) {}});
}

REGISTER(TotalRewardBar)

}  // namespace game
