#pragma once

#include <memory>

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

struct TaskData;

// On the main screen: the main task that comes next. A tap takes its reward, or leads to where it is done.
class MainTaskTip final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Tag, Glow;
  engine::Ref<engine::Localizer> TaskName, Progress;
  FIELDS(Component, Tag, Glow, TaskName, Progress)

  void OnTaskTipsObjClick();
  METHODS(Component, OnTaskTipsObjClick)

  void OnStart() override;

 private:
  void OnSetMainTaskInfo();

  std::shared_ptr<TaskData> m_TaskData;  // none when there is nothing to do
};

}  // namespace game
