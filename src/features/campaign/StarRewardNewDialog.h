#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

// The star boxes of all chapters.
class StarRewardNewDialog final : public AbstractDialog {
 public:
  void SetData();

  engine::Ref<engine::ui::Grid> Chapters;
  engine::Ref<engine::SceneObject> ChapterTemplate;
  FIELDS(AbstractDialog, Chapters, ChapterTemplate)

  void OnCreate() override;
};

}  // namespace game
