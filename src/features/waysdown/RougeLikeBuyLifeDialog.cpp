/*
 * Sells the player one more life on a map, for a spare candle or for diamonds. Refresh shows the
 * prices and styles the buttons by what is possible, while the two press handlers test again and
 * tell the reason for a refusal. Buy sends the purchase; the new count of lives reaches the map's
 * manager through RougeBuyHpCommand's own handler.
 */
#include "features/waysdown/RougeLikeBuyLifeDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "features/waysdown/RougeIndexPrototype.h"
#include "features/waysdown/RougeLikeCommands.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeLifeBar.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "rouge.pb.h"
#include "ui/CostCell.h"
#include "ui/TipDialog.h"

namespace game {

static const Price SpareCandle(ERewardType::ItemType, 2003, 1);

void RougeLikeBuyLifeDialog::OnInit(int id) {
  m_Id = id;
  Lives->OnInitLifeBar(id);
  RefreshSoon();
}

// The price rises with the purchases already made on this map, and is that of the first while the
// info isn't there.
static Price DiamondPrice(int id) {
  const ::RougeInfoResponse* ways = RougeLikeDataManager::Of(id).Info();
  return Price::Rising("RougeLikeLifeDiamond", ways ? ways->hpbuycount() : 0);
}

// A guild's map closes in the night after its weekend.
static bool IsLastDay(int id) {
  const ::RougeInfoResponse* ways = RougeLikeDataManager::Of(id).Info();
  // The main map doesn't count as closing, nor does a map whose info hasn't come.
  return id != RougeLikeDataManager::WaysDown && ways &&
         ways->nextresettime() <= TimeUtils::GetServerTimeStamp(1, false);
}

void RougeLikeBuyLifeDialog::Refresh() {
  // No map is set before OnInit, so an earlier refresh does nothing.
  if (m_Id == 0) return;
  ItemCount->SetParameter("Value", engine::ToText(SpareCandle.Owned()));
  ApplyStyle(*UseItem, WhyNoRoom() || !SpareCandle.CanPay() ? "button-not-yet" : "button-main");
  ApplyStyle(*UseDiamonds, WhyNoRoom().ButtonStyle("button-normal"));
  Cost->SetData(DiamondPrice(m_Id));
  BackTomorrow->SetActive(!IsLastDay(m_Id));
}

Refusal RougeLikeBuyLifeDialog::WhyNoRoom() const {
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(m_Id);
  // With a Life of 5, 4 lives leave room and 5 don't. Without info there is no room either.
  const bool hasRoom = ways.Info() && ways.Info()->hp() < ways.Row().Life;
  return hasRoom ? "" : "RougeLike/UI/BuyLifeMax";
}

void RougeLikeBuyLifeDialog::OnUseItem() {
  // A refusal that has been told stops the chain, so full lives come before a missing candle and
  // he hears one reason at a time.
  if (!WhyNoRoom().Tell() && !SpareCandle.WhyNotPay().Tell()) Buy(Item);
}

void RougeLikeBuyLifeDialog::OnUseDiamonds() {
  if (WhyNoRoom().Tell()) return;
  // Here the dialog closes just when diamonds are short, after the shop has been offered.
  if (!DiamondPrice(m_Id).WhyNotPay(WhenShort::OfferShop).Tell()) return Buy(Diamonds);
  CloseDialog();
}

void RougeLikeBuyLifeDialog::Buy(BuyType type) {
  RougeBuyHpRequest request;
  request.set_id(m_Id);
  // The number itself goes to the server, so the values of BuyType can't be changed on this side
  // alone.
  request.set_buytype(type);
  RougeBuyHpCommand.Send(request,
                         [](const ::RougeBuyHpResponse&) { TipDialog::Show("RougeLike/UI/BuyLife"); });
}

REGISTER(RougeLikeBuyLifeDialog)

}  // namespace game
