/*
 * Collects name, badge, flag and language for a new guild and sends them off, if the player owns
 * the item that founding takes. OnInit sets the starting values and must run before the dialog is
 * used. The badge chooser and the input widgets keep their own values until OnCreateBtnClick reads
 * them; only the flag is held here, because it is picked in another dialog.
 */
#include "features/guild/GuildCreateMainDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/ui/Label.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "features/guild/GuildBadgeChoice.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildDialog.h"
#include "features/guild/GuildFlagPrototype.h"
#include "features/guild/GuildSeleteBadgeAndFlagDialog.h"
#include "guild.pb.h"
#include "model/Price.h"
#include "settings/LanguageKeyPrototype.h"
#include "settings/LanguageManager.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"

namespace game {

void GuildCreateMainDialog::OnInit() {
  const LanguageManager& languages = *LanguageManager::Instance();
  GuildName->SetValue("");
  Badge->SetData(1, 1);
  m_Flag = 1;
  Languages->Items.clear();
  // The order must stay that of Languages(), since OnCreateBtnClick uses the chosen position as an
  // index into that list.
  for (const LanguageKeyPrototype* language : languages.Languages())
    Languages->Items.push_back(language->ShowText);
  Languages->SetValue(LanguageManager::GetLanguageName(languages.CurLanguageKeyID()));
  RefreshSoon();
}

void GuildCreateMainDialog::Refresh() {
  const Price item = PriceOfFounding();
  Flag->SetSpriteName(GuildFlagPrototypeDatas[m_Flag].Icon);
  CostIcon->SetSpriteName(item.Icon());
  // Owned before needed: "0/1" tells him that he still lacks the item.
  CostCount->SetText(engine::Format("{0}/{1}", item.Owned(), item.Amount));
}

void GuildCreateMainDialog::OnChangeFlagBtnClick() {
  DialogManager::ForceDialog<GuildSeleteBadgeAndFlagDialog>()->OnInit(GuildChangeBadgeType::Flag, m_Flag,
                                                                      {this, [this](int flag) {
                                                                         // The picture is not set here but by Refresh, which
                                                                         // reads m_Flag.
                                                                         m_Flag = flag;
                                                                         RefreshSoon();
                                                                       }});
}

void GuildCreateMainDialog::OnCreateBtnClick() {
  // Without the item nothing is sent, and he is offered the item instead. Buying it does not found
  // the guild: he has to press the button again, and his entries are still there.
  if (!PriceOfFounding().CanPay()) return BuyItem();
  GuildCreateRequest request;
  request.set_name(GuildName->Value());
  request.set_icon(Badge->Badge());
  request.set_iconbg(Badge->Ground());
  request.set_flag(m_Flag);
  // Turns the position in the popup back into the language's id, which is what the server gets.
  request.set_languageid(LanguageManager::Instance()->Languages().at(Languages->Chosen())->Id);
  CreateGuildCommand.Send(request, {engine::Nobody, [](const auto&) { GuildDialog::Enter(); }});
}

void GuildCreateMainDialog::BuyItem() {
  // The step is fixed at 0, so the first price of the list applies however often he buys.
  const Price price = Price::Rising("GuildCreateItem", 0);
  DialogManager::PopDialog<TipManagerDialog>()->Show(
      MessageBoxShowBtnType::TWO, "Guild/CreateItemNotEnough",
      {engine::Nobody,
       [price] {
         // The price is checked when he agrees, not when the question appears. Tell() reports
         // whether there was a refusal, and only without one does the purchase go out. The price
         // is captured by value, because BuyItem has long returned by then.
         if (!price.WhyNotPay(WhenShort::OfferShop).Tell()) BuyCreateGuildItemCommand.Send();
       }},
      nullptr, {{"A1", engine::ToText(price.Amount, "n0")}, {"A2", PriceOfFounding().Name()}});
}

REGISTER(GuildCreateMainDialog)

}  // namespace game
