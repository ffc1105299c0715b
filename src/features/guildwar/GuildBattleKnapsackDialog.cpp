/*
 * Lists the guild's war items, which are bought during the preparation stage and used after it.
 * Each cell takes the stage and the stock from GuildPvPManager when it is filled, and shows either
 * the buy or the use button. A click asks for a reason to refuse once more, as things may have
 * changed since then. Buying goes on in a dialog of its own, while using sends a request at once
 * or hands the item to the map.
 */
#include "features/guildwar/GuildBattleKnapsackDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Button.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Sprite.h"
#include "features/guild/GuildAirship.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guild/GuildManager.h"
#include "features/guild/GuildTechs.h"
#include "features/guildwar/GuildBattleBuyItemDialog.h"
#include "features/guildwar/GuildBattlePvPItemPrototype.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GuildWarCommands.h"
#include "features/guildwar/GvGMainDialog.h"
#include "guild_pvp.pb.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

class GuildBattleKnapsackDialogItemCell final : public engine::Component {
 public:
  engine::Ref<engine::ui::Sprite> Icon;
  engine::Ref<engine::Localizer> ItemName, Description, Count, Needs;
  engine::Ref<engine::ui::Button> Buy, Use;
  FIELDS(Component, Icon, ItemName, Description, Count, Needs, Buy, Use)

  void SetData(const GuildBattlePvPItemPrototype& item) {
    // Stored first, because the helpers that are called further down read it.
    m_Item = &item;
    const bool isPreparing = GuildPvPManager::Get().IsPrepareStage();
    Icon->SetSpriteName(item.Icon);
    ItemName->SetTerm(item.Name);
    Description->SetTerm(item.Desc);
    Count->SetParameter("Value", engine::ToText(GuildPvPManager::Get().ItemCount(item.Id)));
    Needs->SetParameter("Value", NeededLevel());
    Needs->SetTerm(item.BuyRequireDesc);
    // The requirement is shown only while buying is possible at all and the guild does not meet it
    // yet.
    Needs->Host()->SetActive(isPreparing && !IsCanBuy());
    Buy->Host()->SetActive(isPreparing);
    ApplyStyle(*Buy, WhyNotBuy().ButtonStyle("button-normal"));
    Use->Host()->SetActive(!isPreparing);
    ApplyStyle(*Use, WhyNotUse().ButtonStyle("button-normal"));
  }

  void OnBuy() {
    if (!WhyNotBuy().Tell()) DialogManager::PopDialog<GuildBattleBuyItemDialog>()->OnInit(*m_Item);
  }

  // Here and now, or in a city that the player chooses on the map.
  void OnUse() {
    constexpr int withoutCity = 1;
    if (WhyNotUse().Tell()) return;
    // An item with a UseParam of 1 is used on the spot by the request below. With any other value
    // the map takes over the choice of the city, and this dialog closes.
    if (m_Item->UseParam != withoutCity) {
      if (auto* map = DialogManager::FindDialog<GvGMainDialog>()) map->ChooseCityFor(*m_Item);
      return Host()->FindInParents<GuildBattleKnapsackDialog>()->CloseDialog();
    }
    ::GuildPvpUseItemRequest request;
    request.set_useid(m_Item->Id);
    GuildPvpUseItemCommand.Send(
        request, {engine::Nobody, [](const auto&) { TipDialog::Show("GVG/Item/UseItemTip1"); }});
  }
  METHODS(Component, OnBuy, OnUse)

 private:
  bool IsCanBuy() const {
    return m_Item->IsOnSale(GuildAirship::Get().Level, GuildTechs::Get().GetTechTotalLevel());
  }
  std::string NeededLevel() const {
    // Only the first parameter is shown. The test for an empty list keeps the index from reading
    // past its end.
    return m_Item->BuyRequirePara.empty() ? "" : engine::ToText(m_Item->BuyRequirePara[0]);
  }
  Refusal WhyNotBuy() const {
    // The item's requirement comes before the member's rank, so someone who fails both is told of
    // the requirement.
    if (!IsCanBuy()) return {m_Item->BuyRequireDesc, {{"Value", NeededLevel()}}};
    const ::GuildMemberInfo* me = GuildManager::Get().MyMemberInfo();
    // A higher number means fewer rights: whoever stands above Deputy's number is refused, and so
    // is a player whose member info is not found.
    return !me || me->permissions() > GuildJob::Deputy ? "GVGItem/BuyOrUse/desc" : "";
  }
  Refusal WhyNotUse() const { return GuildPvPManager::Get().ItemCount(m_Item->Id) < 1 ? "Error/188" : ""; }

  const GuildBattlePvPItemPrototype* m_Item = nullptr;
};

}  // namespace

void GuildBattleKnapsackDialog::ShowGuild(const ::GuildHallInfo&) {
  // Each row of the item table gets a cell, even when the guild has none of that item in stock.
  Items->Show(GuildBattlePvPItemPrototypeDatas, ItemTemplate,
              [](GuildBattleKnapsackDialogItemCell& cell, const auto& item) { cell.SetData(item); });
}

REGISTER(GuildBattleKnapsackDialogItemCell)
REGISTER(GuildBattleKnapsackDialog)

}  // namespace game
