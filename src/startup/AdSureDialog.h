#pragma once

#include "engine/text/Localizer.h"
#include "ui/AbstractDialog.h"

namespace engine::ui {
class Label;
}

namespace game {

// Asks once on each device whether the player agrees to what happens to his data. There is no other way on.
class AdSureDialog final : public AbstractDialog {
 public:
  // Ends when he has agreed, now or earlier.
  static engine::Routine Ask();

  engine::Ref<engine::ui::Label> Version;
  engine::Ref<engine::SceneObject> Points;  // a picture and a label for each paragraph
  FIELDS(AbstractDialog, Version, Points)

  void OnAgree();
  void OnPrivacy();
  void OnTerms();
  METHODS(AbstractDialog, OnAgree, OnPrivacy, OnTerms)

  void OnCreate() override;
  void OnBackPressed() override {}
};

}  // namespace game
