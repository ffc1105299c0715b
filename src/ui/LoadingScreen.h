#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// Lies over the whole game. While LoadingManager has a job it keeps the player from everything else, at once;
// what turns is seen only after the job's delay. During a change of scene the former picture stays behind it.
// When the connection is lost, it says so, and play goes on.
class LoadingScreen final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Glass;               // takes all touches
  engine::Ref<engine::SceneObject> smallLoading;        // what the player sees of a wait
  engine::Ref<engine::SceneObject> smallLoadingObject;  // turns in it
  engine::Ref<engine::SceneObject> Line;                // says what he waits for, when it takes long
  engine::Ref<engine::SceneObject> bigLoading;
  engine::Ref<engine::ui::Image> bgImage;  // the former picture
  engine::Ref<engine::SceneObject> Reconnecting;
  FIELDS(Component, Glass, smallLoading, smallLoadingObject, Line, bigLoading, bgImage, Reconnecting)

  void OnCreate() override;
  void OnUpdate() override;
  void OnDestroy() override { DropPicture(); }

 private:
  void SetJobs();
  engine::Routine KeepPicture();
  void DropPicture();

  double m_DelayTime = 0;  // the end of the delay, in real time
  float m_SecondsAway = 0;
  engine::RoutineHandle m_KeepingPicture;
};

}  // namespace game
