/*
 * Fills the preview dialog with one cell for each row of the roulette table. OnInit hands the rows
 * to the grid, which calls the cell's own OnInit with its row, and the cell sets the first prize
 * apart from the others.
 */
#include "features/events/ChristmasRouletteActivityRewardPreviewDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Layout.h"
#include "features/events/RoulettePrototype.h"
#include "model/RewardData.h"
#include "ui/BaseItemCell.h"

namespace game {

namespace {

class ChristmasRouletteActivityRewardPreviewDialogRewardCell final : public engine::Component {
 public:
  engine::Ref<engine::Localizer> Level;
  engine::Ref<engine::ui::Grid> First, Other;
  FIELDS(Component, Level, First, Other)

  void OnInit(const RoulettePrototype& row) {
    Level->SetParameter("Value", engine::ToText(row.Id));
    std::vector<RewardData> prizes;
    for (const RouletteRewardParam& prize : row.RewardList)
      prizes.push_back(RewardData({prize.RewardType, prize.RewardId, prize.RewardNum}));
    // Both front() and begin() + 1 below need at least one prize. With exactly one, Other gets an
    // empty list.
    if (prizes.empty()) return;
    BaseItemCell::ShowAll(*First, {prizes.front()}, "UI/SmallItemCell");
    BaseItemCell::ShowAll(*Other, {prizes.begin() + 1, prizes.end()}, "UI/SmallItemCell");
  }
};
REGISTER(ChristmasRouletteActivityRewardPreviewDialogRewardCell)

}  // namespace

void ChristmasRouletteActivityRewardPreviewDialog::OnInit() {
  // The rows come from the design table alone, so prizes already won look no different here.
  Wheels->Show(RoulettePrototypeDatas, WheelTemplate,
               [](ChristmasRouletteActivityRewardPreviewDialogRewardCell& cell,
                  const RoulettePrototype& row) { cell.OnInit(row); });
}

REGISTER(ChristmasRouletteActivityRewardPreviewDialog)

}  // namespace game
