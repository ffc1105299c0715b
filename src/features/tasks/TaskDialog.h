#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/tasks/TaskData.h"
#include "ui/AbstractDialog.h"

namespace game {

class TabStrip;
class TotalRewardBar;

// The player's tasks on a washing line, those of each type on a tab of their own, and the job board.
class TaskDialog final : public AbstractDialog {
 public:
  // Opens a tab; Trashy is that of the jobs.
  void SetData(TaskType type);

  engine::Ref<engine::Localizer> Title;
  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::ui::Grid> Badges;  // above the tabs: one for each type, with its name
  engine::Ref<engine::SceneObject> JobLock, TaskPanel, JobPanel;
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::Grid> Notes;
  engine::Ref<engine::SceneObject> NoteTemplate, Empty;
  engine::Ref<engine::SceneObject> SecondLine, Guest;  // who comes when there is room for somebody
  engine::Ref<engine::Localizer> Speech;               // what the guest says
  engine::Ref<TotalRewardBar> TotalReward;
  FIELDS(AbstractDialog, Title, Tabs, Badges, JobLock, TaskPanel, JobPanel, View, Notes, NoteTemplate, Empty,
         SecondLine, Guest, Speech, TotalReward)

  void OnTab(int type);
  METHODS(AbstractDialog, OnTab)

  bool DoShow() override;
  void Refresh() override;

 private:
  void ShowTabs();
  void ShowTasks();

  TaskType m_CurrentTaskType = TaskType::Daily;
};

}  // namespace game
