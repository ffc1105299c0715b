#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

struct ChestPrototype;

// A chest, its name, and what one may expect of it: from the template "Older/Chest".
class ChestDisplay final : public engine::Component {
 public:
  void Init(const ChestPrototype& chest);

  engine::Ref<engine::ui::Sprite> Frame, ChestNode;  // rare ones have a rare frame
  engine::Ref<engine::ui::Sprite> RacialRibbon;      // of one people only
  engine::Ref<engine::Localizer> RibbonTitle;
  engine::Ref<engine::ui::Label> DescriptionLabel;
  FIELDS(Component, Frame, ChestNode, RacialRibbon, RibbonTitle, DescriptionLabel)
};

}  // namespace game
