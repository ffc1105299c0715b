#pragma once

#include <vector>

#include "engine/core/Math.h"
#include "engine/scene/Component.h"

namespace game {

// Lights up the figure on its object, or below it, for a moment: `flasher->PushColor(White, 2 / 60.f)` at a
// hit. Of several lights the last one shows, and after it those that last longer.
class UnitHitFlasher : public engine::Component {
 public:
  void PushColor(engine::Color color, float seconds);
  void ClearColors();
  bool IsTinted() const { return !m_Colors.empty(); }

  void OnLateUpdate() override;

 private:
  struct Entry {
    engine::Color Color;
    float TimeLeft;
  };
  void Show();

  std::vector<Entry> m_Colors;  // the last one ends first
};

}  // namespace game
