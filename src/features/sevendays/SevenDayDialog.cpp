#include "features/sevendays/SevenDayDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Mask.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/sevendays/PlayerSevenDayTasks.h"
#include "features/sevendays/SevenDayBoxPrototype.h"
#include "features/sevendays/SevenDayCommands.h"
#include "features/sevendays/SevenDayPreviewPrototype.h"
#include "features/sevendays/SevenDayPrototype.h"
#include "features/tasks/TaskPlace.h"
#include "features/tasks/TaskPrototype.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "model/TaskProgress.h"
#include "ui/BaseItemCell.h"
#include "ui/Countdown.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RewardDialog.h"
#include "ui/TipDialog.h"
#include "weekly.pb.h"

namespace game {

namespace {

const PlayerSevenDayTasks& Week() {
  return PlayerData::Get().Record<PlayerSevenDayTasks>();
}

const SevenDayBoxPrototype& Box() {
  return SevenDayBoxDatas[Week().Round];
}

const FeatureDoor door("WeeklyReward", [] { DialogManager::PopDialog<SevenDayDialog>()->SetData(); },
                       {.IsOnOffer = [] { return Week().Round != 0 && !Week().IsClose; },
                        .NotNow = "Error/TIPS/Jump"});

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
    const bool isOpen = day <= Week().CurDay();
    const bool isChosen = Host()->FindInParents<SevenDayDialog>()->SelectDay() == day;
    constexpr int colors = 4, daysOfRound = 1000;
    Umbrella->SetSpriteName(isChosen ? "umbrella-now"
                            : isOpen ? engine::Format("umbrella-{0}", (day - 1) % colors + 1)
                                     : "umbrella-shut");
    Light->SetActive(isChosen);
    Number->SetText(engine::ToText(day));
    Number->Host()->SetLocalPosition({0, isOpen ? 52 : 90, 0});  // on the cloth, or above the point
    Badge->SetActive(isOpen && Week().IsHasCanReceiveTask(day));
    const auto* preview = SevenDayPreviewDatas.Find(Week().Round * daysOfRound + day);
    ShowReward->Host()->SetActive(preview);
    if (!preview) return;
    ShowReward->SetData(RewardData(preview->PreviewReward));
    const auto tasks = Week().TasksOfDay(day);
    ShowReward->SetReceived(std::ranges::all_of(tasks, [](const SevenDayPrototype* row) {
      return Week().SevenDayTasks.Find(row->TaskID)->State == TaskState::Complete;
    }));
    ShowReward->SetClickCB({this, [this](BaseItemCell*) { OnClickTabItem(); }});
  }

  void OnClickTabItem() { Host()->FindInParents<SevenDayDialog>()->ChangeTab(m_Day); }
  METHODS(Component, OnClickTabItem)

 private:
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
    const TaskData& task = *Week().SevenDayTasks.Find(row.TaskID);
    const int needed = std::max(task.Proto->Progress, 1);
    BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(task.Proto->Rewards), "UI/SmallItemCell");
    Description->SetTerm(task.Proto->TaskDesc);
    Progress->SetParameter("Value", engine::Format("{0} / {1}", std::min(task.TaskValue, needed), needed));
    Bar->Foreground->Get<engine::ui::Sprite>()->SetSpriteName(
        task.State == TaskState::NotComplete ? "bar-stamina" : "bar-health");
    Bar->SetValue(static_cast<float>(task.TaskValue) / static_cast<float>(needed));
    Go->SetActive(task.State == TaskState::NotComplete &&
                  TaskPlace::Of(static_cast<ETaskType>(task.Proto->Type)).HasWay());
    Claim->SetActive(task.State == TaskState::OnReceive);
    Done->SetActive(task.State == TaskState::Complete);
  }

  void OnGo() { Week().SevenDayTasks.Find(m_Row->TaskID)->GoToTask(); }
  void OnClaim() {
    ReceiveWeeklyRewardRequest request;
    request.set_id(m_Row->Id);
    ReceiveWeeklyRewardCommand.Send(request);
  }
  METHODS(Component, OnGo, OnClaim)

 private:
  const SevenDayPrototype* m_Row = nullptr;
};

REGISTER(SevenDayTabItem)
REGISTER(SevenDayTaskItem)

}  // namespace

void SevenDayDialog::SetData() {
  ChangeTab(1);
}

void SevenDayDialog::ChangeTab(int day) {
  const int daysLeft = day - Week().CurDay();
  if (daysLeft > 0) return TipDialog::Show("UI/SEVENDAY/OpenAfterXDay", {{"A1", engine::ToText(daysLeft)}});
  m_SelectDay = day;
  Refresh();
}

void SevenDayDialog::Refresh() {
  constexpr int64_t week = PlayerSevenDayTasks::Days * int64_t{86'400'000};
  constexpr int days[PlayerSevenDayTasks::Days] = {1, 2, 3, 4, 5, 6, 7};
  Tabs->Show(days, TabTemplate, [](SevenDayTabItem& tab, int day) { tab.SetData(day); });
  Tasks->Show(Week().TasksOfDay(m_SelectDay), TaskTemplate,
              [](SevenDayTaskItem& item, const SevenDayPrototype* row) { item.SetData(*row); });
  TimeLeft->Host()->SetActive(Week().CurDay() <= PlayerSevenDayTasks::Days);
  TimeLeft->ShowUntil(Week().StartTime + week);
  ShowBox();
}

void SevenDayDialog::ShowBox() {
  constexpr float highest = 0.66f;  // of the jar; there the box is at the lid
  const int taken = Week().GetAllCompleteTaskNum(), needed = std::max(Box().RequiredTaskNum, 1);
  Count->SetText(engine::Format("{0} / {1}", taken, needed));
  engine::Rect water = Water->Area();
  water.Height *= highest * std::min(static_cast<float>(taken) / static_cast<float>(needed), 1.f);
  Water->Get<engine::ui::Mask>()->SetWindow(water);
  Surface->SetLocalPosition({0, water.Top(), 0});
  OpenText->SetTerm(Week().IsBoxReward ? "OnReceived" : "SevenDays/Open");
  Open->SetEnabled(!Week().IsBoxReward && taken >= needed);
}

void SevenDayDialog::OnReceiveBox() {
  ReceiveBoxRewardRequest request;
  request.set_boxid(Box().Id);
  ReceiveBoxRewardCommand.Send(request);
}

void SevenDayDialog::OnClickBox() {
  DialogManager::PopDialog<RewardDialog>()->SetData(RewardManager::GetRewardDatas(Box().RewardId),
                                                    {.TitleTips = "UI/SEVENDAY/BoxName"});
}

REGISTER(SevenDayDialog)

}  // namespace game
