/*
 * Shows the player's ship beside the next one with the price of the step, and sends the upgrade.
 * Refresh fills two ShipSheets with the same pair of ships in opposite order, so each marks the
 * values in which its own ship is ahead. The price comes from the row of the current ship, both
 * for the list and for the check in OnUpgrade. The reply to the command closes the dialog.
 */
#include "features/toll/OnHookRewardUpgradeAirshipDialog.h"

#include "auto.pb.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/io/Resources.h"
#include "engine/scene/Style.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "features/toll/OfflineCommands.h"
#include "features/toll/OfflineShipPrototype.h"
#include "features/toll/PlayerOfflineReward.h"
#include "features/toll/TollShip.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "ui/CostCell.h"

namespace game {

class ShipSheet final : public engine::Component {
 public:
  engine::Ref<TollShip> Ship;
  engine::Ref<engine::ui::Label> Level, Hours, LongestRound, Benches;
  engine::Ref<engine::Localizer> ShipName;
  engine::Ref<engine::SceneObject> BenchLine;
  FIELDS(Component, Ship, Level, Hours, LongestRound, Benches, ShipName, BenchLine)

  // What is better than on the other ship is green.
  void SetData(const OfflineShipPrototype& ship, const OfflineShipPrototype& other) {
    Ship->SetData(ship.Id);
    Level->SetText(engine::ToText(ship.Id));
    ShipName->SetTerm(ship.ShipName);
    Show(*Hours, ship.TimeLimit, other.TimeLimit);
    Show(*LongestRound, ship.ExploreMapLimit, other.ExploreMapLimit);
    Show(*Benches, ship.HeroNum, other.HeroNum);
    // Both sheets compare the same two ships, so the line appears on both or on neither.
    BenchLine->SetActive(ship.HeroNum != other.HeroNum);
  }

 private:
  static void Show(engine::ui::Label& label, int value, int other) {
    label.SetText(engine::ToText(value));
    // Only a greater value is marked: 12 hours against 10 are a gain on one sheet, while the other
    // compares 10 with 12 and keeps the plain colour. Equal values stay plain on both.
    label.SetColor(*engine::Style::FindColor(value > other ? "Gain" : "OnPaper"));
  }
};

REGISTER(ShipSheet)

static const PlayerOfflineReward& Toll() {
  return PlayerData::Get().Record<PlayerOfflineReward>();
}

void OnHookRewardUpgradeAirshipDialog::Refresh() {
  // The last ship has nothing to become, and both sheets need two rows to compare. What they
  // showed before is left as it is.
  if (!Toll().NextShip) return;
  Now->SetData(*Toll().Ship, *Toll().NextShip);
  Next->SetData(*Toll().NextShip, *Toll().Ship);
  std::vector<Price> prices;
  // Costs of another type than a resource are left out of the list.
  for (const OfflineShipUpgradeCostParam& cost : Toll().Ship->UpgradeCost)
    if (cost.CostType == static_cast<int>(ERewardType::ResourceType))
      prices.emplace_back(ERewardType::ResourceType, cost.CostId, cost.CostNum);
  Prices->Show(prices, engine::Resources::Find<engine::SceneObject>("UI/CostCell"),
               [](CostCell& cell, const Price& price) { cell.SetData(price); });
}

void OnHookRewardUpgradeAirshipDialog::OnUpgrade() {
  // Only these currencies are checked here; the server refuses when anything else is missing.
  constexpr int lastCurrency = 3;
  for (const OfflineShipUpgradeCostParam& cost : Toll().Ship->UpgradeCost)
    if (cost.CostId <= lastCurrency &&
        !Price(ERewardType::ResourceType, cost.CostId, cost.CostNum).CanPay(WhenShort::Tell))
      return;
  // Closing waits for the reply, so the dialog stays up while the request is under way.
  UpgradeShipLevelCommand.Send({this, [this](const ::UpgradeShipLevelResponse&) { CloseDialog(); }});
}

REGISTER(OnHookRewardUpgradeAirshipDialog)

}  // namespace game
