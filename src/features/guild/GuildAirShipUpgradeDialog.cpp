/*
 * Shows what the airship's next level asks for and what it brings. ShowGuild() compares the
 * present row with the next and makes one cell for each material in the present row's CostPara. A
 * cell shows the progress so far and sends donations by way of GuildAirshipMaterialScienceDialog,
 * which calls back with the number of units. ShowRewards() lists only rewards that are new or
 * changed, and must not be called without a next level.
 */
#include "features/guild/GuildAirShipUpgradeDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildAirship.h"
#include "features/guild/GuildAirshipMaterialScienceDialog.h"
#include "features/guild/GuildAirshipPrototype.h"
#include "guildAirship.pb.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

// Keeps nothing but the material's index and reads cost and progress afresh from GuildAirship. The
// same index serves CostPara, MaxProgress, ProgressOf() and the donation request, so their order
// must agree.
class GuildAirShipUpgradeDialogMaterialScienceCell final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon, GiveIcon;
  engine::Ref<engine::ui::Label> Progress;
  engine::Ref<engine::Localizer> MaterialName, Owned;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::SceneObject> Give, Done;
  FIELDS(Component, Icon, GiveIcon, MaterialName, Progress, Owned, Bar, Give, Done)

  void SetData(int material) {
    m_Material = material;
    const GuildAirship& ship = GuildAirship::Get();
    const Price unit = Unit();
    // Both are counted in units, not in items. With 3 of 10 units at 50 items each, the label
    // below reads 150 / 500.
    const int units = ship.ProgressOf(material), needed = Needed();
    const RewardLook look = RewardHandler::LookOf({unit.Kind, unit.Id, unit.Amount});
    Icon->SetSpriteName(look.Icon);
    GiveIcon->SetSpriteName(look.Icon);
    MaterialName->SetTerm(look.Name);
    Owned->SetParameter("Value", engine::Format("{0:n0}", unit.Owned()));
    Progress->SetText(engine::Format("{0:n0} / {1:n0}", units * unit.Amount, needed * unit.Amount));
    // The lower bound of 1 avoids dividing by zero. A material that needs nothing counts as done,
    // since 0 >= 0.
    Bar->SetValue(static_cast<float>(units) / static_cast<float>(std::max(needed, 1)));
    Give->SetActive(units < needed);
    Done->SetActive(units >= needed);
  }

  // Checks that one unit can be paid before asking how many to give. What is missing is worked out
  // at the click: 10 needed and 3 given pass 7 to the dialog.
  void OnGive() {
    if (Unit().WhyNotPay().Tell()) return;
    const int missing = Needed() - GuildAirship::Get().ProgressOf(m_Material);
    // The callback holds a copy of the index and not the cell, so it still works if the cell is
    // gone or shows another material by then.
    DialogManager::PopDialog<GuildAirshipMaterialScienceDialog>()->OnInit(
        Unit(), missing, {engine::Nobody, [material = m_Material](int units) {
                            GuildAirshipDonationsRequest request;
                            request.set_index(material);
                            request.set_count(units);
                            GuildAirshipDonationsCommand.Send(request);
                          }});
  }
  METHODS(Component, OnGive)

 private:
  // The price of a single unit at the present level. The index must lie within CostPara, which
  // holds for those ShowGuild() hands out.
  Price Unit() const {
    const GuildCostParam& cost = GuildAirship::Get().Row().CostPara[m_Material];
    return {static_cast<ERewardType>(cost.Type), cost.Id, cost.Num};
  }
  // MaxProgress may be shorter than CostPara; a material without an entry there needs 0.
  int Needed() const {
    const std::vector<int>& needed = GuildAirship::Get().Row().MaxProgress;
    return m_Material < std::ssize(needed) ? needed[m_Material] : 0;
  }

  int m_Material = 0;
};

REGISTER(GuildAirShipUpgradeDialogMaterialScienceCell)

std::vector<RewardData> RewardsOf(const GuildAirshipPrototype& row) {
  // A copy, because the insertion below would otherwise alter the design row.
  std::vector<int> all = row.Reward1;
  all.insert(all.end(), row.Reward.begin(), row.Reward.end());
  return RewardManager::GetRewardDatas(all);
}

}  // namespace

void GuildAirShipUpgradeDialog::ShowGuild(const ::GuildHallInfo&) {
  const GuildAirship& ship = GuildAirship::Get();
  const GuildAirshipPrototype& now = ship.Row();
  const GuildAirshipPrototype* next = ship.NextRow();
  Ship->SetSpriteName(now.Animation);
  Level->SetText(engine::ToText(ship.Level));
  Next->SetActive(next);
  std::vector<int> materials;
  // At the highest level the list stays empty, and showing it before the early return leaves no
  // materials on display.
  for (int i = 0; next && i < std::ssize(now.CostPara); ++i) materials.push_back(i);
  Materials->Show(
      materials, MaterialTemplate,
      [](GuildAirShipUpgradeDialogMaterialScienceCell& cell, int material) { cell.SetData(material); });
  if (!next) return;

  float done = 0, needed = 0;
  for (size_t i = 0; i < now.MaxProgress.size(); ++i) {
    done += static_cast<float>(ship.ProgressOf(i));
    needed += static_cast<float>(now.MaxProgress[i]);
  }
  // The next ship grows clearer with the progress over all materials together: 0.35 at none, 0.35
  // + 0.55 * 0.5 = 0.625 at half, 0.9 when complete. The lower bound of 1 covers a row that needs
  // nothing.
  constexpr float palest = 0.35f, clearest = 0.9f;
  NextShip->SetSpriteName(next->Animation);
  NextShip->SetAlpha(palest + (clearest - palest) * done / std::max(needed, 1.f));
  NextLevel->SetText(engine::ToText(next->Id));
  Bunker->SetText(engine::Format("{0} > {1}", now.ShipDonateNum, next->ShipDonateNum));
  // TradeDiscount is in thousandths, so 125 shows as 12.5%. Being a double, the divisor also
  // prevents integer division, which would give 0.
  constexpr double whole = 1000;
  Discount->SetText(
      engine::Format("{0:0.#%} > {1:0.#%}", now.TradeDiscount / whole, next->TradeDiscount / whole));
  ShowRewards();
}

void GuildAirShipUpgradeDialog::ShowRewards() {
  const GuildAirship& ship = GuildAirship::Get();
  const std::vector<RewardData> known = RewardsOf(ship.Row());
  // Matches type and id but not the count, so a reward whose amount has changed is still found.
  auto findKnown = [&known](const RewardData& reward) {
    return std::ranges::find_if(known, [&reward](const RewardData& other) {
      return other.RewardType == reward.RewardType && other.RewardId == reward.RewardId;
    });
  };
  std::vector<RewardData> better;
  for (const RewardData& reward : RewardsOf(*ship.NextRow())) {
    const auto before = findKnown(reward);
    // Drops what stays the same: if both levels give 10 of an item it is left out, but with 10 now
    // and 20 next it is kept.
    if (before == known.end() || before->Count != reward.Count) better.push_back(reward);
  }
  BaseItemCell::ShowAll(*Rewards, better, "UI/SmallItemCell");
  const auto cells = Rewards->Host()->GetAllInTree<BaseItemCell>();
  for (size_t i = 0; i < cells.size(); ++i) {
    // Cell i is taken to show better[i]. A reward the present level lacks gets the new mark, any
    // other the up mark, and never both.
    const bool isNew = findKnown(better[i]) == known.end();
    cells[i]->Count->SetText("");
    cells[i]->NewTip->SetActive(isNew);
    cells[i]->UpTip->SetActive(!isNew);
  }
}

REGISTER(GuildAirShipUpgradeDialog)

}  // namespace game
