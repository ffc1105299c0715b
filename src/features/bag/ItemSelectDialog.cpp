/*
 * Shows a row of rewards, lets the player mark one and hands its place in the list to the
 * callback. The overload for table rows turns them into rewards and passes them on to the other.
 * Mark keeps m_Choice, the details and the look of the cells in step, and OnClickYesBtn goes by
 * m_Choice.
 */
#include "features/bag/ItemSelectDialog.h"

#include "data/CommonParam.h"
#include "engine/core/Class.h"
#include "engine/io/Resources.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "ui/BaseItemCell.h"
#include "ui/ItemDetails.h"
#include "ui/TipDialog.h"
#include "ui/ToolTipHandler.h"

namespace game {

void ItemSelectDialog::SetData(const std::vector<CommonParam>& choices, int count,
                               engine::Callback<void(int)> choose) {
  std::vector<RewardData> rewards;
  // A choice of 5 pieces with a count of 3 is shown as 15.
  for (const CommonParam& choice : choices) rewards.emplace_back(choice.GetList()).Count *= count;
  SetData(std::move(rewards), std::move(choose));
}

void ItemSelectDialog::SetData(std::vector<RewardData> choices, engine::Callback<void(int)> choose) {
  m_Choices = std::move(choices);
  m_Choose = std::move(choose);
  Take->SetActive(static_cast<bool>(m_Choose));
  constexpr float leastWidth = 920, frame = 150;
  // With cells 200 wide, three need 750 and get the least width of 920, while six get 1350.
  Board->SetWidth(std::max(leastWidth, static_cast<float>(m_Choices.size()) * Choices->CellWidth + frame));
  int place = 0;
  Choices->Show(m_Choices, engine::Resources::Find<engine::SceneObject>("UI/NamedItemCell"),
                [&](BaseItemCell& cell, const RewardData& choice) {
                  cell.SetData(choice);
                  cell.Host()->Find("Name")->Get<engine::Localizer>()->SetTerm(cell.Tip->ToolTipKeyTitle);
                  // The place is copied into own, because the counter moves on with the next cell
                  // and is gone after this call.
                  cell.SetClickCB({this, [this, own = place](BaseItemCell*) { Mark(own); }});
                  ++place;
                });
  // A lone reward is marked at once; otherwise -1 hides the details until a cell is tapped.
  Mark(m_Choices.size() == 1 ? 0 : -1);
}

void ItemSelectDialog::Mark(int choice) {
  m_Choice = choice;
  Details->Host()->SetActive(choice >= 0);
  if (choice >= 0) Details->SetData(m_Choices[choice]);
  for (int i = 0; i < Choices->Host()->ChildCount(); ++i) {
    // Child i must be the cell of choice i.
    engine::SceneObject* cell = Choices->Host()->Child(i);
    cell->Get<BaseItemCell>()->Glow->SetActive(i == choice);
    cell->SetLocalScale(engine::Vector3(i == choice ? 1.14f : 1));
  }
}

void ItemSelectDialog::OnClickYesBtn() {
  if (m_Choice < 0) return TipDialog::Show("UI/Common/SelectReward");
  CloseDialog();
  m_Choose(m_Choice);
}

REGISTER(ItemSelectDialog)

}  // namespace game
