/*
 * Buys a chosen number of one war item for guild coins. OnInit stores the item that the price
 * text, the check and the request read, so it must run before the others.
 */
#include "features/guildwar/GuildBattleBuyItemDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/Sprite.h"
#include "features/guildwar/GuildBattlePvPItemPrototype.h"
#include "features/guildwar/GuildWarCommands.h"
#include "guild_pvp.pb.h"
#include "model/PlayerData.h"
#include "ui/CountPicker.h"
#include "ui/TipDialog.h"

namespace game {

void GuildBattleBuyItemDialog::OnInit(const GuildBattlePvPItemPrototype& item) {
  // Stored before the range is set, because OnCount reads it.
  m_Item = &item;
  Icon->SetSpriteName(item.Icon);
  Count->SetRange(MaxCount);
}

void GuildBattleBuyItemDialog::OnCount(int count) {
  Price->SetText(engine::Format("{0:n0}", count * m_Item->Cost));
}

void GuildBattleBuyItemDialog::OnSure() {
  // A total equal to the balance passes: five items at 20 can be bought with exactly 100 coins.
  if (PlayerData::Get().GetAmount(PlayerDataKey::GuildCoin) < Count->Count() * m_Item->Cost)
    return TipDialog::Show("GVG/Formation/BuyGuildItem");
  ::GuildPvpBuyItemRequest request;
  request.set_useid(m_Item->Id);
  request.set_buycount(Count->Count());
  GuildPvpBuyItemCommand.Send(request, {this, [this](const auto&) { CloseDialog(); }});
}

REGISTER(GuildBattleBuyItemDialog)

}  // namespace game
