#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"

namespace game {

// Introduces a hero while the player waits for the main screen: another one at each start.
class GoodToKnowPage final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Frame, Portrait, Race;
  engine::Ref<engine::Localizer> Name, People, Story, Tip;
  FIELDS(Component, Frame, Portrait, Race, Name, People, Story, Tip)

  void OnStart() override;
};

}  // namespace game
