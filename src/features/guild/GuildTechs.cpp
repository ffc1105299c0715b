/*
 * Holds the levels, experience and daily gifts of the guild's techs and derives from them what is
 * unlocked, what a tech yields and whether a gift is possible. A getAll reply replaces the whole
 * record, while an upgrade reply changes one tech and one counter. The player's progress lives in
 * m_Techs and m_GiftsToday; needs, prices and effects come from the prototype tables. An id
 * missing from either map counts as zero, so a default record answers every question about
 * progress.
 */
#include "features/guild/GuildTechs.h"

#include "battle/sim/GuildTechLevelPrototype.h"
#include "data/SystemPrototype.h"
#include "features/guild/GuildCommands.h"
#include "features/guild/GuildTechCostPrototype.h"
#include "features/guild/GuildTechPrototype.h"
#include "guildTech.pb.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/RewardManager.h"

namespace game {

// Assigns a new record rather than merging, so a tech that the reply leaves out falls back to
// level 0.
const Command<Nothing, GuildTechListResponse> GuildTechInfoCommand("guildTech.getAll", [](const auto& reply) {
  GuildTechs::Get() = GuildTechs(reply);
});
const Command<GuildTechUpgradeRequest, GuildTechUpgradeResponse> GuildTechUpgradeCommand(
    "guildTech.upgrade", [](const auto& request, const auto& reply) {
      // Booked from the request, because the reply is not asked for the count. It happens even if
      // the reply carries no tech.
      GuildTechs::Get().UpdateDonateCount(request);
      if (reply.has_tech()) GuildTechs::Get().UpdateOneGuildTechInfo(reply.tech());
      RewardManager::HandleRewardList(reply.reward());
      GuildInfoCommand.Fetch();  // where it is counted who gives how much
    });

GuildTechs& GuildTechs::Get() {
  return PlayerData::Get().Record<GuildTechs>();
}

GuildTechs::GuildTechs(const ::GuildTechListResponse& techs) : m_IsFireBurning(techs.techswitch()) {
  using enum TechTree;
  using enum TechGift;
  // The 1 and 2 in the field names agree with the values of TechGift, and the counters with "free"
  // in their names belong to Spices.
  m_GiftsToday = {{{Recipes, Diamonds}, techs.tech1count()},
                  {{Recipes, Gold}, techs.tech2count()},
                  {{Spices, Diamonds}, techs.tech1freecount()},
                  {{Spices, Gold}, techs.tech2freecount()}};
  for (const ::GuildTech& tech : techs.tech()) m_Techs.emplace(tech.id(), Progress{tech.level(), tech.exp()});
}

std::vector<const GuildTechPrototype*> GuildTechs::OfTree(TechTree tree) {
  return GuildTechPrototypeDatas.FindAll(
      [tree](const GuildTechPrototype& row) { return row.TimeType == static_cast<int>(tree); });
}

GuildTechs::Progress GuildTechs::Of(int id) const {
  const auto found = m_Techs.find(id);
  // Looks without inserting, as a const method must. An unknown id yields level 0 and experience
  // 0.
  return found == m_Techs.end() ? Progress() : found->second;
}

int GuildTechs::GetTechLvByID(int id) const {
  return Of(id).Level;
}

int GuildTechs::GetTechExpByID(int id) const {
  return Of(id).Exp;
}

bool GuildTechs::IsTechUnlock(int id) const {
  const GuildTechPrototype* row = GuildTechPrototypeDatas.Find(id);
  // An id without a row stays locked, while a tech that needs nothing is unlocked at once. Only
  // direct needs are checked, not what those need in turn.
  return row && std::ranges::all_of(row->NeedLast, [this](const LevelParam& needed) {
           return GetTechLvByID(needed.Id) >= needed.Level;
         });
}

float GuildTechs::GetTechDesParam(int id, int above) const {
  constexpr int mana = 1, milliseconds = 2;  // all others are tenths of a percent
  // A level without a row, such as one above the highest, yields 0 in the next line.
  const GuildTechLevelPrototype* row = GetGuildTechLevelProto(id, GetTechLvByID(id) + above);
  if (!row || row->Param.empty()) return 0;
  const auto value = static_cast<float>(row->Param[0]);
  // A stored 35 becomes 35 for mana, 0.035 for milliseconds and 3.5 for the rest.
  return row->Type == mana ? value : value * (row->Type == milliseconds ? 0.001f : 0.1f);
}

int64_t GuildTechs::PriceInShop(int64_t listed) const {
  constexpr int dinnerBill = 15;
  // The effect is a discount in percent, and the result is rounded up. A stored 50 means 5
  // percent, so a listed price of 30 becomes 28.5 and then 29.
  return static_cast<int64_t>(
      std::ceil((1 - GetTechDesParam(dinnerBill) * 0.01f) * static_cast<float>(listed)));
}

int GuildTechs::GetTechTotalLevel() const {
  int sum = 0;
  // Spices are left out, so they do not raise the cost of firewood either.
  for (const GuildTechPrototype* row : OfTree(TechTree::Recipes)) sum += GetTechLvByID(row->Id);
  return sum;
}

int GuildTechs::GetTechNeedGold() const {
  const auto& rows = GuildTechCostPrototypeDatas;
  // Without this, Size() - 1 below would point before the first row.
  if (rows.IsEmpty()) return 0;
  // Rows are found by total level, capped at the id of the last row: if that is 60, a total of 70
  // costs as much as 60. This relies on the last row having the highest id.
  const auto* today = rows.Find(std::min(GetTechTotalLevel(), rows.At(rows.Size() - 1).Id));
  return today ? today->CostGuildgold : 0;
}

int GuildTechs::GiftsToday(TechTree tree, TechGift gift) const {
  const auto found = m_GiftsToday.find({tree, gift});
  return found == m_GiftsToday.end() ? 0 : found->second;
}

int GuildTechs::GiftsADay(TechGift gift) {
  constexpr int limits = 82;
  // One system row holds both limits, diamonds at index 0 and gold at index 1.
  return SystemPara(limits, gift == TechGift::Diamonds ? 0 : 1);
}

Refusal GuildTechs::WhyNotGive(const GuildTechPrototype& tech, TechGift gift) const {
  const bool isGold = gift == TechGift::Gold;
  // Takes the gift as a parameter, since the refusal of diamonds also asks about gold.
  auto isEnough = [&](TechGift one) {
    return GiftsToday(static_cast<TechTree>(tech.TimeType), one) >= GiftsADay(one);
  };
  // The daily limit is checked before the price. Once diamonds are used up, the message depends on
  // whether gold can still be given today.
  if (isEnough(gift))
    return isGold                     ? "Guild/Tech/ReachGoldMax"
           : isEnough(TechGift::Gold) ? "Error/166"
                                      : "Guild/Tech/ReachDiaMax";
  return Price(isGold ? tech.UpCost2 : tech.UpCost).WhyNotPay(WhenShort::OfferShop);
}

void GuildTechs::UpdateOneGuildTechInfo(const ::GuildTech& tech) {
  // Adds the tech if it was not known, and otherwise overwrites its level and experience together.
  m_Techs[tech.id()] = {tech.level(), tech.exp()};
}

void GuildTechs::UpdateDonateCount(const ::GuildTechUpgradeRequest& gift) {
  // The request names only the tech, so its tree has to come from the table; without a row nothing
  // is counted. A counter not yet in the map starts at 0, so a first gift makes it 1.
  if (const GuildTechPrototype* row = GuildTechPrototypeDatas.Find(gift.id()))
    m_GiftsToday[{static_cast<TechTree>(row->TimeType), static_cast<TechGift>(gift.type())}] += gift.count();
}

}  // namespace game
