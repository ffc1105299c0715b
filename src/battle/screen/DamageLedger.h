#pragma once

#include "engine/core/OrderedMap.h"
#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

struct UnitPrototype;

// Who has done how much damage in a battle, the strongest first.
class DamageLedger final : public engine::Component {
 public:
  void Show(const engine::OrderedMap<const UnitPrototype*, int64_t>& damage);

  engine::Ref<engine::ui::Grid> Lines;
  engine::Ref<engine::SceneObject> Line;  // the template of each
  FIELDS(Component, Lines, Line)
};

}  // namespace game
