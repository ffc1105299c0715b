#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class StarComponent;

// What the level of the job board brings, and how it rises.
class OfferARewardTipsDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::SceneObject> Now, Next;  // a page for each level
  engine::Ref<engine::SceneObject> Condition, Highest, Wanted;
  engine::Ref<StarComponent> WantedStars;
  engine::Ref<engine::Localizer> WantedCount;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::ui::Label> Progress;
  FIELDS(AbstractDialog, Now, Next, Condition, Highest, Wanted, WantedStars, WantedCount, Bar, Progress)

  void Refresh() override;
};

}  // namespace game
