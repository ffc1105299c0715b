#pragma once

#include <memory>
#include <vector>

#include "protocol/MessageList.h"

class GuildApplyInfo;
class GuildBasisInfo;
class GuildEditRequest;
class GuildHallInfo;
class GuildLevel;
class GuildMemberInfo;

namespace game {

enum class GUILD_PERMISSION_TYPE;

// The player's guild, and the guilds that he could join. Windows of his guild are GuildWindows.
class GuildManager {
 public:
  static GuildManager& Get();

  // --- The player's guild ---
  // None while he is in none.
  const ::GuildHallInfo* GuildHalInfo() const { return m_Hall.get(); }
  bool IsJoinGuild() const { return m_Hall != nullptr; }
  const ::GuildMemberInfo* FindMember(int64_t uid) const;
  const ::GuildMemberInfo* MyMemberInfo() const;
  // The leader first; within a rank, who has given most.
  std::vector<::GuildMemberInfo> MembersByRank() const;
  bool IsHasPermission(GUILD_PERMISSION_TYPE permission) const;
  // How many members a guild of that level can have.
  static int GetGuildMaxMemberCount(int level);
  // Somebody wants to join, and the player, who may decide, has not looked yet.
  bool IsShowApplyRedPoint() const;
  void OnApplicationsSeen() { m_HasNewApplications = false; }
  // Of the events that have their times: 2 and 3.
  bool IsEventOpen(int id) const;
  // When the next one begins, in milliseconds; 0 while nobody knows.
  int64_t NextBeginOfEvent(int id) const;

  // --- Looking for one ---
  using Guild = std::shared_ptr<const ::GuildBasisInfo>;
  std::vector<Guild> GuildBasisInfos;   // found last
  std::vector<int64_t> HasApplyGuilds;  // they are still thinking
  int CurSelectLanID = -1;              // -1 for all languages
  bool IsPlayerHasApply(int64_t guild) const;

  // --- What the server tells ---
  void UpdateGuildInfo(const ::GuildHallInfo& hall);
  void UpdateGuildLevel(const ::GuildLevel& level);
  void OnLeft();
  void OnUpdateMyGuildPermissions(int job);
  void OnChangeMemberPermission(int64_t uid, int job);
  void OnAddNewGuildMember(const ::GuildMemberInfo& member);
  void AddOneApplyInfo(const ::GuildApplyInfo& application);
  void DeleteOneApplyInfo(int64_t uid);
  void OnEditGuild(const ::GuildEditRequest& edit);
  void UpdateCacheGuildBasisInfos(const Messages<::GuildBasisInfo>& guilds);

 private:
  ::GuildMemberInfo* EditMember(int64_t uid) const;

  std::shared_ptr<::GuildHallInfo> m_Hall;
  bool m_HasNewApplications = false;
};

}  // namespace game
