#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

class OtherPlayerInfo;

namespace game {

// Who else stands on a stage of the story.
class MainStageOtherPlayerInfoDialog final : public AbstractDialog {
 public:
  void OnInit(const std::vector<std::shared_ptr<const ::OtherPlayerInfo>>& players);

  engine::Ref<engine::ui::Grid> Players;
  engine::Ref<engine::SceneObject> PlayerTemplate;
  FIELDS(AbstractDialog, Players, PlayerTemplate)
};

}  // namespace game
