/*
 * Keeps what the server has told of the guild war and answers questions about it. Three messages
 * hold the state: the round, the city asked about last and the season; the Update methods write
 * them as replies and pushes come in. Times are compared with the clock whenever a question is
 * asked, so city states and buffs run out without being removed. The player's own edits of a squad
 * lie beside the round in m_Squads and give way when the server's list of cards changes.
 */
#include "features/guildwar/GuildPvPManager.h"

#include "engine/core/Format.h"
#include "engine/core/Text.h"
#include "engine/text/Language.h"
#include "features/guild/GuildManager.h"
#include "features/guildwar/GuildBattlePvPFormationPrototype.h"
#include "features/guildwar/GvGSystemPrototype.h"
#include "features/guildwar/KnockOut.h"
#include "foundation/TimeUtils.h"
#include "guild_pvp.pb.h"
#include "model/HeroOccupyType.h"
#include "model/PlayerData.h"

namespace game {

namespace {

enum Item { BedSheet = 1, Socks };

// The manager is fetched inside the lambda, when a card is asked about, because this object is
// built during static initialization.
const HeroOccupation warSquads(HeroOccupyType::Formation_GuildPvp, [](PlayerData&, int64_t uuid) {
  return GuildPvPManager::Get().TeamOfHero(uuid) != 0;
});

int64_t OwnGuild() {
  const ::GuildHallInfo* guild = GuildManager::Get().GuildHalInfo();
  return guild ? guild->uuid() : 0;
}

template <class Entries, class Id>
auto* FindById(Entries& entries, Id id) {
  const auto found = std::ranges::find_if(entries, [id](const auto& entry) { return entry.id() == id; });
  return found == entries.end() ? nullptr : &*found;
}

}  // namespace

// --- A city ---

GuildCityData::State GuildCityData::CityState() const {
  // A state counts only until its end time; after that, and for a number outside the enum, the
  // city is quiet. The range check also keeps StateIcon inside its array.
  const int state = Info && TimeUtils::IsAhead(Info->state().endtime()) ? Info->state().type() : Quiet;
  return state >= Quiet && state <= Shut ? static_cast<State>(state) : Quiet;
}

CityTeam GuildCityData::Team() const {
  if (!Info) return CityTeam::NPC;
  const int64_t holder = CityState() == JustTaken ? Info->state().guildid() : Info->guildid();
  const ::GuildPvpInfoResponse& round = GuildPvPManager::Get().Round();
  // Must come before the comparison with the sides: a side the server hasn't named has guild 0
  // too, and a free city would turn red.
  if (holder == 0) return CityTeam::NPC;
  return holder == round.red().guildid()    ? CityTeam::RED
         : holder == round.blue().guildid() ? CityTeam::BLUE
                                            : CityTeam::NPC;
}

bool GuildCityData::IsOurs() const {
  return Team() == GuildPvPManager::Get().PlayerCityTeam();
}

std::string GuildCityData::Icon() const {
  constexpr const char* sides[] = {"free", "blue", "red"};
  // CityTeam starts at 1, hence the minus one: RED is 3 and picks "red".
  return engine::Format("city-{0}-{1}", Proto.IconType, sides[static_cast<int>(Team()) - 1]);
}

std::string GuildCityData::StateIcon() const {
  constexpr const char* icons[] = {"", "icon-smoke", "icon-guild-war", "icon-shut"};
  return icons[CityState()];
}

// --- The round ---

GuildPvPManager& GuildPvPManager::Get() {
  return PlayerData::Get().Record<GuildPvPManager>();
}

// The messages exist from the start, though empty, so the getters can dereference them before the
// server has answered.
GuildPvPManager::GuildPvPManager()
    : m_Round(std::make_shared<::GuildPvpInfoResponse>()),
      m_City(std::make_shared<::GuildCityInfo>()),
      m_Season(std::make_shared<::GuildPvpRankResponse>()) {}

int GuildPvPManager::Progress() const {
  return m_Round->progress();
}

bool GuildPvPManager::IsPrepareStage() const {
  return TimeUtils::IsAhead(m_Round->starttime());
}

bool GuildPvPManager::IsCounterattack() const {
  return TimeUtils::IsAhead(m_Round->overtime());
}

bool GuildPvPManager::IsOverTimeGuild() const {
  return IsCounterattack() && m_Round->overguildid() == OwnGuild();
}

int GuildPvPManager::ClearingTime() {
  constexpr int hours = 11;
  return WarRule(hours);
}

int64_t GuildPvPManager::NextClearing() const {
  constexpr int64_t hour = 3'600'000;
  return m_Round->rewardtime() + ClearingTime() * hour;
}

CityTeam GuildPvPManager::PlayerCityTeam() const {
  return m_Round->red().guildid() == OwnGuild() ? CityTeam::RED : CityTeam::BLUE;
}

GuildCityData GuildPvPManager::GetGuildCityData(int cityId) const {
  return {GvGCityDatas[cityId], FindById(m_Round->city(), cityId)};
}

bool GuildPvPManager::IsCityLinkToOurCity(int cityId) const {
  const bool hasSocks = std::ranges::any_of(m_Round->itembuff(), [](const ::GuildItemBuff& buff) {
    return buff.id() == Socks && buff.guildid() == OwnGuild() && TimeUtils::IsAhead(buff.endtime());
  });
  if (IsOverTimeGuild() || hasSocks || GetGuildCityData(cityId).IsOurs()) return true;
  bool hasCity = false;
  for (const GvGCityPrototype& city : GvGCityDatas) {
    if (!GetGuildCityData(city.Id).IsOurs()) continue;
    // Links are read from the own city's row: with city 3 listing 4 and 5, holding 3 opens 5.
    if (std::ranges::count(city.ConnectCitys, cityId) > 0) return true;
    hasCity = true;
  }
  // A guild that holds no city may go anywhere, since it has no link to start from.
  return !hasCity;
}

bool GuildPvPManager::IsCityHasForg(int cityId) const {
  const ::GuildCity* city = GetGuildCityData(cityId).Info;
  if (!city || city->guildid() == OwnGuild()) return false;
  return std::ranges::any_of(m_Round->itembuff(), [&](const ::GuildItemBuff& buff) {
    // The buff must belong to the guild that holds the city now, so the item of a former holder
    // hides nothing.
    return buff.id() == BedSheet && buff.cityid() == cityId && buff.guildid() == city->guildid() &&
           TimeUtils::IsAhead(buff.endtime());
  });
}

const ::DefenseFormation* GuildPvPManager::FindDefender(int cityId, int cityTeamId) const {
  // Only one city is kept, so asking about another gives null even if it has defenders.
  if (m_City->id() != cityId) return nullptr;
  const auto found = std::ranges::find(m_City->defense(), cityTeamId, &::DefenseFormation::teamid);
  return found == m_City->defense().end() ? nullptr : &*found;
}

int GuildPvPManager::ItemCount(int itemId) const {
  const ::GuildBattleItem* item = FindById(m_Round->item(), itemId);
  return item ? item->count() : 0;
}

// --- The player's squads ---

::GuildBattleFormation* GuildPvPManager::EditTeam(int teamId) {
  return FindById(*m_Round->mutable_formation(), teamId);
}

const ::GuildBattleFormation* GuildPvPManager::FindTeam(int teamId) const {
  return FindById(m_Round->formation(), teamId);
}

FormationData& GuildPvPManager::SquadOf(int teamId) {
  std::vector<int64_t> onServer;
  if (const ::GuildBattleFormation* team = FindTeam(teamId))
    onServer.assign(team->herouuid().begin(), team->herouuid().end());
  // A new entry starts with an empty server list, so the first list with cards differs from it and
  // fills the squad.
  Squad& squad = m_Squads.try_emplace(teamId, Squad{{}, {teamId, {}}}).first->second;
  // exchange hands back the former list while storing the new one. With 1, 2 on the server and 1,
  // 3 in the player's edit, the edit stays as long as the server says 1, 2; when it says 1, 4 the
  // edit is overwritten.
  if (std::exchange(squad.OnServer, onServer) != onServer) squad.Formation.HeroIDS = onServer;
  return squad.Formation;
}

std::string GuildPvPManager::TitleOf(int teamId) const {
  const ::GuildBattleFormation* team = FindTeam(teamId);
  const GuildBattlePvPFormationPrototype& row = GuildBattlePvPFormationPrototypeDatas[teamId];
  const std::string points = engine::Format("({0}/{1})", team ? team->point() : 0, row.ActionPoints);
  return engine::Language::Text(row.Name, {{"Value", points}});
}

int GuildPvPManager::TeamOfHero(int64_t uuid) const {
  const bool hasEnded = !TimeUtils::IsAhead(m_Round->endtime());  // everybody has gone home
  return hasEnded ? 0 : TeamOfHero(m_Round->formation(), uuid);
}

int GuildPvPManager::TeamOfHero(const Messages<::GuildBattleFormation>& teams, int64_t uuid) {
  // The cards in historyhero count as well, so a card listed there stays bound to its squad even
  // when it is no longer a member.
  for (const ::GuildBattleFormation& team : teams)
    if (std::ranges::count(team.herouuid(), uuid) > 0 || std::ranges::count(team.historyhero(), uuid) > 0)
      return team.id();
  return 0;
}

// --- The season ---

const Messages<::GuildPvpGuildRankInfo>* GuildPvPManager::GetRankInfosByCount(int guildCount) const {
  return GuildsLeft(*m_Season, guildCount);
}

bool GuildPvPManager::IsPlayerBuyOneGuild(int guildCount, int index) const {
  // The const method can reach the mutable list because the shared_ptr doesn't pass its constness
  // on.
  const auto* guesses = GuessesThen(*m_Season->mutable_guessinfo(), guildCount);
  return guesses && std::ranges::count(*guesses, index) > 0;
}

// --- What the server tells ---

void GuildPvPManager::UpdateInfo(const ::GuildPvpInfoResponse& info) {
  // The season goes first: UpdateRankInfos sets the progress too, and the lines below then put the
  // one from this message in its place.
  if (info.has_rankinfo()) UpdateRankInfos(info.rankinfo());
  // Only a flagged message replaces the whole round; otherwise its progress alone is taken over.
  if (info.flag())
    *m_Round = info;
  else
    m_Round->set_progress(info.progress());
}

void GuildPvPManager::UpdateProgress(int progress, int64_t rewardTime) {
  m_Round->set_progress(progress);
  m_Round->set_rewardtime(rewardTime);
}

void GuildPvPManager::UpdateScore(int red, int blue) {
  m_Round->mutable_red()->set_score(red);
  m_Round->mutable_blue()->set_score(blue);
}

void GuildPvPManager::UpdateOverTime(int64_t end, int64_t guild) {
  m_Round->set_overtime(end);
  m_Round->set_overguildid(guild);
}

void GuildPvPManager::UpdateCities(const Messages<::GuildCity>& cities) {
  // Cities the round doesn't list are skipped, not added.
  for (const ::GuildCity& city : cities)
    if (::GuildCity* known = FindById(*m_Round->mutable_city(), city.id())) *known = city;
}

void GuildPvPManager::UpdateCityInfo(const ::GuildCityInfo& city) {
  *m_City = city;
}

void GuildPvPManager::UpdateDefenders(int cityId, const Messages<::DefenseFormation>& defenders) {
  // News about a city other than the one kept is dropped; it would mix two cities' defenders.
  if (m_City->id() == cityId) *m_City->mutable_defense() = defenders;
}

void GuildPvPManager::UpdateTeam(const ::GuildBattleFormation& team) {
  if (::GuildBattleFormation* known = EditTeam(team.id()))
    *known = team;
  else
    *m_Round->add_formation() = team;
}

void GuildPvPManager::UpdateTeamPoints(int teamId, int points, int buyCount) {
  ::GuildBattleFormation* team = EditTeam(teamId);
  if (!team) return;
  team->set_point(points);
  team->set_buycount(buyCount);
}

void GuildPvPManager::MoveTeam(int teamId, int cityId, int cityTeamId) {
  ::GuildBattleFormation* team = EditTeam(teamId);
  if (!team) return;
  team->set_cityid(cityId);
  team->set_cityteamid(cityTeamId);
}

void GuildPvPManager::UpdateItems(const Messages<::GuildBattleItem>& items) {
  // The entry is replaced whole, so the count sent is the new total and isn't added to the old
  // one.
  for (const ::GuildBattleItem& item : items) {
    ::GuildBattleItem* known = FindById(*m_Round->mutable_item(), item.id());
    (known ? *known : *m_Round->add_item()) = item;
  }
}

void GuildPvPManager::UpdateBuffs(const Messages<::GuildItemBuff>& buffs) {
  // One buff for each item, guild and city: the same item of guild 7 on cities 3 and 4 makes two
  // entries, while a second one on city 3 replaces the first, end time included.
  auto key = [](const ::GuildItemBuff& buff) { return std::tuple(buff.id(), buff.guildid(), buff.cityid()); };
  auto& known = *m_Round->mutable_itembuff();
  for (const ::GuildItemBuff& buff : buffs) {
    const auto same = std::ranges::find(known, key(buff), key);
    (same == known.end() ? *known.Add() : *same) = buff;
  }
}

void GuildPvPManager::AddRecords(const Messages<::GuildPvpRecord>& records) {
  m_Round->mutable_record()->MergeFrom(records);
}

void GuildPvPManager::UpdateRankInfos(const ::GuildPvpRankResponse& season) {
  *m_Season = season;
  // The round keeps its own progress, which Progress() reads, so it must follow the season's.
  m_Round->set_progress(season.seasoninfo().progress());
}

void GuildPvPManager::UpdateGuessedIndex(int guildCount, int index, const ::GuildPvpGuessResponse& reply) {
  auto* guesses = GuessesThen(*m_Season->mutable_guessinfo(), guildCount);
  if (!guesses) return;
  *guesses = reply.guessindex();
  // The count in the reply belongs to the one guild that was bet on; the others keep theirs.
  for (::GuildPvpGuildRankInfo& guild : *GuildsLeft(*m_Season, guildCount))
    if (guild.index() == index) guild.set_guess(reply.guesscount());
}

}  // namespace game
