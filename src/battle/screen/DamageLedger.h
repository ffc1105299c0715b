#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

class BattleInstance;

// What each one was worth in a battle.
class DamageLedger final : public engine::Component {
 public:
  // Each of the player's fighters with what he did most: hit, heal, or stand in front.
  void ShowOurs(const BattleInstance& battle);
  // The blows of the enemies.
  void ShowTheirs(const BattleInstance& battle);

  engine::Ref<engine::ui::Grid> Lines;
  engine::Ref<engine::SceneObject> Line;  // the template of each
  FIELDS(Component, Lines, Line)

 private:
  struct Deed;
  void Show(std::vector<Deed> deeds);
};

}  // namespace game
