/*
 * Fills the dialog with the title, text and rewards that the flower table holds for one side.
 */
#include "features/events/FlowerWinInfoDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "features/events/FlowerPKPrototype.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"

namespace game {

void FlowerWinInfoDialog::SetData(int side) {
  // The side is the Id of its row.
  const FlowerPKPrototype& row = FlowerPKDatas[side];
  Title->SetTerm(row.WinTitle);
  Content->SetTerm(row.WinContent);
  // Fills the votes required into the text set above.
  Content->SetParameter("A1", engine::ToText(row.RequireVoteNum));
  BaseItemCell::ShowAll(*Rewards, RewardManager::GetRewardDatas(row.WinReward));
}

REGISTER(FlowerWinInfoDialog)

}  // namespace game
