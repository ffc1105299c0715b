/*
 * Keeps the client's copy of the player's guild and answers questions about members, permissions,
 * events and applications from it. UpdateGuildInfo replaces the copy as a whole, the other
 * handlers of server messages change single parts of it, and OnLeft drops it along with everything
 * that depends on the guild. A null m_Hall means that he is in no guild, so nearly every method
 * checks it first. The changes rest on EditMember and Remove, which find entries by uid.
 */
#include "features/guild/GuildManager.h"

#include "engine/core/Format.h"
#include "features/chat/ChatManager.h"
#include "features/guild/GuildAirship.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildJobPrototype.h"
#include "features/guild/GuildLevelPrototype.h"
#include "features/guild/GuildTechs.h"
#include "features/guild/GuildWindow.h"
#include "features/guildboss/PlayerGuildBoss.h"
#include "features/guildwar/GuildPvPManager.h"
#include "features/guildwar/GuildWarCommands.h"
#include "foundation/TimeUtils.h"
#include "guild.pb.h"
#include "guildAirship.pb.h"
#include "model/FeatureFetch.h"
#include "model/PlayerData.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

// What its members do together, and the player's part in it.
void FetchDoings() {
  GuildTechInfoCommand.Fetch();
  GetGuildBossInfoCommand.Fetch();
  GetGuildAirShipInfoCommand.Fetch({});
  GetGvGInfoCommand.Fetch();  // cards that stand in the war are busy
}

const FeatureFetch guild(
    FunctionType::Guild,
    [] {
      FirstLoginGuildInfoCommand.Fetch();
      // If no hall is here yet, UpdateGuildInfo fetches these when the first one arrives.
      if (GuildManager::Get().IsJoinGuild()) FetchDoings();
    },
    FeatureFetch::AtLoginAndEachDay);

// Takes over the guild's resources, which each member sees as his own. The server leaves out those that the
// guild has none of.
void SetResources(const ::GuildHallInfo& hall) {
  // A guild that has spent its last coin gets no entry for it, and without this line the old sum
  // would stay.
  PlayerData::Get().SetPlayerDataByKey(PlayerDataKey::GuildCoin, 0);
  for (const ::GuildResource& resource : hall.guildresource())
    PlayerData::Get().SetPlayerDataByKey(static_cast<PlayerDataKey>(resource.id()), resource.count());
}

// Serves members and applications alike, as both have a uid. Pointers to entries of the list must
// not be used afterwards.
template <class Entries>
void Remove(Entries& entries, int64_t uid) {
  entries.erase(
      std::remove_if(entries.begin(), entries.end(), [uid](const auto& entry) { return entry.uid() == uid; }),
      entries.end());
}

}  // namespace

GuildManager& GuildManager::Get() {
  return PlayerData::Get().Record<GuildManager>();
}

// --- The player's guild ---

::GuildMemberInfo* GuildManager::EditMember(int64_t uid) const {
  // The method can be const and still hand out a member for changing, as constness does not pass
  // through the shared_ptr. The pointer holds only until the hall is replaced or dropped or its
  // members are removed.
  if (!m_Hall) return nullptr;
  for (::GuildMemberInfo& member : *m_Hall->mutable_members())
    if (member.uid() == uid) return &member;
  return nullptr;
}

const ::GuildMemberInfo* GuildManager::FindMember(int64_t uid) const {
  return EditMember(uid);
}

const ::GuildMemberInfo* GuildManager::MyMemberInfo() const {
  return FindMember(PlayerData::Get().Uuid);
}

std::vector<::GuildMemberInfo> GuildManager::MembersByRank() const {
  if (!m_Hall) return {};
  // Sorts a copy, so the order in the hall stays as the server sent it.
  std::vector<::GuildMemberInfo> members(m_Hall->members().begin(), m_Hall->members().end());
  std::ranges::stable_sort(members, {}, [](const ::GuildMemberInfo& member) {
    // Pairs compare by job first, and the minus puts larger values in front: (2, -900) comes
    // before (2, -400), and both before (3, -5000). Members with equal pairs keep their order.
    return std::pair(member.permissions(), -member.totalvalue());
  });
  return members;
}

bool GuildManager::IsHasPermission(GUILD_PERMISSION_TYPE permission) const {
  const ::GuildMemberInfo* me = MyMemberInfo();
  // Without a guild, or without an entry of his own in it, the player may do nothing.
  return me && std::ranges::count(GuildJobPrototypeDatas[me->permissions()].JurisdictionId,
                                  static_cast<int>(permission)) > 0;
}

int GuildManager::GetGuildMaxMemberCount(int level) {
  return GuildLevelPrototypeDatas[level].MaxNum;
}

bool GuildManager::IsShowApplyRedPoint() const {
  return m_HasNewApplications && IsHasPermission(GUILD_PERMISSION_TYPE::Join);
}

bool GuildManager::IsEventOpen(int id) const {
  const int64_t now = TimeUtils::GetServerTimeMS();
  return m_Hall && std::ranges::any_of(m_Hall->guildrogueinfos(), [&](const ::GuildRoguelikeInfo& window) {
           // Both ends count as open.
           return window.id() == id && window.starttime() <= now && now <= window.endtime();
         });
}

int64_t GuildManager::NextBeginOfEvent(int id) const {
  int64_t next = 0;
  if (!m_Hall) return next;
  // Finds the earliest start that is still ahead: of starts in 5 and in 2 hours it takes the
  // latter. A window that is already running does not count, so the result can be 0 while an event
  // is open.
  for (const ::GuildRoguelikeInfo& window : m_Hall->guildrogueinfos())
    if (window.id() == id && TimeUtils::IsAhead(window.starttime()) &&
        (next == 0 || window.starttime() < next))
      next = window.starttime();
  return next;
}

// --- Looking for one ---

bool GuildManager::IsPlayerHasApply(int64_t guild) const {
  return std::ranges::count(HasApplyGuilds, guild) > 0;
}

void GuildManager::UpdateCacheGuildBasisInfos(const Messages<::GuildBasisInfo>& guilds) {
  GuildBasisInfos.clear();
  // Each guild is shared, so whoever still holds one from the former list keeps it after the
  // clear.
  for (const ::GuildBasisInfo& guild : guilds)
    GuildBasisInfos.push_back(std::make_shared<const ::GuildBasisInfo>(guild));
}

// --- What the server tells ---

void GuildManager::UpdateGuildInfo(const ::GuildHallInfo& hall) {
  // Only when he had no guild until now, so an ordinary update neither fetches all this again nor
  // repeats the announcement in the chat. It has to be asked before m_Hall is set.
  if (!m_Hall) {
    FetchDoings();
    PlayerData::Get().Record<ChatManager>().AddGuildMessage(hall.announcement());
  }
  m_Hall = std::make_shared<::GuildHallInfo>(hall);
  m_HasNewApplications = hall.applyinfo_size() > 0;
  // Now that he has a guild, his applications to others no longer matter.
  HasApplyGuilds.clear();
  SetResources(hall);
}

void GuildManager::UpdateGuildLevel(const ::GuildLevel& level) {
  if (!m_Hall) return;
  m_Hall->set_level(level.level());
  m_Hall->set_exp(level.exp());
}

void GuildManager::OnLeft() {
  // m_Hall is emptied before the windows are destroyed, so whatever they still ask finds no guild.
  // If there was none, there are no windows to close.
  if (std::exchange(m_Hall, nullptr)) DialogManager::DestroyAll<GuildWindow>();
  // These records belong to the guild he left; uncleared, they would show up in his next one.
  GuildTechs::Get() = {};
  GuildAirship::Get() = {};
  PlayerGuildBoss::Get() = {};
  GuildPvPManager::Get() = {};
  GetApplyGuildInfoCommand.Fetch();
}

void GuildManager::OnUpdateMyGuildPermissions(int job) {
  if (job == GuildJob::None) return OnLeft();
  if (!m_Hall) return GuildInfoCommand.Fetch();  // he was let in
  // A guild has one leader, so the former one becomes a deputy. This must happen before the player
  // gets his job, or the loop would demote him as well.
  if (job == GuildJob::Leader)
    for (::GuildMemberInfo& member : *m_Hall->mutable_members())
      if (member.permissions() == GuildJob::Leader) member.set_permissions(GuildJob::Deputy);
  if (::GuildMemberInfo* me = EditMember(PlayerData::Get().Uuid)) me->set_permissions(job);
}

void GuildManager::OnChangeMemberPermission(int64_t uid, int job) {
  ::GuildMemberInfo* member = EditMember(uid);
  if (!member) return;
  // Returns at once, because member points into the list that has just been changed.
  if (job == GuildJob::None) return Remove(*m_Hall->mutable_members(), uid);
  // Only a leader can make somebody leader, so the player has been it, and is a deputy from now on.
  if (::GuildMemberInfo* me = EditMember(PlayerData::Get().Uuid); me && job == GuildJob::Leader)
    me->set_permissions(GuildJob::Deputy);
  member->set_permissions(job);
}

void GuildManager::OnAddNewGuildMember(const ::GuildMemberInfo& member) {
  // The hall may already contain him, and a second entry would count him twice.
  if (m_Hall && !FindMember(member.uid())) *m_Hall->add_members() = member;
}

void GuildManager::AddOneApplyInfo(const ::GuildApplyInfo& application) {
  if (!m_Hall) return;
  // The red point lights up even if the application is already in the list.
  m_HasNewApplications = true;
  if (std::ranges::count(m_Hall->applyinfo(), application.uid(), &::GuildApplyInfo::uid) == 0)
    *m_Hall->add_applyinfo() = application;
}

void GuildManager::DeleteOneApplyInfo(int64_t uid) {
  if (m_Hall) Remove(*m_Hall->mutable_applyinfo(), uid);
}

// Writes an edit into the hall without fetching it anew. Type and params have the meaning that
// Change in the edit pages gives them; a type that is not listed changes nothing.
void GuildManager::OnEditGuild(const ::GuildEditRequest& edit) {
  if (!m_Hall) return;
  auto number = [](const std::string& text) { return engine::ParseNumber<int>(text); };
  switch (static_cast<GuildEdit>(edit.type())) {
    case GuildEdit::Name:
      return m_Hall->set_name(edit.param());
    case GuildEdit::Flag:
      return m_Hall->set_flag(number(edit.param()));
    case GuildEdit::Language:
      return m_Hall->set_languageid(number(edit.param()));
    case GuildEdit::Notice:
      m_Hall->set_announcement(edit.param());
      return m_Hall->set_declaration(edit.param2());
    case GuildEdit::AutoJoin:
      // Exactly the word that GuildSettingPage sends; any other text means false.
      return m_Hall->set_autojoin(edit.param() == "True");
    case GuildEdit::Badge:
      m_Hall->set_icon(number(edit.param()));
      return m_Hall->set_iconbg(number(edit.param2()));
    case GuildEdit::JoinLevel:
      return m_Hall->set_joinlevel(number(edit.param()));
  }
}

}  // namespace game
