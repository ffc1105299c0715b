/*
 * Lets a player without a guild search for guilds, filter them by language, apply to one or go on
 * to found his own. Suggesting and searching both end in OnFound, which asks for a redraw. Refresh
 * does not use the replies but takes its guilds from GuildManager's GuildBasisInfos and narrows a
 * copy of them for the rows. The chosen language lives twice: m_ShownLanguage filters the rows,
 * CurSelectLanID goes into requests and outlasts a search.
 */
#include "features/guild/GuildSearchDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/text/Language.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/PopupList.h"
#include "engine/ui/Sprite.h"
#include "engine/ui/TextInput.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildCreateMainDialog.h"
#include "features/guild/GuildDialog.h"
#include "features/guild/GuildFlagItem.h"
#include "features/guild/GuildFlagPrototype.h"
#include "features/guild/GuildInfoMainDialog.h"
#include "features/guild/GuildManager.h"
#include "guild.pb.h"
#include "model/PlayerData.h"
#include "model/Refusal.h"
#include "settings/LanguageKeyPrototype.h"
#include "settings/LanguageManager.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"
#include "ui/UILoopTitleGrid.h"

namespace game {

namespace {

// The sign of a guild.
class GuildInfoItem final : public LoopGridBaseItem<GuildManager::Guild> {
 public:
  engine::Ref<engine::ui::Label> GuildName, Language;
  engine::Ref<engine::Localizer> GuildLevel, RequireLevel, GuildMember;
  engine::Ref<GuildFlagItem> Badge;
  engine::Ref<engine::ui::Sprite> Flag;
  engine::Ref<engine::ui::Button> Join;
  engine::Ref<engine::SceneObject> Asked;
  FIELDS(Component, GuildName, Language, GuildLevel, RequireLevel, GuildMember, Badge, Flag, Join, Asked)

  void FillItem(const std::vector<GuildManager::Guild>& guilds, int index) override {
    // Kept for the buttons, whose clicks come after this call. It must be set before WhyNotJoin is
    // asked below, which reads it.
    m_Guild = guilds[index];
    const ::GuildBasisInfo& guild = *m_Guild;
    GuildName->SetText(guild.name());
    Badge->SetData(guild.icon(), guild.iconbg());
    Flag->SetSpriteName(GuildFlagPrototypeDatas[guild.flag()].Icon);
    Language->SetText(LanguageManager::GetLanguageName(guild.languageid()));
    GuildLevel->SetParameter("Value", engine::ToText(guild.level()));
    RequireLevel->SetParameter("A1", engine::ToText(guild.joinlevel()));
    GuildMember->SetParameter("A1", engine::ToText(guild.count()));
    GuildMember->SetParameter("A2", engine::ToText(GuildManager::GetGuildMaxMemberCount(guild.level())));
    const bool hasAsked = GuildManager::Get().IsPlayerHasApply(guild.uuid());
    // The button and the mark for a pending application exclude each other, so exactly one of them
    // is active.
    Join->Host()->SetActive(!hasAsked);
    ApplyStyle(*Join, WhyNotJoin().ButtonStyle("button-normal"));
    Asked->SetActive(hasAsked);
  }

  void OnDetailBtnClick() { DialogManager::ForceDialog<GuildInfoMainDialog>()->ShowOther(*m_Guild); }

  void OnJoinBtnClick() {
    // Asked again at the click, because the player's level or applications may have changed since
    // the row was filled.
    if (WhyNotJoin().Tell()) return;
    GuildApplyJoinRequest request;
    request.set_guilduuid(m_Guild->uuid());
    ApplytoJoinGuildCommand.Send(request, {engine::Nobody, [](const GuildApplyJoinResponse& reply) {
                                             // With isjoin set the player is a member at once and
                                             // goes straight in. Otherwise this callback does
                                             // nothing.
                                             if (reply.isjoin()) GuildDialog::Enter();
                                           }});
  }
  METHODS(Component, OnDetailBtnClick, OnJoinBtnClick)

 private:
  Refusal WhyNotJoin() const {
    // The level comes before the pending application: at level 5 with a join level of 10 the
    // player hears of the level, even if he has applied. Level 10 itself is enough.
    if (PlayerData::Get().PlayerLevel() < m_Guild->joinlevel()) return "UI/Guild/NeedLevel";
    return GuildManager::Get().IsPlayerHasApply(m_Guild->uuid()) ? "UI/Guild/HasApplyed" : "";
  }

  GuildManager::Guild m_Guild;
};

REGISTER(GuildInfoItem)

Refusal WhyNotFound() {
  // Reaching the level exactly is enough. The hint, the style of the button and the click all ask
  // here, so they agree.
  if (PlayerData::Get().PlayerLevel() >= LevelOfFounders()) return {};
  return {"Guild/guildCreate/Error", {{"Value", engine::ToText(LevelOfFounders())}}};
}

}  // namespace

void GuildSearchDialog::OnStart() {
  // Submitting the text field does the same as the search button, including its check for blank
  // text.
  SearchContent->OnSubmit += engine::Bind<&GuildSearchDialog::OnClickSearchBtn>(this);
  Languages->OnChange += engine::Bind<&GuildSearchDialog::OnFliterLanguage>(this);
}

void GuildSearchDialog::SetData() {
  // Keeps the notice for an empty result hidden until a reply has come. The list is cleared next,
  // so the notice would otherwise show at once.
  m_HasLooked = false;
  GuildManager::Get().GuildBasisInfos.clear();
  GetApplyGuildInfoCommand.Fetch();
  SearchContent->SetValue("");
  SearchContent->SetPlaceholder(engine::Language::Text("UI/GuildSearch/SearchDefault"));
  FromLevel->SetParameter("Value", engine::ToText(LevelOfFounders()));
  // The level is shown only to those who have not reached it.
  FromLevel->Host()->SetActive(bool(WhyNotFound()));
  ApplyStyle(*Found, WhyNotFound().ButtonStyle("button-normal"));
  // The first entry stands for no filter, so the languages begin at index 1. OnFliterLanguage
  // relies on this shift and on the same order of Languages().
  Languages->Items = {engine::Language::Text("Guild/Search/Language")};
  for (const LanguageKeyPrototype* language : LanguageManager::Instance()->Languages())
    Languages->Items.push_back(language->ShowText);
  const int chosen = GuildManager::Get().CurSelectLanID;
  // A negative id means that no language is chosen and selects the first entry.
  Languages->SetValue(chosen < 0 ? Languages->Items[0] : LanguageManager::GetLanguageName(chosen));
  RefreshSoon();
}

void GuildSearchDialog::Refresh() {
  // Once the player belongs to a guild, the next refresh closes the dialog instead of drawing it.
  if (GuildManager::Get().IsJoinGuild()) return CloseDialog();
  // This has to be a copy: the filter erases from it, while the manager's list must stay whole for
  // the next choice of language.
  std::vector<GuildManager::Guild> guilds = GuildManager::Get().GuildBasisInfos;
  if (m_ShownLanguage >= 0)
    std::erase_if(guilds, [this](const auto& guild) { return guild->languageid() != m_ShownLanguage; });
  // Also shown when guilds were found but the language filter has removed them all.
  EmptyNode->SetActive(m_HasLooked && guilds.empty());
  // The first guild left after filtering speaks for itself. The test for an empty list must come
  // first, since guilds[0] needs an element.
  const bool isAnybodyHere = !guilds.empty() && !guilds[0]->declaration().empty();
  Speech->SetText(isAnybodyHere ? guilds[0]->declaration() : engine::Language::Text("Guild/Search/Greeting"));
  // The vector is moved away here, so whatever reads it has to stand above.
  Guilds->RefreshData<GuildInfoItem>(std::move(guilds));
}

void GuildSearchDialog::OnFound() {
  m_HasLooked = true;
  // New results are shown in all languages at first. CurSelectLanID keeps its value, so the next
  // suggestion still asks for the chosen language.
  m_ShownLanguage = -1;
  Guilds->MoveToIndex(0);
  RefreshSoon();
}

void GuildSearchDialog::OnClickSuggestBtn() {
  GuildRandomGuildListRequest request;
  // Here the language goes out with the request, as -1 if the player chose the entry without a
  // filter.
  request.set_languageid(GuildManager::Get().CurSelectLanID);
  GuildRandomListCommand.Send(request, {this, [this](const auto&) { OnFound(); }});
}

void GuildSearchDialog::OnClickSearchBtn() {
  // Text made of blanks alone counts as empty and is refused before anything is sent.
  if (engine::Trim(SearchContent->Value()).empty()) return TipDialog::Refuse("UI/GuildSearch/TapNameOrId");
  GuildSelectRequest request;
  request.set_param(SearchContent->Value());
  SearchGuildCommand.Send(request, {this, [this](const auto&) { OnFound(); }});
}

void GuildSearchDialog::OnFliterLanguage(const std::string&) {
  const int chosen = Languages->Chosen();
  // The index decides, not the text passed in. Index 3 takes the language at 2, because the first
  // entry is no language; index 0 gives -1, which turns the filter off.
  m_ShownLanguage = chosen > 0 ? LanguageManager::Instance()->Languages().at(chosen - 1)->Id : -1;
  // Remembered outside the dialog, for the next suggestion and for the entry that SetData selects.
  GuildManager::Get().CurSelectLanID = m_ShownLanguage;
  RefreshSoon();
}

void GuildSearchDialog::OnClickCreateBtn() {
  // Stops here after telling the player which level he lacks.
  if (WhyNotFound().Tell()) return;
  DialogManager::ForceDialog<GuildCreateMainDialog>()->OnInit();
}

REGISTER(GuildSearchDialog)

}  // namespace game
