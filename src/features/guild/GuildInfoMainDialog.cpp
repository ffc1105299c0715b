/*
 * Shows either the player's own guild, read afresh from GuildManager at each refresh, or a copy of
 * another one handed to ShowOther. ShowOwn and ShowOther set m_Other, which tells the two cases
 * apart, then the tabs and the first page. OnTab switches the pages, and Refresh fills what
 * surrounds them and adapts the tabs to the player's permissions.
 */
#include "features/guild/GuildInfoMainDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/scene/Template.h"
#include "engine/ui/Label.h"
#include "engine/ui/ProgressBar.h"
#include "features/guild/GuildFlagItem.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guild/GuildLevelPrototype.h"
#include "features/guild/GuildManager.h"
#include "guildModel.pb.h"
#include "settings/LanguageManager.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

// A value is both the id of a tab and the index of a child of Pages, so a new page needs the same
// place in both. AboutPage has no tab and serves for other guilds.
enum Page {
  AboutPage,
  MembersPage,
  RequestsPage,
  BadgePage,
  NoticePage,
  SettingsPage
};  // as they hang below Pages

// What the player may not do has no tab.
std::vector<Tab> AllowedTabs() {
  using Needed = GUILD_PERMISSION_TYPE;
  std::vector<Tab> tabs{{MembersPage, "Guild/Info/Members"}};
  auto add = [&](Needed permission, Page page, const char* name) {
    if (GuildManager::Get().IsHasPermission(permission)) tabs.push_back({page, name});
  };
  add(Needed::Join, RequestsPage, "Guild/Info/Requests");
  add(Needed::ChangeFlag, BadgePage, "Guild/Info/Badge");
  add(Needed::ChangeNotice, NoticePage, "Guild/Info/Notice");
  add(Needed::ChangeFlag, SettingsPage, "Guild/Info/Settings");
  return tabs;
}

}  // namespace

void GuildInfoMainDialog::ShowOwn() {
  m_Other = nullptr;
  Tabs->Show(AllowedTabs(), MembersPage);
  OnTab(MembersPage);
}

void GuildInfoMainDialog::ShowOther(const ::GuildBasisInfo& guild) {
  // A copy, so the window does not depend on how long the caller's message lives.
  m_Other = std::make_shared<const ::GuildBasisInfo>(guild);
  Tabs->Show({}, AboutPage);
  OnTab(AboutPage);
}

void GuildInfoMainDialog::OnTab(int page) {
  for (int i = 0; i < Pages->ChildCount(); ++i) Pages->Child(i)->SetActive(i == page);
  // Makes the edit pages start again from the guild's values.
  engine::SendMessage(Pages->Child(page), "OnTurnedTo");
  // Opening the requests counts as having seen them, which puts out the red point.
  if (page == RequestsPage) GuildManager::Get().OnApplicationsSeen();
  RefreshSoon();
}

void GuildInfoMainDialog::Refresh() {
  const ::GuildHallInfo* own = GuildManager::Get().GuildHalInfo();
  const bool isOwn = !m_Other;
  if (isOwn && !own) return;
  Bar->Host()->SetActive(isOwn);
  // The order of the test matters: for another guild own may be null, as the player need not be in
  // one.
  Speech->Host()->Parent()->SetActive(isOwn && !own->announcement().empty());
  if (!isOwn) {
    Declaration->SetText(m_Other->declaration());
    return ShowGuild(*m_Other, m_Other->count());
  }
  ShowProgress(own->exp(), GuildLevelPrototypeDatas[own->level()].LevelNeedExp, *Bar, *Experience);
  Speech->SetText(own->announcement());
  ShowGuild(*own, own->members_size());
  ShowTabs();
}

// His job may have changed.
void GuildInfoMainDialog::ShowTabs() {
  const std::vector<Tab> tabs = AllowedTabs();
  if (tabs.size() == Tabs->Tabs.size()) return;
  // Whoever may still see his page stays on it; otherwise he lands on the members, a tab that
  // needs no permission.
  const bool isStillThere = std::ranges::count(tabs, Tabs->Chosen(), &Tab::Id) > 0;
  Tabs->Show(tabs, isStillThere ? Tabs->Chosen() : MembersPage);
  OnTab(Tabs->Chosen());
}

// A template because GuildHallInfo and GuildBasisInfo are different messages with the same
// getters. The number of members is passed in, since one holds a list of them and the other just a
// count.
template <class Guild>
void GuildInfoMainDialog::ShowGuild(const Guild& guild, int members) {
  GuildName->SetText(guild.name());
  Level->SetText(engine::ToText(guild.level()));
  Badge->SetData(guild.icon(), guild.iconbg());
  Members->SetParameter(
      "Value", engine::Format("{0}/{1}", members, GuildManager::GetGuildMaxMemberCount(guild.level())));
  Language->SetParameter("Value", LanguageManager::GetLanguageName(guild.languageid()));
  Number->SetParameter("Value", engine::Format(": {0}", guild.uuid()));
}

REGISTER(GuildInfoMainDialog)

}  // namespace game
