#pragma once

#include "engine/scene/SceneObject.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "ui/RewardTrack.h"
#include "ui/ToolTipHandler.h"

namespace game {

// The lantern of a day, with a present in it until somebody lights it.
class LanternItem : public engine::Component {
 public:
  engine::Ref<engine::SceneObject> Waiting, Lit, Burning;  // as it hangs there
  engine::Ref<engine::ui::Sprite> Icon;                    // a thing, or empty
  engine::Ref<engine::SceneObject> Figure;                 // somebody
  engine::Ref<engine::ui::Label> Count;
  engine::Ref<engine::Localizer> Day, DaysLeft;
  engine::Ref<ToolTipHandler> Tip;
  FIELDS(Component, Waiting, Lit, Burning, Icon, Figure, Count, Day, DaysLeft, Tip)

  int ShownDay() const { return m_Day; }
  bool IsClaimable() const { return Lit->IsActive(); }

 protected:
  // The rewards are rows of their table.
  void Show(PrizeState state, int day, int daysLeft, const std::vector<int>& rewards);

 private:
  int m_Day = 0;
};

}  // namespace game
