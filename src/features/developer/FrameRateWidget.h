#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// How fast the frames come, for developers: now, on average since the present battle began, and at worst and
// at best since then.
class FrameRateWidget final : public engine::Component {
 public:
  engine::Ref<engine::ui::Label> FPSLabel, UnitsLabel, VFXLabel, GpmStateLabel;
  engine::Ref<engine::SceneObject> VisualRoot;
  float RefreshRate = 0.5f;  // seconds
  FIELDS(Component, FPSLabel, UnitsLabel, VFXLabel, GpmStateLabel, VisualRoot, RefreshRate)

  void OnStart() override;

 private:
  struct Moment {
    int Frame = 0;
    double Time = 0;
  };
  static Moment Now();
  engine::Routine Measure();
  void OnGameStarted();

  Moment m_Begin;                   // of the average
  int m_Lowest = 0, m_Highest = 0;  // 0 while there is none
};

}  // namespace game
