#include "features/bag/BuyKnapsackCountDialog.h"

#include "buy.pb.h"
#include "data/CostPrototype.h"
#include "data/SystemPrototype.h"
#include "engine/core/Class.h"
#include "engine/text/Localizer.h"
#include "features/heroes/HeroCommands.h"
#include "model/PlayerData.h"
#include "ui/CountPicker.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

void BuyKnapsackCountDialog::Open() {
  int left = static_cast<int>(CostDatas["BagSpace"].cost.size()) - PlayerData::Get().BuyCount();
  if (left <= 0) return TipDialog::Show("Error/12");
  DialogManager::PopDialog<BuyKnapsackCountDialog>()->Picker->SetRange(left);
}

std::vector<int> BuyKnapsackCountDialog::PriceOf(int alreadyBought, int count) {
  const CostPrototype& row = CostDatas["BagSpace"];
  int price = 0;
  for (int i = alreadyBought; i < alreadyBought + count; ++i) price += row.cost.at(i);
  return {row.Currency.at(0), row.Currency.at(1), price};
}

void BuyKnapsackCountDialog::OnCount(int count) {
  constexpr int places = 12;  // of an extension: a row of the system table
  Question->SetParameter("Value1", std::to_string(count * SystemPara(places)));
  Question->SetParameter("Value", std::to_string(PriceOf(PlayerData::Get().BuyCount(), count)[2]));
}

void BuyKnapsackCountDialog::OnSure() {
  PlayerData& player = PlayerData::Get();
  if (!player.CanConsumeResource(PriceOf(player.BuyCount(), Picker->Count()), PlayerData::Alert::Tip)) return;
  BuyHeroBagRequest request;
  request.set_buycount(Picker->Count());
  HeroBuyBagCommand.Send(request, {this, [this](const auto&) { CloseDialog(); }});
}

REGISTER(BuyKnapsackCountDialog)

}  // namespace game
