#pragma once

#include <map>
#include <memory>
#include <string>
#include <vector>

#include "features/guildwar/GvGCityPrototype.h"
#include "model/FormationData.h"
#include "protocol/MessageList.h"

class DefenseFormation;
class GuildBattleFormation;
class GuildBattleItem;
class GuildCity;
class GuildCityInfo;
class GuildItemBuff;
class GuildPvpGuessResponse;
class GuildPvpGuildRankInfo;
class GuildPvpInfoResponse;
class GuildPvpRankResponse;
class GuildPvpRecord;

namespace game {

enum class CityTeam { NPC = 1, BLUE, RED };

// A city of the war as it is now. It is good until the server tells something new.
struct GuildCityData {
  const GvGCityPrototype& Proto;
  const ::GuildCity* Info;  // none: nobody holds it

  enum State { Quiet, Smoke, JustTaken, Shut };  // the texts are GVGCityDialog/CityState/1 and so on
  State CityState() const;
  // Who owns the city, also if he has just taken it and has no squad there yet.
  CityTeam Team() const;
  bool IsOurs() const;
  std::string Icon() const;
  std::string StateIcon() const;  // "" while it is quiet
};

// The war of the player's guild: the round that it is in, and the season around it. It is kept as the server
// tells it.
class GuildPvPManager {
 public:
  static GuildPvPManager& Get();
  GuildPvPManager();

  // --- The round ---
  // Both guilds, the times, the player's squads, the reports and the things of the guild.
  const ::GuildPvpInfoResponse& Round() const { return *m_Round; }
  int Progress() const;  // which phase of the season it is: a row of GvGTimeDatas
  bool IsPrepareStage() const;
  bool IsCounterattack() const;
  bool IsOverTimeGuild() const;  // the player's guild is the one that strikes back
  // When the cities pay points next.
  int64_t NextClearing() const;
  static int ClearingTime();  // in hours, from one time to the next
  CityTeam PlayerCityTeam() const;

  GuildCityData GetGuildCityData(int cityId) const;
  // Whether the player's guild can send squads there.
  bool IsCityLinkToOurCity(int cityId) const;
  // Whether its defenders are hidden, by an item that looks like a bed sheet.
  bool IsCityHasForg(int cityId) const;
  // Who defends the city that was asked about last.
  const ::GuildCityInfo& CacheGuildCityInfo() const { return *m_City; }
  const ::DefenseFormation* FindDefender(int cityId, int cityTeamId) const;
  int ItemCount(int itemId) const;

  // --- The player's squads, 1 to 4 ---
  // None while the server has told of none.
  const ::GuildBattleFormation* FindTeam(int teamId) const;
  // To be changed by the player. What he doesn't save is forgotten.
  FormationData& SquadOf(int teamId);
  void ForgetChanges(int teamId) { m_Squads.erase(teamId); }
  // "First Boat (40/60)": its name, and how much it can still do.
  std::string TitleOf(int teamId) const;
  // Where a card fights, or has fought in this round; 0 for nowhere.
  int TeamOfHero(int64_t uuid) const;
  static int TeamOfHero(const Messages<::GuildBattleFormation>& teams, int64_t uuid);

  // --- The season ---
  const ::GuildPvpRankResponse& Season() const { return *m_Season; }
  // Those who are left when there are 16, 8, 4 or 2; none for another number.
  const Messages<::GuildPvpGuildRankInfo>* GetRankInfosByCount(int guildCount) const;
  // Whether the player has bet on that place among them.
  bool IsPlayerBuyOneGuild(int guildCount, int index) const;

  // --- What the server tells ---
  void UpdateInfo(const ::GuildPvpInfoResponse& info);
  void UpdateProgress(int progress, int64_t rewardTime);
  void UpdateScore(int red, int blue);
  void UpdateOverTime(int64_t end, int64_t guild);
  void UpdateCities(const Messages<::GuildCity>& cities);
  void UpdateCityInfo(const ::GuildCityInfo& city);
  void UpdateDefenders(int cityId, const Messages<::DefenseFormation>& defenders);
  void UpdateTeam(const ::GuildBattleFormation& team);
  void UpdateTeamPoints(int teamId, int points, int buyCount);
  void MoveTeam(int teamId, int cityId, int cityTeamId);
  void UpdateItems(const Messages<::GuildBattleItem>& items);
  void UpdateBuffs(const Messages<::GuildItemBuff>& buffs);
  void AddRecords(const Messages<::GuildPvpRecord>& records);
  void UpdateRankInfos(const ::GuildPvpRankResponse& season);
  void UpdateGuessedIndex(int guildCount, int index, const ::GuildPvpGuessResponse& reply);

 private:
  ::GuildBattleFormation* EditTeam(int teamId);

  std::shared_ptr<::GuildPvpInfoResponse> m_Round;
  std::shared_ptr<::GuildCityInfo> m_City;
  std::shared_ptr<::GuildPvpRankResponse> m_Season;
  struct Squad {
    std::vector<int64_t> OnServer;
    FormationData Formation;
  };
  std::map<int, Squad> m_Squads;
};

}  // namespace game
