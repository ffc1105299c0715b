/*
 * Shows the invite codes and their tasks on two tabs, one for entering a friend's code and one for
 * giving away the player's own. Refresh derives everything visible from the chosen tab and the
 * PlayerServeCode record, so the dialog keeps no copy of its own. Entering a code and claiming a
 * reward only send commands; the handlers of those commands change the record. Until a code has
 * been entered, the first tab shows a preview built from the design table.
 */
#include "features/invites/ServeCodeMainDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/device/Device.h"
#include "engine/text/Language.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/TextInput.h"
#include "features/invites/PlayerServeCode.h"
#include "features/invites/ServeCodeCommands.h"
#include "features/invites/ServeNewRewardPrototype.h"
#include "features/tasks/TaskData.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "serveCode.pb.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/TabStrip.h"
#include "ui/TipDialog.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

const PlayerServeCode& Invites() {
  return PlayerData::Get().Record<PlayerServeCode>();
}

const FeatureDoor door("Invites", [] {
  // The dialog opens at once with what the record already holds, without waiting for the reply to
  // the fetch below.
  DialogManager::PopDialog<ServeCodeMainDialog>()->OnInit();
  GetMyServeCodeCommand.Fetch();  // his friends may have come further meanwhile
});

// One task in the list. It shows exactly one of NotYet, Claim and Done, according to the task's
// state, and sends the claim that fits its side.
class ServeCodeMainDialogTaskCell final : public LoopGridBaseItem<std::shared_ptr<ServeCodeTaskData>> {
 public:
  engine::Ref<engine::ui::Grid> Rewards, Words;
  engine::Ref<engine::Localizer> Description, Progress;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::SceneObject> NotYet, Claim, Done;
  FIELDS(Component, Rewards, Words, Description, Progress, Bar, NotYet, Claim, Done)

  void FillItem(const std::vector<std::shared_ptr<ServeCodeTaskData>>& tasks, int index) override {
    const ServeCodeTaskData& task = *tasks[index];
    // The id and side are copied because the click comes later, when only the cell itself is at
    // hand.
    m_TaskId = task.TaskId;
    m_Type = task.Type;
    BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(task.Reward), "UI/SmallItemCell");
    Description->SetTerm(task.TaskDesc);
    // What the player does himself is done or not.
    Bar->Host()->SetActive(task.Type == ServeTaskType::OldTask);
    Words->Reposition();
    // The goal comes from a design table; taking at least 1 avoids a division by zero. A schedule
    // of 1 with a goal of 4 fills a quarter of the bar.
    Bar->SetValue(static_cast<float>(task.TaskValue) / static_cast<float>(std::max(task.TaskProgress, 1)));
    Progress->SetParameter("Value", engine::Format("{0:n0} / {1:n0}", task.TaskValue, task.TaskProgress));
    NotYet->SetActive(task.State == TaskState::NotComplete);
    // An empty list of the player's own means that this cell belongs to the preview, so it asks
    // for a code instead of showing the usual hint.
    const bool needsCode = task.Type == ServeTaskType::NewTask && Invites().NewTasks.empty();
    NotYet->Get<engine::Localizer>()->SetTerm(needsCode ? "ServeCode/UI/NeedsCode" : "ServeCode/UI/Tips12");
    Claim->SetActive(task.State == TaskState::OnReceive);
    Done->SetActive(task.State == TaskState::Complete);
  }

  void OnClaim() {
    m_Type == ServeTaskType::NewTask ? Receive(GetServeCodeNewPlayerRewardCommand)
                                     : Receive(GetServeCodeOldPlayerRewardCommand);
  }
  METHODS(Component, OnClaim)

 private:
  // The two claims differ only in their message types, and both requests carry a task id, so one
  // template fills either.
  template <class Request, class Reply>
  void Receive(const Command<Request, Reply>& command) {
    Request request;
    request.set_taskid(m_TaskId);
    command.Send(request);
  }

  int m_TaskId = 0;
  ServeTaskType m_Type = ServeTaskType::NewTask;
};

REGISTER(ServeCodeMainDialogTaskCell)

// What awaits those who enter a code.
PlayerServeCode::Tasks Preview() {
  PlayerServeCode::Tasks tasks;
  for (const ServeNewRewardPrototype& row : ServeNewRewardPrototypeDatas) {
    ::ServeCodeTask task;
    // Only the id is set. Schedule and over keep their protobuf defaults, 0 and false, so against
    // a goal of 1 every task of the preview is NotComplete and none can be claimed.
    task.set_id(row.Id);
    tasks.push_back(std::make_shared<ServeCodeTaskData>(task, ServeTaskType::NewTask));
  }
  return tasks;
}

// A reward that waits comes first, what is done comes last.
PlayerServeCode::Tasks InOrder(PlayerServeCode::Tasks tasks) {
  // OnReceive gets -1 and so precedes the others, which sort by their enum value; this needs
  // Complete to be numbered above NotComplete. The sort is stable, so tasks in the same state keep
  // the order of the record.
  std::ranges::stable_sort(tasks, {}, [](const auto& task) {
    return task->State == TaskState::OnReceive ? -1 : static_cast<int>(task->State);
  });
  return tasks;
}

}  // namespace

void ServeCodeMainDialog::OnStart() {
  Input->OnSubmit += engine::Bind<&ServeCodeMainDialog::OnEnter>(this);
}

void ServeCodeMainDialog::OnInit() {
  Input->Placeholder = engine::Language::Text("ServeCode/UI/Tips3");
  Input->SetValue("");
  Tabs->Choose(static_cast<int>(ServeCodeTaskBtnType::BuildCode));
  Refresh();
}

void ServeCodeMainDialog::OnTab(int type) {
  if (type == static_cast<int>(ServeCodeTaskBtnType::MyServeCode) &&
      PlayerData::Get().PlayerLevel() < PlayerServeCode::LevelOfInviters()) {
    // A player below the inviters' level is told which level he needs and is sent back to the
    // first tab, so the list of inviters' tasks is not shown to him.
    TipDialog::Refuse("Error/143", {{"Value", engine::ToText(PlayerServeCode::LevelOfInviters())}});
    return Tabs->Choose(static_cast<int>(ServeCodeTaskBtnType::BuildCode));
  }
  Refresh();
  // The other tab has another list, so scrolling starts again at its top.
  Tasks->MoveToIndex(0);
}

void ServeCodeMainDialog::Refresh() {
  const bool isOwn = Tabs->Chosen() == static_cast<int>(ServeCodeTaskBtnType::MyServeCode);
  // Whether a code can still be entered is judged by the tasks of the invited, since these arrive
  // with an accepted code. As soon as there are any, the input gives way to the code that was
  // entered.
  const bool canEnter = !isOwn && Invites().NewTasks.empty();
  CodeTitle->SetTerm(isOwn ? "ServeCode/UI/Tips2" : "ServeCode/UI/Tips1");
  Code->Host()->SetActive(!canEnter);
  Code->SetText(isOwn ? Invites().MyServeCode : Invites().MyBuildServeCode);
  Input->Host()->SetActive(canEnter);
  Enter->SetActive(canEnter);
  Copy->SetActive(isOwn);
  // InOrder takes the list by value, so sorting leaves the record's order alone, while the
  // pointers still lead to the same tasks.
  Tasks->RefreshData<ServeCodeMainDialogTaskCell>(InOrder(isOwn      ? Invites().OldTasks
                                                          : canEnter ? Preview()
                                                                     : Invites().NewTasks));
}

void ServeCodeMainDialog::OnEnter() {
  WriteCodeRequest request;
  // Spaces around a pasted code are cut off first, so an input of nothing but spaces counts as
  // empty and is refused without asking the server.
  request.set_code(engine::Trim(Input->Value()));
  if (request.code().empty()) return TipDialog::Refuse("ServeCode/UI/Tips10");
  // This callback only tells the player; the command's own handler stores the code and the new
  // tasks.
  WriteServeCodeCommand.Send(
      request, {engine::Nobody, [](const WriteCodeResponse&) { TipDialog::Show("ServeCode/UI/Tips9"); }});
}

void ServeCodeMainDialog::OnCopy() {
  engine::Device::CopyToClipboard(Invites().MyServeCode);
  TipDialog::Show("ServeCode/UI/Tips11");
}

REGISTER(ServeCodeMainDialog)

}  // namespace game
