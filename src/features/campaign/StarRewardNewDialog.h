#pragma once

#include "ui/AbstractDialog.h"

namespace game {

class UILoopTitleGrid;

// The star boxes of all chapters.
class StarRewardNewDialog final : public AbstractDialog {
 public:
  // Begins at the chapter on show.
  void SetData();

  engine::Ref<UILoopTitleGrid> Chapters;
  FIELDS(AbstractDialog, Chapters)

  void Refresh() override;
};

}  // namespace game
