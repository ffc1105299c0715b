#include "features/waysdown/RougeLikeBuyLifeDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "features/waysdown/RougeIndexPrototype.h"
#include "features/waysdown/RougeLikeCommands.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeLifeBar.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "rouge.pb.h"
#include "ui/CostCell.h"
#include "ui/TipDialog.h"

namespace game {

static constexpr int SpareCandle = 2003;

void RougeLikeBuyLifeDialog::OnInit(int id) {
  m_Id = id;
  Lives->OnInitLifeBar(id);
  RefreshSoon();
}

static Price DiamondPrice(int id) {
  const ::RougeInfoResponse* ways = RougeLikeDataManager::Of(id).Info();
  return Price::Rising("RougeLikeLifeDiamond", ways ? ways->hpbuycount() : 0);
}

void RougeLikeBuyLifeDialog::Refresh() {
  if (m_Id == 0) return;
  const int64_t candles = PlayerData::Get().GetItemCount(SpareCandle);
  ItemCount->SetParameter("Value", engine::ToText(candles));
  UseItem->SetEnabled(candles > 0);
  Cost->SetData(DiamondPrice(m_Id));
}

bool RougeLikeBuyLifeDialog::HasRoom() const {
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(m_Id);
  const bool hasRoom = ways.Info() && ways.Info()->hp() < ways.Row().Life;
  if (!hasRoom) TipDialog::Refuse("RougeLike/UI/BuyLifeMax");
  return hasRoom;
}

void RougeLikeBuyLifeDialog::OnUseItem() {
  if (HasRoom() && PlayerData::Get().GetItemCount(SpareCandle) > 0) Buy(Item);
}

void RougeLikeBuyLifeDialog::OnUseDiamonds() {
  if (!HasRoom()) return;
  if (DiamondPrice(m_Id).CanPay(WhenShort::OfferShop)) return Buy(Diamonds);
  CloseDialog();
}

void RougeLikeBuyLifeDialog::Buy(BuyType type) {
  RougeBuyHpRequest request;
  request.set_id(m_Id);
  request.set_buytype(type);
  RougeBuyHpCommand.Send(request,
                         [](const ::RougeBuyHpResponse&) { TipDialog::Show("RougeLike/UI/BuyLife"); });
}

REGISTER(RougeLikeBuyLifeDialog)

}  // namespace game
