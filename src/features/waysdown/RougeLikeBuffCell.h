#pragma once

#include "engine/scene/Component.h"
#include "engine/ui/Widgets.h"

namespace game {

// The card of a blessing. Its paper tells how rare it is, and a seal for whom it works. A bookmark has its
// name only.
class RougeLikeBuffCell final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> BuffIcon;
  engine::Ref<engine::Localizer> BuffName;
  engine::Ref<engine::ui::Sprite> Card, BelongIcon;
  engine::Ref<engine::Localizer> BuffDesc;
  engine::Ref<engine::SceneObject> Seal;
  FIELDS(Component, BuffIcon, BuffName, MAYBE(Card), MAYBE(BelongIcon), MAYBE(BuffDesc), MAYBE(Seal))

  void OnInit(int buffId);
};

}  // namespace game
