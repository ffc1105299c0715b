/*
 * Fills the dialog about the player himself. Either feature door first asks the server for
 * statistics and opens the dialog only with the answer, on the page that belongs to the door. Show
 * keeps those statistics, chooses the tab and asks for a refresh; Refresh then fills the pages
 * from them, from PlayerData and from the guild, whichever page is visible. OnTab therefore has
 * only to switch pages on and off.
 */
#include "features/profile/PlayerInfoDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "engine/ui/Sprite.h"
#include "features/campaign/ChapterVideoPrototype.h"
#include "features/guild/GuildFlagItem.h"
#include "features/guild/GuildManager.h"
#include "features/profile/ChangePlayerIconDialog.h"
#include "features/profile/ChangePlayerNameDialog.h"
#include "features/profile/ChapterVideoItem.h"
#include "features/profile/Facts.h"
#include "features/profile/PlayerAvatarFrames.h"
#include "features/profile/PlayerCommands.h"
#include "guildModel.pb.h"
#include "model/FormationData.h"
#include "model/PlayerData.h"
#include "player.pb.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/HeroIconItem.h"
#include "ui/PlayerIconCell.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

// The page is captured by value, since the answer may come after OpenAt has returned.
void OpenAt(PlayerInfoPage page) {
  MyInfoCommand.Send({engine::Nobody, [page](const ::MyInfoResponse& statistics) {
                        DialogManager::PopDialog<PlayerInfoDialog>()->Show(statistics, page);
                      }});
}

const FeatureDoor profile("PlayerInfo", [] { OpenAt(PlayerInfoPage::You); });
const FeatureDoor settings("Settings", [] { OpenAt(PlayerInfoPage::Settings); });

}  // namespace

void PlayerInfoDialog::Show(const ::MyInfoResponse& statistics, PlayerInfoPage page) {
  // A copy of its own, because Refresh reads the statistics after this call, when the caller's
  // message may be gone.
  m_Statistics = std::make_shared<::MyInfoResponse>(statistics);
  Tabs->Choose(static_cast<int>(page));
  OnTab(static_cast<int>(page));
  RefreshSoon();
}

void PlayerInfoDialog::OnTab(int page) {
  // The values of PlayerInfoPage serve as child indexes, so the children of Pages must stand in
  // the order of that enum. An index that fits no child would hide them all.
  for (int i = 0; i < Pages->ChildCount(); ++i) Pages->Child(i)->SetActive(i == page);
}

void PlayerInfoDialog::Refresh() {
  // The dialog can be open without Show having been called, as when PopDialog alone brings it up;
  // there is nothing to fill then.
  if (!m_Statistics) return;
  ShowPlayer();
  ShowBattles();
  Videos->Show(ChapterVideoDatas, FilmTemplate,
               [](ChapterVideoItem& item, const ChapterVideoPrototype& row) { item.SetData(row); });
}

void PlayerInfoDialog::ShowPlayer() {
  PlayerData& player = PlayerData::Get();
  Portrait->SetData(player.PlayerIcon, player.Record<PlayerAvatarFrames>().AvatarFrameId, 0);
  Portrait->SetNameAndLevel(player.Nickname(), player.PlayerLevel());
  Experience->SetValue(player.PlayerLevelProgress());
  const int needed = PlayerData::GetXPToLevelAt(player.PlayerLevel());
  // A level that needs 0 experience leaves the text empty, rather than telling something like "120
  // / 0".
  ExperienceText->SetText(needed > 0 ? engine::Format("{0:n0} / {1:n0}", player.PlayerExp(), needed) : "");

  std::vector<Fact> facts{
      {"Profile/Number", engine::ToText(player.Aid())},
      {"Profile/Gallery", PartOf(m_Statistics->pictorialbook(), player.GetAllHeroCount())}};
  // The three lines about relics come or go together, depending on whether there are relics to
  // count at all.
  if (player.GetAllRelicCount() > 0) {
    facts.push_back({"Profile/Relics", PartOf(player.GetAllUnlockRelicCount(), player.GetAllRelicCount())});
    facts.push_back({"Profile/RelicStars", engine::ToText(player.GetRelicTotalStar())});
    facts.push_back({"Profile/RelicLevels", engine::ToText(player.GetRelicTotalLevel(), "n0")});
  }
  const ::GuildHallInfo* guild = GuildManager::Get().GuildHalInfo();
  if (guild) facts.push_back({"MainScreen/Guild", guild->name()});
  // Outside a guild the line above is left out, but the flag is still set, with 0 for both parts,
  // so that no earlier guild's flag stays.
  Guild->SetData(guild ? guild->icon() : 0, guild ? guild->iconbg() : 0);
  AboutYou->Show(facts, LineTemplate, [](FactLine& line, const Fact& fact) { line.SetData(fact); });
}

void PlayerInfoDialog::ShowBattles() {
  HistoryTitle->SetParameter("playername", PlayerData::Get().Nickname());
  AboutBattles->Show(FactsAboutBattles(*m_Statistics), LineTemplate,
                     [](FactLine& line, const Fact& fact) { line.SetData(fact); });
  ShowDefence();
}

void PlayerInfoDialog::ShowDefence() {
  const auto& formation = PlayerData::Get().ArenaDefFormation;
  // No formation is treated like an empty one: Defence is hidden, while the grid and the average
  // are still brought up to date. AverageCost must therefore cope with an empty list.
  const auto cards = formation ? formation->AllMembers() : std::vector<std::shared_ptr<HeroData>>();
  Defence->SetActive(!cards.empty());
  Defenders->Show(cards, CardTemplate, [](HeroIconItem& item, const auto& card) { item.SetData(*card); });
  AverageMana->SetText(engine::ToText(AverageCost(cards)));
}

void PlayerInfoDialog::OnClickIcon() {
  // The picker opens only once the answer is there, with the icon ids copied out of the reply.
  GetPlayerIconListCommand.Send({engine::Nobody, [](const ::IconResponse& owned) {
                                   DialogManager::PopDialog<ChangePlayerIconDialog>()->SetData(
                                       {owned.icon().begin(), owned.icon().end()});
                                 }});
}

void PlayerInfoDialog::OnClickChangeNameBtn() {
  DialogManager::PopDialog<ChangePlayerNameDialog>()->SetData();
}

void PlayerInfoDialog::OnClickServeCodeBtn() {
  FeatureDoor::Enter("Invites");
}

REGISTER(PlayerInfoDialog)

}  // namespace game
