#pragma once

#include <memory>

#include "engine/ui/Widgets.h"
#include "ui/Refreshed.h"

namespace game {

struct TaskData;

// On the main screen: the main task that comes next. A tap leads to its reward, or to where it is done.
class MainTaskTip final : public Refreshed {
 public:
  engine::Ref<engine::SceneObject> Tag, Glow;
  engine::Ref<engine::Localizer> TaskName, Progress;
  FIELDS(Refreshed, Tag, Glow, TaskName, Progress)

  void OnTaskTipsObjClick();
  METHODS(Refreshed, OnTaskTipsObjClick)

  void Refresh() override;

 private:
  std::shared_ptr<TaskData> m_TaskData;  // none when there is nothing to do
};

}  // namespace game
