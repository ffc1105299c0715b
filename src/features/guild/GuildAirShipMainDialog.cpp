/*
 * Shows the guild's airship with its fuel, trade terms and rewards, and lets a member add fuel for
 * peat or diamonds. The door fetches the airship's info first and opens the dialog from the reply.
 * ShowGuild() then draws from the shared GuildAirship state and leaves the trade part to
 * ShowTrade(). Both add buttons end in AddFuel(), which applies the same WhyNoMoreFuel() check
 * that styles them.
 */
#include "features/guild/GuildAirShipMainDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildAirShipTradeRecordDialog.h"
#include "features/guild/GuildAirShipUpgradeDialog.h"
#include "features/guild/GuildAirship.h"
#include "features/guild/GuildAirshipPrototype.h"
#include "features/guild/GuildTechs.h"
#include "guildAirship.pb.h"
#include "model/Price.h"
#include "model/RewardData.h"
#include "model/RewardManager.h"
#include "ui/BaseItemCell.h"
#include "ui/CostCell.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"

namespace game {

// The dialog is opened in the callback because it draws from GuildAirship, which should have the
// server's answer by then.
static const FeatureDoor door("GuildAirship", [] {
  GuildAirshipInfoRequest request;
  request.set_isreward(true);
  GetGuildAirShipInfoCommand.Send(
      request, {engine::Nobody, [](const auto&) { DialogManager::ForceDialog<GuildAirShipMainDialog>(); }});
});

// Turns the cell's count label into a caption: widened to 280, and moved to x = 140, y = -112. The
// label can't show an amount at the same time.
static void WriteBelow(BaseItemCell& cell, const std::string& text) {
  constexpr float width = 280, below = -112;
  cell.Count->SetWidth(width);
  cell.Count->Host()->SetLocalPosition({width / 2, below, 0});
  cell.Count->SetText(text);
}

void GuildAirShipMainDialog::ShowGuild(const ::GuildHallInfo&) {
  const GuildAirship& ship = GuildAirship::Get();
  Ship->SetSpriteName(ship.Row().Animation);
  Level->SetText(engine::ToText(ship.Level));
  // NextRow() is null at the highest level, which hides the upgrade button.
  Upgrade->SetActive(ship.NextRow());
  Bunker->SetText(engine::Format("{0:n0} / {1:n0}", ship.TotalFuel, ship.Row().ShipDonateNum));
  // The load is capped for the bar alone. At 1.2 the bar is just full, while ShowTrade() goes on
  // reckoning with 1.2.
  Bar->SetValue(std::min(ship.Load(), 1.f));
  ShowTrade();

  auto show = [&ship](FuelPaidWith what, engine::ui::Button& add, const char* style, CostCell& price,
                      engine::Localizer& today) {
    // A refusal merely changes the look here; the reason is told by AddFuel() on a click.
    ApplyStyle(add, ship.WhyNoMoreFuel(what).ButtonStyle(style));
    price.SetData(ship.PriceOfFuel(what));
    today.SetParameter("Value", engine::Format("{0}/{1}", ship.FuelsToday(what), ship.FuelsADay(what)));
  };
  show(FuelPaidWith::Peat, *AddPeat, "button-main", *PeatPrice, *PeatToday);
  show(FuelPaidWith::Diamonds, *AddDiamonds, "button-normal", *DiamondPrice, *DiamondsToday);
}

void GuildAirShipMainDialog::ShowTrade() {
  const GuildAirship& ship = GuildAirship::Get();
  const GuildAirshipPrototype& row = ship.Row();
  const float load = ship.Load();
  const auto cost = static_cast<float>(row.CostGuildgold);
  // TradeDiscount counts tenths of a percent: 125 becomes 12.5 here, then 0.125 below, which the
  // format prints as 12.5%. The tech's parameter is already in percent, so it is divided by 100
  // only.
  const float discount = static_cast<float>(row.TradeDiscount) / 10;
  const float more = GuildTechs::Get().GetTechDesParam(GuildAirship::CaptainsLunch);
  // Distance and goods grow in proportion to the load: at 0.5, a distance of 3000 reads 1,500 /
  // 3,000.
  Distance->SetText(engine::Format("{0:n0} / {1:n0}", load * static_cast<float>(row.Distance), row.Distance));
  Discount->SetText(engine::Format("{0:0.##%} + {1:0.##%}", discount / 100, more / 100));
  Goods->SetText(engine::Format("{0:n0} / {1:n0}", load * cost, row.CostGuildgold));
  Costs->SetText(engine::ToText(ship.PriceOfTrade(GuildTechs::Get()), "n0"));
  // Uses the third entry of MinDonateNum, and shows 0 when there are fewer than three. With
  // MaxDonateNum 5 and a third entry of 10, the result is 5 * 10 * 2 = 100.
  const int most = row.MinDonateNum.size() > 2 ? row.MaxDonateNum * row.MinDonateNum[2] * 2 : 0;
  Yours->SetText(engine::Format("{0:n0} / {1:n0}", ship.MyFuel, most));

  TradeTip->SetParameter("Value", engine::ToText(GuildAirship::HoursOfVoyage()));
  const auto rewards = RewardManager::GetRewardDatas(row.Reward);
  // The row's own rewards must come first, since the loop below tells the shop's from them by
  // position alone. With two rewards and one from the shop, index 2 gets the caption.
  auto all = rewards;
  for (const RewardData& inShop : RewardManager::GetRewardDatas(row.Reward1)) all.push_back(inShop);
  BaseItemCell::ShowAll(*Rewards, all);
  // Relies on the cells coming back in the same order as the list just shown.
  const auto cells = Rewards->Host()->GetAllInTree<BaseItemCell>();
  for (size_t i = 0; i < cells.size(); ++i) {
    cells[i]->Count->SetText("");
    if (i >= rewards.size()) WriteBelow(*cells[i], engine::Language::Text("Guild/Airship/RewardShopTip"));
  }
}

void GuildAirShipMainDialog::OnUpgrade() {
  DialogManager::ForceDialog<GuildAirShipUpgradeDialog>();
}

void GuildAirShipMainDialog::OnRecords() {
  // The window opens only once the records are there, as OnInit() needs them.
  GuildAirshipRecordListCommand.Send({engine::Nobody, [](const ::GuildAirshipRecordListResponse& reply) {
                                        DialogManager::ForceDialog<GuildAirShipTradeRecordDialog>()->OnInit(
                                            reply);
                                      }});
}

void GuildAirShipMainDialog::OnAddPeat() {
  AddFuel(FuelPaidWith::Peat);
}

void GuildAirShipMainDialog::OnAddDiamonds() {
  AddFuel(FuelPaidWith::Diamonds);
}

// Adds one portion per click. If there is a reason against it, the player is told and nothing is
// sent.
void GuildAirShipMainDialog::AddFuel(FuelPaidWith what) {
  if (GuildAirship::Get().WhyNoMoreFuel(what).Tell()) return;
  GuildAirshipAddFuelRequest request;
  request.set_count(1);
  request.set_isdiamond(what == FuelPaidWith::Diamonds);
  GuildAirshipAddFuelCommand.Send(request);
}

REGISTER(GuildAirShipMainDialog)

}  // namespace game
