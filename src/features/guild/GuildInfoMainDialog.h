#pragma once

#include <memory>

#include "engine/text/Localizer.h"
#include "engine/ui/Widgets.h"
#include "features/guild/GuildWindow.h"

class GuildBasisInfo;

namespace game {

class GuildFlagItem;
class TabStrip;

// All about a guild. In his own the player sees a page for everything that his job allows.
class GuildInfoMainDialog final : public GuildWindow {
 public:
  void ShowOwn();
  void ShowOther(const ::GuildBasisInfo& guild);

  engine::Ref<engine::ui::Label> GuildName, Level, Speech, Declaration, Experience;
  engine::Ref<engine::Localizer> Members, Language, Number;
  engine::Ref<engine::ui::ProgressBar> Bar;
  engine::Ref<GuildFlagItem> Badge;
  engine::Ref<TabStrip> Tabs;
  engine::Ref<engine::SceneObject> Pages;  // by the numbers of the tabs
  FIELDS(GuildWindow, GuildName, Level, Speech, Declaration, Experience, Members, Language, Number, Bar,
         Badge, Tabs, Pages)

  void OnTab(int page);
  METHODS(GuildWindow, OnTab)

  std::string HudTemplateName() const override { return "GuildCommonDialogTopHud"; }
  void Refresh() override;

 private:
  template <class Guild>
  void ShowGuild(const Guild& guild, int members);
  void ShowTabs();

  std::shared_ptr<const ::GuildBasisInfo> m_Other;  // none for the player's own
};

}  // namespace game
