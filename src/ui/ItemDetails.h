#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class BaseItemCell;
struct RewardData;

// All there is to say about a thing: its cell, its name, what it is good for, and how many the player has.
class ItemDetails final : public engine::Component {
 public:
  void SetData(const RewardData& thing);

  engine::Ref<BaseItemCell> Thing;
  engine::Ref<engine::Localizer> ThingName, Description, HaveCount;
  FIELDS(Component, Thing, ThingName, Description, HaveCount)
};

}  // namespace game
