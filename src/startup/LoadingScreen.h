#pragma once

#include "engine/scene/Component.h"

namespace game {

// Lies over the whole game. While LoadingManager has a job it keeps the player from everything else, at once;
// what turns is seen only after the job's delay. When the connection is lost, it says so, and play goes on.
class LoadingScreen final : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Glass;               // takes all touches
  engine::Ref<engine::SceneObject> smallLoading;        // what the player sees of a wait
  engine::Ref<engine::SceneObject> smallLoadingObject;  // turns in it
  engine::Ref<engine::SceneObject> Reconnecting;
  FIELDS(Component, Glass, smallLoading, smallLoadingObject, Reconnecting)

  void OnCreate() override;
  void OnUpdate() override;

 private:
  void SetJobs();

  double m_DelayTime = 0;  // the end of the delay, in real time
  float m_SecondsAway = 0;
};

}  // namespace game
