/*
 * Sells action points to a war team in packs, at a price that rises with the packs already bought.
 * The picker counts points, but prices and the request count packs, so Packs converts between
 * them. OnInit must come first, since it stores the team and the packs bought.
 */
#include "features/guildwar/GuildBattleBuyFormationPointDialog.h"

#include "data/CostPrototype.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "features/guildwar/GuildWarCommands.h"
#include "guild_pvp.pb.h"
#include "model/Price.h"
#include "ui/CountPicker.h"
#include "ui/TipDialog.h"

namespace game {

constexpr int PointsInAPack = 10;
constexpr const char* PricesOfPoints = "GVGActionPoint";

void GuildBattleBuyFormationPointDialog::OnInit(int teamId, int packsBought, int mostPacks) {
  m_Team = teamId;
  m_PacksBought = packsBought;
  // Both arguments are in points: three packs give 30 and 10.
  Count->SetRange(mostPacks * PointsInAPack, PointsInAPack);
}

int GuildBattleBuyFormationPointDialog::Packs() const {
  return Count->Count() / PointsInAPack;
}

void GuildBattleBuyFormationPointDialog::OnCount(int points) {
  Question->SetParameter("Value1", engine::ToText(points));
  Question->SetParameter("Value",
                         engine::ToText(Price::Rising(PricesOfPoints, m_PacksBought, Packs()).Amount, "n0"));
}

void GuildBattleBuyFormationPointDialog::OnSure() {
  const int last = static_cast<int>(CostDatas[PricesOfPoints].cost.size()) - 1;
  const int packs = Packs();
  // With five prices last is 4, so after three packs one more passes and two more are refused.
  if (m_PacksBought + packs > last) {
    CloseDialog();
    return TipDialog::Refuse("Error/12");
  }
  // When a reason not to pay was told, the dialog closes and no request is sent.
  if (Price::Rising(PricesOfPoints, m_PacksBought, packs).WhyNotPay(WhenShort::OfferShop).Tell())
    return CloseDialog();
  ::GuildPvpBuyTeamPointRequest request;
  request.set_teamid(m_Team);
  request.set_buycount(packs);
  GuildPvpBuyTeamPointCommand.Send(request, {this, [this](const auto&) {
                                               CloseDialog();
                                               TipDialog::Show("Shop/BattlePrivilege/Buy");
                                             }});
}

REGISTER(GuildBattleBuyFormationPointDialog)

}  // namespace game
