#include "features/guildboss/GuildBossRankDialog.h"

#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/text/Language.h"
#include "features/guild/GuildManager.h"
#include "features/guildboss/PlayerGuildBoss.h"
#include "foundation/NumberTexts.h"
#include "guild.pb.h"
#include "guildBoss.pb.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

// What players and guilds have in common.
template <class Rank>
RankEntry EntryOf(const Rank& rank, int64_t uid) {
  RankEntry entry;
  entry.Uid = uid;
  entry.Rank = rank.rank();
  entry.Name = rank.name();
  entry.Score = HandleCountNum(static_cast<int64_t>(rank.score()), 2, true);
  return entry;
}

std::string LevelText(int level) {
  return engine::Language::Text("UI/Common/Level", {{"Value", engine::ToText(level)}});
}

RankEntry EntryOf(const ::PlayerGuildBossRank& rank) {
  RankEntry entry = EntryOf(rank, rank.uid());
  entry.Icon = rank.icon();
  entry.Frame = rank.avatarframeid();
  entry.Note = LevelText(rank.level());
  return entry;
}

// Of the player's own guild he knows more than the ranking.
RankEntry EntryOf(const ::GuildBossRank& rank) {
  const ::GuildHallInfo* own = GuildManager::Get().GuildHalInfo();
  const bool isOwn = own && own->uuid() == rank.guildid();
  const int members = isOwn ? own->members_size() : rank.membercount();
  const int most = GuildManager::GetGuildMaxMemberCount(isOwn ? own->level() : rank.level());
  RankEntry entry = EntryOf(rank, rank.guildid());
  entry.Badge = {rank.icon(), static_cast<int>(rank.iconbg())};
  const std::string crowd = engine::Format("{0}/{1}", members, most);
  entry.Note = LevelText(rank.level()) + "   " +
               engine::Language::Text("Guild/GuildMain/GuildMember", {{"Value", crowd}});
  return entry;
}

template <class Ranks>
std::vector<RankEntry> EntriesOf(const Ranks& ranks) {
  std::vector<RankEntry> entries;
  for (const auto& rank : ranks) entries.push_back(EntryOf(rank));
  return entries;
}

}  // namespace

void GuildBossRankDialog::ShowGuild(const ::GuildHallInfo&) {
  if (m_Entries.empty()) OnTab(Tabs->Chosen());
}

void GuildBossRankDialog::OnTab(int type) {
  if (!m_Entries[type].empty()) return ShowEntries();
  GuildBossRankRequest request;
  request.set_type(type);
  GetGuildBossRankCommand.Send(
      request, {this, [this, type](const ::GuildBossRankResponse& reply) {
                  const bool isPersonal = static_cast<BossRankType>(type) == BossRankType::Personal;
                  m_Entries[type] = isPersonal ? EntriesOf(reply.playerrank()) : EntriesOf(reply.bossrank());
                  ShowEntries();
                }});
}

void GuildBossRankDialog::ShowEntries() {
  const auto& entries = m_Entries[Tabs->Chosen()];
  if (static_cast<BossRankType>(Tabs->Chosen()) == BossRankType::Personal) return Ranks->Show(entries);
  if (const ::GuildHallInfo* own = GuildManager::Get().GuildHalInfo()) Ranks->Show(entries, own->uuid());
}

REGISTER(GuildBossRankDialog)

}  // namespace game
