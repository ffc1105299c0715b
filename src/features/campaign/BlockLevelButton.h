#pragma once

#include "battle/sim/BattleId.h"
#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// A stage in the world of its chapter: locked, to be won, or won with its stars.
class BlockLevelButton final : public engine::Component {
 public:
  int Chapter = 1, Area = 1, Stage = 1;
  engine::Ref<engine::SceneObject> Locked, Now, Done;
  engine::Ref<engine::ui::Label> NowNumber, DoneNumber;
  engine::Ref<engine::SceneObject> Stars;
  FIELDS(Component, Chapter, Area, Stage, Locked, Now, Done, NowNumber, DoneNumber, Stars)

  BattleId Battle() const { return {BattleType::Story, Chapter, Area, Stage}; }

  void OnClick();
  METHODS(Component, OnClick)

  void OnEnable() override;
};

}  // namespace game
