#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// A blessing, and for whom it works.
class RougeLikeBuffInfoDialog final : public AbstractDialog {
 public:
  void OnInit(int buffId);

  engine::Ref<engine::SceneObject> Card;
  engine::Ref<engine::Localizer> BuffTips;
  FIELDS(AbstractDialog, Card, BuffTips)
};

}  // namespace game
