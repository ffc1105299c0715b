#include "battle.pb.h"
#include "battle/sim/GuildTechLevelPrototype.h"
#include "engine/core/Numbers.h"
#include "features/guild/GuildTechPrototype.h"
#include "features/guild/GuildTechs.h"
#include "foundation/TimeUtils.h"
#include "guildTech.pb.h"
#include "guildWork.pb.h"
#include "model/PlayerDataKey.h"
#include "server/Answer.h"
#include "server/Guilds.h"
#include "server/NewDay.h"
#include "server/Visit.h"

namespace server {

namespace {

using game::GuildTechPrototype;
using game::TechGift;
using game::TechTree;

constexpr int EnoughForToday = 166;
constexpr int GuildGold = static_cast<int>(game::PlayerDataKey::GuildCoin);

// With what the player has given.
game::GuildTechs TechsFor(Player& player, ::KeptGuild& guild) {
  ::GuildTechListResponse known = GuildToday(player).gifts();
  *known.mutable_tech() = guild.work().tech();
  return game::GuildTechs(known);
}

// A day's firewood is paid as soon as the guild can.
bool IsFireBurning(::KeptGuild& guild) {
  ::GuildWork& work = *guild.mutable_work();
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (now < work.burnsuntil()) return true;
  ::GuildResource& gold = ResourceOf(guild, GuildGold);
  const int price = TechsOf(guild).GetTechNeedGold();
  if (gold.count() < price) return false;
  gold.set_count(gold.count() - price);
  work.set_burnsuntil((now / Day + 1) * Day);
  return true;
}

const Answer tell(game::GuildTechInfoCommand, [](Player& player, const auto&, auto& reply) {
  ::KeptGuild& guild = GuildOf(player);
  reply = GuildToday(player).gifts();
  *reply.mutable_tech() = guild.work().tech();
  reply.set_techswitch(IsFireBurning(guild));
});

// --- Gifts ---

// 0 for a recipe that can't get better.
int CostOfNextLevel(const game::GuildTechs& techs, int id) {
  const auto* row = game::GetGuildTechLevelProto(id, techs.GetTechLvByID(id));
  return row && techs.IsTechUnlock(id) ? row->Cost : 0;
}

void AddExperience(::KeptGuild& guild, int id, ::GuildTech& reply) {
  const int needed = CostOfNextLevel(TechsOf(guild), id);
  auto& techs = *guild.mutable_work()->mutable_tech();
  const auto known = std::ranges::find(techs, id, &::GuildTech::id);
  ::GuildTech& tech = known == techs.end() ? *techs.Add() : *known;
  tech.set_id(id);
  tech.set_exp(tech.exp() + game::GuildTechs::ExperienceOfGift);
  if (tech.exp() >= needed) {
    tech.set_exp(tech.exp() - needed);
    tech.set_level(tech.level() + 1);
  }
  reply = tech;
}

// It makes the recipe better, and pays the giver and the guild.
void AddGift(Player& giver, ::KeptGuild& guild, const GuildTechPrototype& row,
             ::GuildTechUpgradeResponse& reply) {
  constexpr int moreGold = 14, worth = 10;  // a recipe
  const int64_t before = ResourceOf(guild, GuildGold).count();
  giver.GiveRewards(row.UpReward, reply);
  const auto gained = static_cast<float>(ResourceOf(guild, GuildGold).count() - before);
  ::GuildWork& work = *guild.mutable_work();
  const int scraped =
      work.scrapings() + engine::RoundToInt(gained * TechsOf(guild).GetTechDesParam(moreGold));
  work.set_scrapings(scraped % 100);
  if (scraped >= 100) giver.Give({::GUILD_RESOURCE, GuildGold, scraped / 100}, reply);

  AddExperience(guild, row.Id, *reply.mutable_tech());
  ::GuildMemberInfo& member = *FindMember(guild, giver.Uid());
  member.set_weekvalue(member.weekvalue() + worth);
  member.set_totalvalue(member.totalvalue() + worth);
}

void CountGift(TechTree tree, TechGift gift, ::GuildTechListResponse& today) {
  const bool isGold = gift == TechGift::Gold;
  if (tree == TechTree::Recipes)
    isGold ? today.set_tech2count(today.tech2count() + 1) : today.set_tech1count(today.tech1count() + 1);
  else
    isGold ? today.set_tech2freecount(today.tech2freecount() + 1)
           : today.set_tech1freecount(today.tech1freecount() + 1);
}

const Answer upgrade(game::GuildTechUpgradeCommand, [](Player& player, const auto& request, auto& reply) {
  ::KeptGuild& guild = GuildOf(player);
  const auto techs = TechsFor(player, guild);
  const GuildTechPrototype* row = game::GuildTechPrototypeDatas.Find(request.id());
  if (!row || request.count() != 1 || CostOfNextLevel(techs, row->Id) == 0) throw Refusal(Gone);
  const auto tree = static_cast<TechTree>(row->TimeType);
  const TechGift gift =
      request.type() == static_cast<int>(TechGift::Gold) ? TechGift::Gold : TechGift::Diamonds;
  if (techs.GiftsToday(tree, gift) >= game::GuildTechs::GiftsADay(gift)) throw Refusal(EnoughForToday);
  player.Pay(gift == TechGift::Gold ? row->UpCost2 : row->UpCost, reply);
  CountGift(tree, gift, *GuildToday(player).mutable_gifts());
  AddGift(player, guild, *row, reply);
});

// The recipe that inhabitants give to: the one that is learnt soonest.
const GuildTechPrototype* NextRecipe(const ::KeptGuild& guild) {
  const auto techs = TechsOf(guild);
  const GuildTechPrototype* next = nullptr;
  int least = 0;
  for (const GuildTechPrototype* row : game::GuildTechs::OfTree(TechTree::Recipes)) {
    const int cost = CostOfNextLevel(techs, row->Id), missing = cost - techs.GetTechExpByID(row->Id);
    if (cost == 0 || (next && missing >= least)) continue;
    next = row;
    least = missing;
  }
  return next;
}

// Each gives so often a day, while he is awake.
const Visit gifts([](Player& player, int64_t) {
  ::KeptGuild* guild = FindGuildOf(player);
  if (!guild) return;
  const int64_t now = game::TimeUtils::GetTimeMS();
  for (const auto& [aid, person] : Inhabitant::All()) {
    const int aDay = person.Row.Int("giftsADay");
    if (aDay == 0 || !person.IsAwake() || !FindMember(*guild, Player::UidOf(aid))) continue;
    int64_t& gaveAt = (*guild->mutable_work()->mutable_gaveat())[aid];
    const int64_t pause = Day / aDay;
    if (gaveAt == 0) gaveAt = now - pause;
    for (; gaveAt + pause <= now; gaveAt += pause) {
      ::GuildTechUpgradeResponse unread;
      const GuildTechPrototype* next = NextRecipe(*guild);
      if (next) AddGift(*player.Everybody.Find(aid), *guild, *next, unread);
    }
  }
});

}  // namespace

void BeginWeek(::KeptGuild& guild) {
  ::GuildWork& work = *guild.mutable_work();
  const int64_t week = WeekOf(game::TimeUtils::GetTimeMS()), before = work.week();
  if (week == before) return;
  work.set_week(week);
  if (before > 0)
    for (::GuildMemberInfo& member : *guild.mutable_hall()->mutable_members()) member.clear_weekvalue();
  auto& techs = *work.mutable_tech();
  techs.erase(std::remove_if(techs.begin(), techs.end(),
                             [](const ::GuildTech& tech) {
                               return game::GuildTechPrototypeDatas[tech.id()].TimeType ==
                                      static_cast<int>(TechTree::Spices);
                             }),
              techs.end());
}

game::GuildTechs TechsOf(const ::KeptGuild& guild) {
  ::GuildTechListResponse known;
  *known.mutable_tech() = guild.work().tech();
  return game::GuildTechs(known);
}

::GuildDay& GuildToday(Player& player) {
  auto& today = player.Kept<::GuildDay>();
  if (BeginsNewDay(today)) {
    today.clear_gifts();
    today.clear_fuel();
    today.clear_praised();
  }
  return today;
}

void AddTechs(Player& player, ::BattleStartResponse& reply) {
  ::KeptGuild* guild = FindGuildOf(player);
  if (guild && IsFireBurning(*guild)) *reply.mutable_tech() = guild->work().tech();
}

}  // namespace server
