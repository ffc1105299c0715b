/*
 * Fills two ranking lists. The guild page takes its rows and ranks from the season data that
 * GuildPvPManager holds. The personal page asks the server for each choice of guilds, keeps the
 * fighters in m_Fighters, and works out their ranks itself. A change of the period therefore only
 * sorts the kept fighters again, while a change of the guilds sends a new request.
 */
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/text/Language.h"
#include "features/guild/GuildManager.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GuildWarCommands.h"
#include "guild_pvp.pb.h"
#include "model/PlayerData.h"
#include "ui/RankingList.h"
#include "ui/Refreshed.h"
#include "ui/TabStrip.h"

namespace game {

namespace {

std::string LevelText(int level) {
  return engine::Language::Text("UI/Common/Level", {{"Value", engine::ToText(level)}});
}

// The guilds of the season, by what they have won in its first half.
class GvGGuildRankUI final : public Refreshed {
 public:
  engine::Ref<RankingList> Ranks;
  FIELDS(Refreshed, Ranks)

  void Refresh() override {
    std::vector<RankEntry> entries;
    for (const ::GuildPvpRank& guild : GuildPvPManager::Get().Season().scorerank()) {
      RankEntry& entry = entries.emplace_back();
      entry.Uid = guild.guildid();
      entry.Rank = guild.rank();
      entry.Badge = {guild.icon(), guild.iconbg()};
      entry.Name = guild.name();
      entry.Note = LevelText(guild.level());
      entry.Score = engine::Format("{0:n0}", guild.score());
    }
    // The ranks come from the server, and guilds that share one keep the order in which they were
    // sent.
    std::ranges::stable_sort(entries, {}, &RankEntry::Rank);
    const ::GuildHallInfo* own = GuildManager::Get().GuildHalInfo();
    // Without a guild the own id is 0.
    Ranks->Show(std::move(entries), own ? own->uuid() : 0);
  }
};

// Who has beaten most squads: in the player's guild, or in all of them; in this season, or ever.
class GvGPersonalRankUI final : public engine::Component {
 public:
  engine::Ref<TabStrip> Guilds, Times;
  engine::Ref<RankingList> Ranks;
  FIELDS(Component, Guilds, Times, Ranks)

  void OnEnable() override { OnGuilds(0); }

  // The argument is ignored, since the strip knows the chosen tab; that is why OnEnable can pass
  // 0.
  void OnGuilds(int) {
    constexpr int own = 1;
    if (Guilds->Chosen() == own)
      GvGPersonalRankMyGuildCommand.Send(
          {this, [this](const ::GuildPvpPlayerRankResponse& reply) {
             Keep(reply.rank(), [](const auto& player, RankEntry& entry) {
               entry.Note = LevelText(player.level());
             });
           }});
    else
      GvGPersonalRankAllGuildCommand.Send(
          {this, [this](const ::GuildPvpGuildRankResponse& reply) {
             Keep(reply.rank(), [](const auto& player, RankEntry& entry) {
               entry.Note = player.guildname();
               entry.OwnGuild = {player.guildicon(), player.guildiconbg()};
             });
           }});
  }
  void OnTimes(int) { Show(); }
  METHODS(Component, OnGuilds, OnTimes)

 private:
  struct Fighter {
    RankEntry Entry;
    int Now, Ever;
  };

  // The two replies have different types but share most player fields. Keep copies the shared
  // ones, and describe adds the rest: the level within the own guild, or the guild's name and
  // badge across all guilds.
  template <class Ranks, class Describe>
  void Keep(const Ranks& ranks, Describe describe) {
    m_Fighters.clear();
    for (const auto& player : ranks) {
      // The entry starts without a rank, because Show gives it one after sorting.
      Fighter& fighter = m_Fighters.emplace_back(RankEntry(), player.beatcount(), player.totalbeatcount());
      fighter.Entry.Uid = player.uid();
      fighter.Entry.Icon = player.icon();
      fighter.Entry.Frame = player.avatarframeid();
      fighter.Entry.Name = player.name();
      describe(player, fighter.Entry);
    }
    Show();
  }

  void Show() {
    constexpr int thisWar = 1;
    const auto count = Times->Chosen() == thisWar ? &Fighter::Now : &Fighter::Ever;
    // This sorts the kept list itself, from most to fewest, and equal counts stay in their
    // previous order. After a switch from all time to this war, fighters with equal counts for
    // this war are thus still ordered by their totals.
    std::ranges::stable_sort(m_Fighters, std::greater(), count);
    std::vector<RankEntry> entries;
    for (const Fighter& fighter : m_Fighters) {
      // The entry is copied, as the fighters are needed again when the period changes.
      entries.push_back(fighter.Entry);
      // The size after the insertion is the rank, so it starts at 1, and two fighters with equal
      // counts still get different ranks.
      entries.back().Rank = static_cast<int>(entries.size());
      entries.back().Score = engine::Format("{0:n0} / {1:n0}", fighter.Now, fighter.Ever);
    }
    Ranks->Show(std::move(entries), PlayerData::Get().Uuid);
  }

  std::vector<Fighter> m_Fighters;
};

REGISTER(GvGGuildRankUI)
REGISTER(GvGPersonalRankUI)

}  // namespace

}  // namespace game
