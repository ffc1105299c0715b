#pragma once

#include "engine/core/Callback.h"
#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class BaseItemCell;
struct HeroData;

// One of the player's heroes, with his level.
class TollHero final : public engine::Component {
 public:
  void SetData(const HeroData& hero, const engine::Callback<>& onClick = {});

  engine::Ref<BaseItemCell> Cell;
  engine::Ref<engine::ui::Label> Level;
  FIELDS(Component, Cell, Level)
};

}  // namespace game
