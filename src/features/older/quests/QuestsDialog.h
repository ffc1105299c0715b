#pragma once

#include "engine/ui/Widgets.h"
#include "ui/AbstractDialog.h"

namespace game {

class CostCell;

// The quests in their slots.
class QuestsDialog final : public AbstractDialog {
 public:
  engine::Ref<engine::ui::ScrollView> View;
  engine::Ref<engine::ui::Grid> Grid;
  engine::Ref<engine::SceneObject> QuestTaskTemplate;
  engine::Ref<engine::SceneObject> MoreSpace;  // while there are slots for sale
  engine::Ref<CostCell> SlotCost;
  FIELDS(AbstractDialog, View, Grid, QuestTaskTemplate, MoreSpace, SlotCost)

  void OnBuySlot();
  METHODS(AbstractDialog, OnBuySlot)

  bool DoShow() override;
  void Refresh() override;

 private:
  // To the first one that he can claim, or else has yet to finish.
  void ScrollToNext(const std::vector<int>& slots);

  bool m_HasJustOpened = false;
};

}  // namespace game
