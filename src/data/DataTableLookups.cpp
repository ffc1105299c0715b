#include "battle/sim/BuffTablePrototype.h"
#include "battle/sim/UnitPrototype.h"
#include "data/DataTableManager.h"
#include "features/cardup/EquipPrototype.h"
#include "features/cardup/UnitSkinPrototype.h"
#include "features/events/OfflineHeroPrototype.h"
#include "features/events/SignInPrototype.h"
#include "features/events/WarTokenPrototype.h"
#include "features/gacha/ChestPrototype.h"
#include "features/gacha/TurntableLevelPrototype.h"
#include "features/gatemaps/MapPrototype.h"
#include "features/gatemaps/SquadSlotPrototype.h"
#include "features/gatemaps/TrainingSlotPrototype.h"
#include "features/guildwar/GuildBattlePvPRewardPrototype.h"
#include "features/guildwar/GvGTimePrototype.h"
#include "features/modes/CampChallengeBattlePrototype.h"
#include "features/modes/FunnyChallengeBattlePrototype.h"
#include "features/pvp/DivisionPrototype.h"
#include "features/pvp/DivisionTierPrototype.h"
#include "features/shop/FirstRechargePrototype.h"
#include "features/social/SocialRewardPrototype.h"
#include "platform/ADPrototype.h"

namespace game {

namespace {

bool Holds(const auto& list, const auto& value) {
  return std::find(list.begin(), list.end(), value) != list.end();
}

}  // namespace

const EquipGrowthPrototype* DataTableManager::GetEquipGrowthPrototype(int level) const {
  return EquipGrowthDatas.Find(std::clamp(level, 1, 30));
}

const std::vector<PassiveBuff>* DataTableManager::GetBuffTable(std::string_view id) const {
  const BuffTablePrototype* table = BuffTables.Find(id);
  return table ? &table->Buffs : nullptr;
}

const SquadSlotPrototype* DataTableManager::FindSquadSlot(std::string_view id) const {
  return SquadSlots.FindFirst([&](const SquadSlotPrototype& slot) { return slot.Id == id; });
}

const TrainingSlotPrototype* DataTableManager::FindTrainingSlot(std::string_view id) const {
  return TrainingSlots.FindFirst([&](const TrainingSlotPrototype& slot) { return slot.Id == id; });
}

// --- Units ---

const UnitPrototype* DataTableManager::FindUnitPrototype(const UnitPrototype* unit, int rarity) const {
  if (!unit || rarity < 0 || unit->Rarity == rarity) return unit;
  const UnitPrototype* base = unit->BaseUnitPrototype;
  if (!base || base->Rarity == rarity) return base;
  return Units.FindFirst(
      [&](const UnitPrototype& other) { return other.Rarity == rarity && other.BaseUnit == base->Id; });
}

const UnitPrototype* DataTableManager::FindUnitPrototype(std::string_view id, int rarity) const {
  return FindUnitPrototype(FindUnitPrototype(id), rarity);
}

std::string DataTableManager::FindUnitPrototypeId(const UnitPrototype* unit, int rarity) const {
  const UnitPrototype* found = FindUnitPrototype(unit, rarity);
  return found ? found->Id : "";
}

std::string DataTableManager::FindUnitPrototypeId(std::string_view id, int rarity) const {
  return FindUnitPrototypeId(FindUnitPrototype(id), rarity);
}

std::string DataTableManager::FindBaseIdOfUnitPrototype(std::string_view id) const {
  const UnitPrototype* unit = FindUnitPrototype(id);
  return unit ? unit->BaseUnitId() : "";
}

const UnitPrototype* DataTableManager::FindBasePrototypeOfUnitPrototype(std::string_view id) const {
  const UnitPrototype* unit = FindUnitPrototype(id);
  return unit ? unit->BaseUnitPrototype : nullptr;
}

const UnitPrototype* DataTableManager::FindUnitPrototypeByIntBaseUnitId(int id) const {
  if (id == 0) return nullptr;
  return Units.FindFirst([&](const UnitPrototype& unit) { return unit.IntBaseUnitId == id; });
}

std::vector<const UnitPrototype*> DataTableManager::FindAllUnitPrototype(const UnitPrototype* unit) const {
  if (!unit || !unit->BaseUnitPrototype) return {};
  return Units.FindAll(
      [&](const UnitPrototype& other) { return other.BaseUnit == unit->BaseUnitPrototype->Id; });
}

const UnitSkinPrototype* DataTableManager::FindUnitSkinPrototype(int skinId) const {
  if (skinId == 0) return nullptr;
  return UnitSkinDatas.FindFirst(
      [&](const UnitSkinPrototype& unit) { return Holds(unit.SkinIdList, skinId); });
}

const EquipPrototype* DataTableManager::GetEquipProtoByHeroBaseID(int heroBaseId) const {
  if (heroBaseId == 0) return nullptr;
  const EquipPrototype* own = EquipDatas.FindFirst([&](const EquipPrototype& equip) {
    return equip.ExclusiveType == 2 && Holds(equip.ExclusivePara, heroBaseId);
  });
  const UnitPrototype* unit = FindUnitPrototypeByIntBaseUnitId(heroBaseId);
  if (own || !unit) return own;
  return EquipDatas.FindFirst([&](const EquipPrototype& equip) {
    return equip.ExclusiveType == 1 && !equip.ExclusivePara.empty() &&
           equip.ExclusivePara[0] == static_cast<int>(unit->UnitType);
  });
}

const OfflineHeroPrototype* DataTableManager::FindOfflineHeroPrototype(int heroId, int star) const {
  if (heroId == 0 || star == 0) return nullptr;
  return OfflineHeroDatas.FindFirst(
      [&](const OfflineHeroPrototype& hero) { return hero.HeroId == heroId && hero.HeroStar == star; });
}

// --- By other values ---

const MapPrototype* DataTableManager::FindMapForBattle(const std::string& battleId) const {
  return Maps.FindFirst([&](const MapPrototype& map) { return Holds(map.Battles, battleId); });
}

const MapPrototype* DataTableManager::FindNextMap(const MapPrototype* map) const {
  for (int i = 1; i < Maps.Size(); ++i)
    if (&Maps.At(i - 1) == map) return &Maps.At(i);
  return nullptr;
}

const CampChallengeBattlePrototype* DataTableManager::FindCampChallengeBattlePrototype(int race,
                                                                                       int floor) const {
  return CampChallengeBattleDatas.FindFirst([&](const CampChallengeBattlePrototype& battle) {
    return battle.Race == race && battle.Floor == floor;
  });
}

const FunnyChallengeBattlePrototype* DataTableManager::FinFunnyChallengeBattlePrototype(int challenge,
                                                                                        int floor) const {
  if (challenge == 0) return nullptr;
  return FunnyChallengeBattleDatas.FindFirst([&](const FunnyChallengeBattlePrototype& battle) {
    return battle.Type == challenge && battle.Floor == floor;
  });
}

std::vector<const FunnyChallengeBattlePrototype*> DataTableManager::FinFunnyChallengeBattlePrototypeList(
    int challenge) const {
  if (challenge == 0) return {};
  return FunnyChallengeBattleDatas.FindAll(
      [&](const FunnyChallengeBattlePrototype& battle) { return battle.Type == challenge; });
}

const TurntableLevelPrototype* DataTableManager::GetTurntableLevelPrototypeByTypeAndLevel(int type,
                                                                                          int level) const {
  return TurntableLevelPrototypeDatas.FindFirst(
      [&](const TurntableLevelPrototype& row) { return row.TowerId == type && row.Level == level; });
}

const ADPrototype* DataTableManager::FindADPrototypeByAdId(int adId) const {
  if (adId == 0) return nullptr;
  return AdDatas.FindFirst([&](const ADPrototype& ad) { return ad.AdId == adId; });
}

std::vector<const ChestPrototype*> DataTableManager::GetStoreChests() const {
  return Chests.FindAll([](const ChestPrototype& chest) { return chest.Location == ChestLocation::store; });
}

std::vector<const ChestPrototype*> DataTableManager::GetPvPChests(std::string_view templateName) const {
  return Chests.FindAll([&](const ChestPrototype& chest) {
    return chest.Location == ChestLocation::pvp && chest.Template == templateName;
  });
}

std::vector<const FirstRechargePrototype*> DataTableManager::GetFirstRechargeDataListByStage(
    int stage) const {
  return FirstRechargePrototypeDatas.FindAll(
      [&](const FirstRechargePrototype& goal) { return goal.Stage == stage; });
}

std::vector<const WarTokenPrototype*> DataTableManager::FindWarTokenPrototypeList(int stage) const {
  if (stage == 0) return {};
  return WarTokenDatas.FindAll([&](const WarTokenPrototype& level) { return level.Stage == stage; });
}

std::vector<const SignInPrototype*> DataTableManager::FindSignInPrototypeListFromRound(int round) const {
  if (round == 0) return {};
  return SignInDatas.FindAll([&](const SignInPrototype& day) { return day.Round == round; });
}

const SocialRewardPrototype* DataTableManager::FindNextSocialReward(
    int points, const std::vector<std::string>& claimed) const {
  return SocialRewards.FindFirst([&](const SocialRewardPrototype& reward) {
    return !Holds(claimed, reward.Id) && reward.SpForReward >= points;
  });
}

const DivisionPrototype* DataTableManager::FindDivisionByRank(int rank) const {
  return LeagueDivisions.FindFirst([&](const DivisionPrototype& division) { return division.Rank == rank; });
}

const DivisionPrototype* DataTableManager::FindIntroLeague() const {
  const DivisionPrototype* highest = nullptr;
  for (const DivisionPrototype& division : LeagueDivisions)
    if (division.Rank > (highest ? highest->Rank : 0)) highest = &division;
  return highest;
}

std::vector<const DivisionTierPrototype*> DataTableManager::FindTiersInDivision(
    std::string_view divisionId) const {
  return DivisionTiers.FindAll(
      [&](const DivisionTierPrototype& tier) { return tier.DivisionId == divisionId; });
}

const GvGTimePrototype* DataTableManager::FindGvGTimeProtoByCount(int guildCount) const {
  return GvGTimeDatas.FindFirst(
      [&](const GvGTimePrototype& phase) { return phase.GuildCount == guildCount; });
}

std::vector<const GuildBattlePvPRewardPrototype*>
DataTableManager::FindGuildBattlePvPRewardPrototypeListByType(int type) const {
  return GuildBattlePvPRewardPrototypeDatas.FindAll(
      [&](const GuildBattlePvPRewardPrototype& reward) { return reward.Type == type; });
}

}  // namespace game
