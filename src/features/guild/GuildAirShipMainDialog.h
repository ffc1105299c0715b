/*
 * Declares the airship window: its widgets, the handlers listed in METHODS, and the ShowGuild()
 * override that draws it.
 */
#pragma once

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

namespace game {

class CostCell;
// Declared without a type, a scoped enum has int beneath it, so the full definition can't choose
// another one.
enum class FuelPaidWith;

// The guild's airship. All members put peat into it, and it trades for them.
class GuildAirShipMainDialog final : public GuildWindow {
 public:
  engine::Ref<engine::ui::Sprite> Ship;
  engine::Ref<engine::ui::Label> Level, Bunker, Distance, Discount, Goods, Costs, Yours;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<engine::Localizer> TradeTip;
  engine::Ref<engine::ui::Grid> Rewards;
  engine::Ref<engine::SceneObject> Upgrade;  // while there is a better one
  engine::Ref<engine::ui::Button> AddPeat, AddDiamonds;
  engine::Ref<CostCell> PeatPrice, DiamondPrice;
  // Each takes a pair as its Value, portions used today against those allowed, such as 2/5.
  engine::Ref<engine::Localizer> PeatToday, DiamondsToday;
  FIELDS(GuildWindow, Ship, Level, Bunker, Distance, Discount, Goods, Costs, Yours, Bar, TradeTip, Rewards,
         Upgrade, AddPeat, AddDiamonds, PeatPrice, DiamondPrice, PeatToday, DiamondsToday)

  void OnUpgrade();
  void OnRecords();
  void OnAddPeat();
  void OnAddDiamonds();
  METHODS(GuildWindow, OnUpgrade, OnRecords, OnAddPeat, OnAddDiamonds)

  void ShowGuild(const ::GuildHallInfo& guild) override;

 private:
  void ShowTrade();
  // The shared end of OnAddPeat() and OnAddDiamonds(), which differ only in the payment they pass.
  void AddFuel(FuelPaidWith what);
};

}  // namespace game
