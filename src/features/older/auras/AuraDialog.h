#pragma once

#include "ui/AbstractDialog.h"

namespace engine::ui {
class Grid;
}

namespace game {

class TabStrip;

// The auras for each of a squad's places; a place opens with the player's level. So far no message brings him
// an aura, and no battle asks which one he wears.
class AuraDialog final : public AbstractDialog {
 public:
  engine::Ref<TabStrip> Slots;
  engine::Ref<engine::ui::Grid> Auras;
  engine::Ref<engine::SceneObject> AuraTemplate;
  FIELDS(AbstractDialog, Slots, Auras, AuraTemplate)

  void OnSlotClick(int slot);
  METHODS(AbstractDialog, OnSlotClick)
  void Refresh() override;

 private:
  int m_Slot = 1;
};

}  // namespace game
