#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class UILoopTitleGrid;

// The player's diary of a map: on the left what he has found, on the right what has happened.
class RougeLikeRecordDialog final : public AbstractDialog {
 public:
  void OnInit();

  engine::Ref<UILoopTitleGrid> Found, Happened;
  engine::Ref<engine::SceneObject> NothingFound, NothingHappened;
  FIELDS(AbstractDialog, Found, Happened, NothingFound, NothingHappened)
};

}  // namespace game
