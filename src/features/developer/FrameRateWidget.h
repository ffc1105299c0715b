#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// How fast the frames come, for developers: now, and on average since the present battle began.
class FrameRateWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> FPSLabel, UnitsLabel, VFXLabel;
  engine::Ref<engine::SceneObject> VisualRoot;
  float RefreshRate = 0.5f;  // seconds
  FIELDS(Component, FPSLabel, UnitsLabel, VFXLabel, VisualRoot, RefreshRate)

  void OnStart() override;

 private:
  struct Moment {
    int Frame = 0;
    double Time = 0;
  };
  static Moment Now();
  engine::Routine Measure();
  void OnGameStarted() { m_Begin = Now(); }

  Moment m_Begin;  // of the average
};

}  // namespace game
