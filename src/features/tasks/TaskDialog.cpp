/*
 * Shows the player's tasks as notes, one type to a tab, and lets him go to a task or take its
 * reward. Refresh settles the tabs first and then fills title, panels and notes from PlayerTasks.
 * A note sends the command that fits its task's type and slides out when the reply comes. Once no
 * daily reward waits any more, it has the dialog's TotalRewardBar claim the one for the day.
 */
#include "features/tasks/TaskDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/tween/TweenPlacement.h"
#include "engine/ui/Afterimage.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/ScrollView.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/Widget.h"
#include "features/tasks/PlayerTasks.h"
#include "features/tasks/TaskCommands.h"
#include "features/tasks/TaskPlace.h"
#include "features/tasks/TaskPrototype.h"
#include "features/tasks/TotalRewardBar.h"
#include "features/tutorials/TutorialsConditions.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TakeAll.h"
#include "model/TaskProgress.h"
#include "model/UnLockManager.h"
#include "settings/SettingUtil.h"
#include "task.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/InTurn.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

const FeatureDoor tasks("TASK", [] { DialogManager::PopDialog<TaskDialog>(); });
// The same dialog, turned to the jobs once it is open. If they are locked, SetData leaves the tab
// as it was.
const FeatureDoor jobs("BOUNTY", [] { DialogManager::PopDialog<TaskDialog>()->SetData(TaskType::Trashy); });

// The vector is the caller's own to sort, but the tasks in it are shared with PlayerTasks.
std::vector<std::shared_ptr<TaskData>> TasksOf(TaskType type) {
  return PlayerData::Get().Record<PlayerTasks>().Tasks.OfType(type);
}

constexpr float SlideSeconds = 0.3f, WayAlongTheLine = 1600;

// A note on the line.
class TaskDialogTaskCell final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Note;
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::Localizer> Description, Progress;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<Countdown> Timer;
  engine::Ref<engine::SceneObject> Go, Claim, Done;
  FIELDS(Component, Note, Icon, Description, Progress, Bar, Rewards, Timer, Go, Claim, Done)

  void OnInit(const std::shared_ptr<TaskData>& task, int place) {
    // A refresh may fill a note with the task it already shows. It slides in just for another one,
    // or all notes would move at each refresh.
    const bool isNew = std::exchange(m_Task, task) != task;
    const TaskPlace& where = TaskPlace::Of(static_cast<ETaskType>(task->Proto->Type));
    // At least 1, as the bar's value is divided by it.
    const int needed = std::max(task->Proto->Progress, 1);
    Icon->SetSpriteName(where.Icon);
    Description->SetTerm(task->Proto->TaskDesc);
    // Shown no higher than needed: a count of 7 for a task of 5 reads 5 / 5.
    Progress->SetParameter("Value",
                           engine::Format("{0:n0} / {1:n0}", std::min(task->TaskValue, needed), needed));
    Bar->Foreground->Get<engine::ui::Sprite>()->SetSpriteName(
        task->State == TaskState::NotComplete ? "bar-stamina" : "bar-health");
    Bar->SetValue(static_cast<float>(task->TaskValue) / static_cast<float>(needed));
    BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(task->Proto->Rewards), "UI/SmallItemCell");
    // Each of the three buttons belongs to one state, so at most one is seen. A Login task that is
    // not complete shows none, as its place has no way.
    Go->SetActive(task->State == TaskState::NotComplete && where.HasWay());
    Claim->SetActive(task->State == TaskState::OnReceive);
    Done->SetActive(task->State == TaskState::Complete);
    Note->Get<engine::ui::Widget>()->SetAlpha(task->State == TaskState::Complete ? 0.7f : 1);
    Timer->Host()->SetActive(task->TaskType == TaskType::Trigger);
    // A trigger task that is over must leave the line. That concerns the tabs and the other notes
    // too, so the whole dialog is refreshed.
    Timer->ShowUntil(task->EndTimer, {this, [this] { Host()->FindInParents<TaskDialog>()->RefreshSoon(); }});
    if (isNew) SlideIn(place);
  }

  void OnNotFinishBtnClick() { m_Task->GoToTask(); }

  // What waits on the other notes, too.
  void OnReceiveBtnClick() {
    // One object for all the requests sent here. Each callback holds it, so it lives until the
    // last of them is gone.
    const auto all = GatherRewards();
    for (TaskDialogTaskCell* note : NotesOnTheLine())
      if (note->m_Task->State == TaskState::OnReceive) note->Receive(all);
  }
  METHODS(Component, OnNotFinishBtnClick, OnReceiveBtnClick)

  bool IsRewardReady(int task) const {
    return m_Task->TaskGroupId == task && m_Task->State == TaskState::OnReceive;
  }

 private:
  std::vector<TaskDialogTaskCell*> NotesOnTheLine() const {
    return Host()->Parent()->GetAllInTree<TaskDialogTaskCell>();
  }

  void Receive(const std::shared_ptr<const void>& all) {
    switch (m_Task->TaskType) {
      case TaskType::Main:
        return Receive(ReceiveMainTaskRewardCommand, all);
      case TaskType::Daily:
        return Receive(ReceiveDailyTaskRewardCommand, all);
      case TaskType::Trigger:
        return Receive(ReceiveTriggerTaskRewardCommand, all);
      // Jobs have no such command, and the dialog doesn't fill the notes while their tab is shown.
      case TaskType::Trashy:
        return;
    }
  }
  template <class Request, class Reply>
  void Receive(const Command<Request, Reply>& command, const std::shared_ptr<const void>& all) {
    Request request;
    // This is the id the task came with. For main and daily tasks it may differ from that of their
    // row in TaskDatas.
    request.set_taskid(m_Task->TaskGroupId);
    // Captures the task itself, as the note may hold another one by the time the reply comes.
    command.Send(request, {this, [this, all, task = m_Task](const Reply&) {
                             // Earlier replies may have moved it along the line.
                             for (TaskDialogTaskCell* note : NotesOnTheLine())
                               if (note->m_Task == task) note->SlideOut();
                             if (task->TaskType == TaskType::Daily) TakeRewardOfTheDay();
                           }});
  }

  // With the last of the tasks comes what they bring together.
  void TakeRewardOfTheDay() {
    auto waits = [](const auto& task) { return task->State == TaskState::OnReceive; };
    // Tasks that are not finished don't hold this back, just rewards still to be taken. Whether
    // enough tasks are done is left to OnReceiveReward.
    if (std::ranges::any_of(TasksOf(TaskType::Daily), waits)) return;
    TotalRewardBar& reward = *Host()->FindInParents<TaskDialog>()->TotalReward;
    // The bar decides by the numbers it read last, which may be older than this reply or belong to
    // another tab. So it reads them again before it is asked.
    reward.SetData(TaskType::Daily);
    reward.OnReceiveReward();
  }

  // Along the line, one after the other.
  void SlideIn(int place) {
    // The first note starts at once, and the one at place 5 after 5 * 0.06 = 0.3 seconds.
    constexpr float secondsBetween = 0.06f;
    auto* way = engine::TweenPosition::Begin(Note, SlideSeconds, {0, Note->LocalPosition().y, 0});
    way->From.x = -WayAlongTheLine;
    way->Delay = secondsBetween * static_cast<float>(place);
    // Comes after From is changed, so that the note begins from out on the left.
    way->ResetToStart();
  }

  // The place is free for the next one at once.
  void SlideOut() {
    auto* picture = engine::ui::Afterimage::Of(Note);
    // What moves is a picture of the note, since the note itself may get another task meanwhile.
    // Without a picture there is just no slide.
    if (!picture) return;
    auto* way = engine::TweenPosition::Begin(picture->Host(), SlideSeconds, {WayAlongTheLine, 0, 0});
    // The picture has no use once it is out, and one would be left behind for each reward taken.
    way->OnFinished += {picture, [picture] { Destroy(picture->Host()); }};
  }

  std::shared_ptr<TaskData> m_Task;
};

REGISTER(TaskDialogTaskCell)

bool IsRewardReady(const BaseTutorialsHandler& handler, int task) {
  // A handler need not sit inside a note; outside of one the condition doesn't hold.
  auto* cell = handler.Host()->FindInParents<TaskDialogTaskCell>();
  return cell && cell->IsRewardReady(task);
}
// 1101 is compared with TaskGroupId, and not with the id of the row in TaskDatas.
CONDITION(21020, IsAt(2, 1, 4) && IsRewardReady(handler, 1101))
CONDITION(21021, IsAt(2, 1, 4) && IsRewardReady(handler, 1301))

// A reward that waits comes first, what is done comes last.
int OrderOf(const std::shared_ptr<TaskData>& task) {
  // By the enum OnReceive would come between the other two, so it gets -1, below both.
  return task->State == TaskState::OnReceive ? -1 : static_cast<int>(task->State);
}

std::string TitleOf(TaskType type) {
  switch (type) {
    case TaskType::Main: {
      auto tasks = TasksOf(type);
      // The main tasks bear the name of their chapter, so the first one's will do.
      return tasks.empty() ? "Tasks/Title" : tasks.front()->ChapterNameKey;
    }
    case TaskType::Daily:
      return "UI/Task/DailyTask";
    case TaskType::Trigger:
      return "UI/Task/Teigger";
    case TaskType::Trashy:
      return "Jobs/Board";
  }
  return "Tasks/Title";
}

}  // namespace

void TaskDialog::SetData(TaskType type) {
  OnTab(static_cast<int>(type));
}

void TaskDialog::OnTab(int type) {
  const auto wanted = static_cast<TaskType>(type);
  // Jobs that are not open yet leave the current tab as it is, and the player is told why. Other
  // tabs never get as far as that question.
  if (wanted != TaskType::Trashy || !UnLockManager::WhyNotOpen(FunctionType::BOUNTY).Tell())
    m_CurrentTaskType = wanted;
  // Runs even when the jobs were refused, so that the strip shows the current tab again.
  Refresh();
  View->ReturnToStart();
}

bool TaskDialog::DoShow() {
  Speech->SetTerm(InTurn({"Tasks/Oda", "Tasks/Oda2", "Tasks/Oda3"}));
  return AbstractDialog::DoShow();
}

void TaskDialog::Refresh() {
  // Goes first because it may change m_CurrentTaskType, which everything below reads.
  ShowTabs();
  const bool isOfJobs = m_CurrentTaskType == TaskType::Trashy;
  Title->SetTerm(TitleOf(m_CurrentTaskType));
  TaskPanel->SetActive(!isOfJobs);
  JobPanel->SetActive(isOfJobs);
  if (!isOfJobs) ShowTasks();
}

// Without tasks of a type there is no tab for them.
void TaskDialog::ShowTabs() {
  std::vector<Tab> tabs;
  for (const auto& [type, name] :
       {std::pair(TaskType::Daily, "Tasks/Tab/Daily"), std::pair(TaskType::Main, "Tasks/Tab/Main"),
        std::pair(TaskType::Trashy, "Tasks/Tab/Jobs"), std::pair(TaskType::Trigger, "Tasks/Tab/Urgent")}) {
    // The jobs keep their tab even while they are locked; JobLock then shows it.
    const bool isShown = type == TaskType::Trashy || !TasksOf(type).empty();
    // Found by name, so Badges needs a child named after each of these four types.
    Badges->Host()->Find(engine::NameOf(type))->SetActive(isShown);
    if (isShown) tabs.push_back({static_cast<int>(type), name});
  }
  Badges->Reposition();
  JobLock->SetActive(!UnLockManager::IsFunctionOpen(FunctionType::BOUNTY));
  auto isCurrent = [this](const Tab& tab) { return tab.Id == static_cast<int>(m_CurrentTaskType); };
  // When the last task of the current type is gone, the first tab takes over. There is one to
  // take, as the jobs are in the list whatever happens.
  if (std::ranges::none_of(tabs, isCurrent)) m_CurrentTaskType = static_cast<TaskType>(tabs.front().Id);
  Tabs->Show(tabs, static_cast<int>(m_CurrentTaskType));
}

void TaskDialog::ShowTasks() {
  // Opening this tab counts as having seen the new task, which also ends its red point.
  if (m_CurrentTaskType == TaskType::Trigger && SettingUtil::GetTriggerTask())
    SettingUtil::SetTriggerTask(false);
  auto tasks = TasksOf(m_CurrentTaskType);
  // Stable, so tasks in the same state keep the order in which PlayerTasks gave them.
  std::ranges::stable_sort(tasks, {}, &OrderOf);
  Empty->SetActive(tasks.empty());
  // With four notes to a line, four tasks leave room for the guest, while a fifth brings the
  // second line in his stead.
  const bool isOneLineEnough = std::ssize(tasks) <= Notes->ItemsInLine;
  SecondLine->SetActive(!isOneLineEnough);
  Guest->SetActive(isOneLineEnough);
  int place = 0;
  Notes->Show(tasks, NoteTemplate,
              [&place](TaskDialogTaskCell& cell, const auto& task) { cell.OnInit(task, place++); });
  // Called for trigger tasks too, for which the bar hides itself.
  TotalReward->SetData(m_CurrentTaskType);
}

REGISTER(TaskDialog)

}  // namespace game
