#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// The card of a blessing. Its paper tells how rare it is, and a seal for whom it works.
class RougeLikeBuffCell final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Card, BuffIcon, BelongIcon;
  engine::Ref<engine::Localizer> BuffName, BuffDesc;
  engine::Ref<engine::SceneObject> Seal;
  FIELDS(Component, Card, BuffIcon, BelongIcon, BuffName, BuffDesc, Seal)

  void OnInit(int buffId);
};

}  // namespace game
