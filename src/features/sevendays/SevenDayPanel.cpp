/*
 * Draws a week of tasks, either the first or the event, as day tabs above the tasks of the chosen
 * day. The panel owns the chosen day, and the tabs and task items find the panel among their
 * parents to read the week from it. A click on a tab goes back through ChangeTab, which refreshes
 * the whole panel. Claims leave through the command that fits the kind of week.
 */
#include "features/sevendays/SevenDayPanel.h"

#include "activity_list.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "features/sevendays/SevenDayCommands.h"
#include "features/tasks/TaskPlace.h"
#include "features/tasks/TaskPrototype.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TakeAll.h"
#include "model/TaskProgress.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"
#include "ui/TipDialog.h"
#include "weekly.pb.h"

namespace game {

namespace {

// The umbrella of a day, with the best of its rewards.
class SevenDayTabItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Umbrella;
  engine::Ref<engine::ui::Label> Number;
  engine::Ref<BaseItemCell> ShowReward;
  engine::Ref<engine::SceneObject> Light, Badge;
  FIELDS(Component, Umbrella, Number, ShowReward, Light, Badge)

  void SetData(int day) {
    m_Day = day;
    const SevenDayWeek& week = Panel()->Week();
    const bool isOpen = day <= week.CurDay();
    const bool isChosen = Panel()->SelectDay() == day;
    constexpr int colors = 4, daysOfRound = 1000;
    // Open days share four colours in turn: day 6 gives (6 - 1) % 4 + 1 = 2, so "umbrella-2". The
    // chosen day has its own picture whatever its number.
    Umbrella->SetSpriteName(isChosen ? "umbrella-now"
                            : isOpen ? engine::Format("umbrella-{0}", (day - 1) % colors + 1)
                                     : "umbrella-shut");
    Light->SetActive(isChosen);
    Number->SetText(engine::ToText(day));
    Number->Host()->SetLocalPosition({0, isOpen ? 52 : 90, 0});  // on the cloth, or above the point
    Badge->SetActive(isOpen && week.IsHasCanReceiveTask(day));
    // The preview's id is made of the round and the day: round 2, day 3 is row 2003. A day without
    // such a row shows no reward.
    const auto* preview = week.Previews.Find(week.Round * daysOfRound + day);
    ShowReward->Host()->SetActive(preview);
    if (!preview) return;
    ShowReward->SetData(RewardData(preview->PreviewReward));
    const auto tasks = week.TasksOfDay(day);
    // The reward counts as received only when each task of the day has been claimed; finished
    // tasks are not enough.
    ShowReward->SetReceived(std::ranges::all_of(
        tasks, [&week](const SevenDayPrototype* row) { return week.StateOf(*row) == TaskState::Complete; }));
    // A click on the reward chooses the day, just like one on the umbrella around it.
    ShowReward->SetClickCB({this, [this](BaseItemCell*) { OnClickTabItem(); }});
  }

  void OnClickTabItem() { Panel()->ChangeTab(m_Day); }
  METHODS(Component, OnClickTabItem)

 private:
  // Looked up at each call, so the item must sit somewhere below a SevenDayPanel.
  SevenDayPanel* Panel() const { return Host()->FindInParents<SevenDayPanel>(); }

  int m_Day = 0;
};

class SevenDayTaskItem final : public engine::Component {
 public:
  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::Localizer> Description, Progress;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::SceneObject> Go, Claim, Done;
  FIELDS(Component, Rewards, Description, Progress, Bar, Go, Claim, Done)

  void SetData(const SevenDayPrototype& row) {
    m_Row = &row;
    // Read without a test: the panel passes only rows from TasksOfDay, which leaves out those
    // whose task is not in the list.
    const TaskData& task = *Panel()->Week().Tasks.Find(row.TaskID);
    const TaskState state = Panel()->Week().StateOf(row);
    // At least 1, because the bar divides by it.
    const int needed = std::max(task.Proto->Progress, 1);
    BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(task.Proto->Rewards), "UI/SmallItemCell");
    Description->SetTerm(task.Proto->TaskDesc);
    // Progress beyond the goal is cut off in the text: 12 of 10 reads "10 / 10".
    Progress->SetParameter("Value",
                           engine::Format("{0:n0} / {1:n0}", std::min(task.TaskValue, needed), needed));
    Bar->Foreground->Get<engine::ui::Sprite>()->SetSpriteName(state == TaskState::NotComplete ? "bar-stamina"
                                                                                              : "bar-health");
    Bar->SetValue(static_cast<float>(task.TaskValue) / static_cast<float>(needed));
    // A task that has no place to go to shows no button until it can be claimed.
    Go->SetActive(state == TaskState::NotComplete &&
                  TaskPlace::Of(static_cast<ETaskType>(task.Proto->Type)).HasWay());
    Claim->SetActive(state == TaskState::OnReceive);
    Done->SetActive(state == TaskState::Complete);
  }

  void OnGo() { Panel()->Week().Tasks.Find(m_Row->TaskID)->GoToTask(); }
  void OnClaim() {
    Panel()->IsEvent ? Receive(ReceiveActivityWeeklyRewardCommand) : Receive(ReceiveWeeklyRewardCommand);
  }
  METHODS(Component, OnGo, OnClaim)

 private:
  SevenDayPanel* Panel() const { return Host()->FindInParents<SevenDayPanel>(); }
  // What is done on any day.
  template <class Request, class Reply>
  void Receive(const Command<Request, Reply>& command) {
    // One click claims all that is ready on the days so far, not just this item's row. The ids are
    // collected first, so the claims that mark rows as taken cannot disturb the search.
    const SevenDayWeek& week = Panel()->Week();
    std::vector<int> done;
    for (int day = 1; day <= week.CurDay(); ++day)
      for (const SevenDayPrototype* row : week.TasksOfDay(day))
        if (week.StateOf(*row) == TaskState::OnReceive) done.push_back(row->Id);
    // These are ids of rows, not of tasks, since two days may ask for the same task and each has
    // its own reward.
    TakeAll(command, &Request::set_id, done);
  }

  const SevenDayPrototype* m_Row = nullptr;
};

REGISTER(SevenDayTabItem)
REGISTER(SevenDayTaskItem)

}  // namespace

const SevenDayWeek& SevenDayPanel::Week() const {
  if (IsEvent) return PlayerData::Get().Record<PlayerSevenDayActivity>();
  return PlayerData::Get().Record<PlayerSevenDayTasks>();
}

void SevenDayPanel::OnEnable() {
  const SevenDayWeek& week = Week();
  m_SelectDay = 1;
  // Runs backwards so that the earliest day with a reward wins: on day 5, with rewards waiting on
  // days 2 and 4, it ends at 2. With none waiting it stays at 1. The base class follows only
  // afterwards, so that it starts out with the right day.
  for (int day = week.CurDay(); day >= 1; --day)
    if (week.IsHasCanReceiveTask(day)) m_SelectDay = day;
  Refreshed::OnEnable();
}

void SevenDayPanel::ChangeTab(int day) {
  // On day 3, a click on day 5 tells the player to wait 2 days and leaves the choice as it was.
  const int daysLeft = day - Week().CurDay();
  if (daysLeft > 0) return TipDialog::Show("UI/SEVENDAY/OpenAfterXDay", {{"A1", engine::ToText(daysLeft)}});
  m_SelectDay = day;
  Refresh();
}

void SevenDayPanel::Refresh() {
  constexpr int days[SevenDayWeek::Days] = {1, 2, 3, 4, 5, 6, 7};
  Tabs->Show(days, TabTemplate, [](SevenDayTabItem& tab, int day) { tab.SetData(day); });
  Tasks->Show(Week().TasksOfDay(m_SelectDay), TaskTemplate,
              [](SevenDayTaskItem& item, const SevenDayPrototype* row) { item.SetData(*row); });
  const int today = Week().CurDay();
  // From day 8 on there is nothing left to count down.
  TimeLeft->Host()->SetActive(today <= SevenDayWeek::Days);
  auto* text = TimeLeft->Get<engine::Localizer>();
  text->SetTerm(today < SevenDayWeek::Days ? "SevenDays/TimeLeft" : "SevenDays/LastDay");
  // Day 3 leaves 4 further days; day 7 leaves 0 and uses the text for the last day instead.
  text->SetParameter("Day", engine::ToText(SevenDayWeek::Days - today));
  // Counts to the end of the current day, not of the week: on day 3 that is the start plus 3 days.
  // The 64-bit factor matters because 25 days in milliseconds no longer fit into an int.
  TimeLeft->ShowUntil(Week().StartTime + today * int64_t{86'400'000});
}

REGISTER(SevenDayPanel)

}  // namespace game
