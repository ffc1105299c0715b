#pragma once

#include "data/Table.h"

namespace game {

enum class AttackRange : int;
enum class MoveSpeed : int;
enum class Race : int;
struct PassiveBuff;
struct TableSource;
#define TABLE(name, number, Row, ...) struct Row;
#define OLD_TABLE(name, number, list, Row, ...) struct Row;
#include "data/DesignTables.inc"

// To read a row, include its header: ItemPrototype is in data/ItemPrototype.h.
struct DesignTables {
#define TABLE(name, number, Row, Key, container, rule) Table<Row, Key> container;
#define OLD_TABLE(name, number, list, Row, Key, container, rule) Table<Row, Key> container;
#include "data/DesignTables.inc"
};

// The static design of the game: items, units, battles … A lookup answers the table's own row, or none.
class DataTableManager : public DesignTables {
 public:
  enum class TDConfig : int;
  enum class Config : int;  // the older tables

  // The names of their documents.
  static std::string GetTDConfigFileName(TDConfig config);
  static std::string GetConfigFileName(Config config);

  // Once, when the data bundle is there; after a failure it can be tried again. A row that can't be read, or
  // a refused key, throws, and the tables behind it stay empty. So do tables without a document.
  void LoadConfigData();
  // Reads again the tables that may change while the game runs. Rows that their documents lack now stay.
  void ReloadConfigData();

  // Gifts of the server whose claim is not confirmed yet. They outlast the run.
  static std::vector<std::string> GetPendingClaimCalls();
  static void SavePendingClaimCalls(const std::vector<std::string>& claimIds);

  // --- By number: 0 is none ---
  const DailyPvePrototype* FindDailyPvePrototype(int id) const { return ById(DailyPveDatas, id); }
  const UpgradeStarPrototype* FindUpgradeStarPrototype(int star) const {
    return ById(UpgradeStarDatas, star);
  }
  const SystemPrototype* FindSystemPrototype(int id) const { return ById(SystemDatas, id); }
  const ResourcePrototype* FindResourcePrototype(int id) const { return ById(ResourceDatas, id); }
  const RewardPrototype* FindRewardPrototype(int id) const { return ById(RewardDatas, id); }
  const ItemPrototype* FindItemPrototype(int id) const { return ById(ItemDatas, id); }
  const EquipSkillPrototype* GetEquipSkillPrototype(int id) const { return ById(EquipSkillDatas, id); }
  const EquipPrototype* GetEquipPrototype(int id) const { return ById(EquipDatas, id); }
  const TaskPrototype* FindTaskPrototype(int id) const { return ById(TaskDatas, id); }
  const MainTaskPrototype* FindMainTaskPrototype(int id) const { return ById(MainTaskDatas, id); }
  const DailyTaskPrototype* FindDailyTaskPrototype(int id) const { return ById(DailyTaskDatas, id); }
  const BossLevelPrototype* FindBossLevelPrototype(int id) const { return ById(BossLevelDatas, id); }
  const BossRankPrototype* FindBossRankPrototype(int id) const { return ById(BossRankDatas, id); }
  const CampChallengePrototype* FindCampChallengePrototype(int id) const {
    return ById(CampChallengeDatas, id);
  }
  const CampChallengeBattlePrototype* FindCampChallengeBattlePrototype(int id) const {
    return ById(CampChallengeBattleDatas, id);
  }
  const FunnyChallengePrototype* FindFunnyChallengePrototype(int id) const {
    return ById(FunnyChallengeDatas, id);
  }
  const RelicPrototype* FindRelicPrototypeById(int id) const { return ById(RelicDatas, id); }
  const ShopGroupPrototype* FinShopGroupProto(int id) const { return ById(ShopGroupDatas, id); }
  const ShopItemPrototype* FinShopItemProto(int id) const { return ById(ShopItemDatas, id); }
  const GvGTimePrototype* FindGvGTimeProto(int id) const { return GvGTimeDatas.Find(id); }
  const GuildBattlePvPNoticePrototype* FindGuildBattlePvPNoticePrototypeById(int id) const {
    return GuildBattlePvPNoticePrototypeDatas.Find(id);
  }
  const PlayerLevelPrototype* GetPlayerLevelPrototype(int level) const { return PlayerLevels.Find(level); }
  // Levels below 1 and above 30 are those.
  const EquipGrowthPrototype* GetEquipGrowthPrototype(int level) const;

  // --- By name ---
  const UnitPrototype* FindUnitPrototype(std::string_view id) const { return Units.Find(id); }
  const UnitSkinPrototype* FindUnitSkinPrototype(std::string_view unitId) const {
    return UnitSkinDatas.Find(unitId);
  }
  const LevelCurve* GetLevelCurve(std::string_view id) const { return LevelCurves.Find(id); }
  const std::vector<PassiveBuff>* GetBuffTable(std::string_view id) const;
  const EscalatingCost* GetUnitCost(std::string_view id) const { return Costs.Find(id); }
  const CostPrototype* FindCostPrototype(std::string_view id) const { return CostDatas.Find(id); }
  const QuestTaskPrototype* FindQuestTask(std::string_view id) const { return QuestTasks.Find(id); }
  const ArmyPrototype* FindArmy(std::string_view id) const { return Armies.Find(id); }
  const EnemyAiPrototype* FindEnemyAi(std::string_view id) const { return EnemyAis.Find(id); }
  const MerchantItemPrototype* FindMerchantItem(std::string_view id) const { return MerchantItems.Find(id); }
  const MerchantSlotPrototype* FindMerchantSlot(std::string_view id) const { return MerchantSlots.Find(id); }
  const HintPool* FindHintPool(std::string_view id) const { return HintPools.Find(id); }
  const SeasonPrototype* FindSeason(std::string_view id) const { return Seasons.Find(id); }
  const SeasonPrototype* FindCurrentSeason() const { return nullptr; }  // the older league no longer has one
  const DivisionPrototype* FindLeagueDivision(std::string_view id) const { return LeagueDivisions.Find(id); }
  const DivisionTierPrototype* FindDivisionTier(std::string_view id) const { return DivisionTiers.Find(id); }
  const SquadSlotPrototype* FindSquadSlot(std::string_view id) const;
  const TrainingSlotPrototype* FindTrainingSlot(std::string_view id) const;
  const ResourceRatePrototype* FindResourceRate(std::string_view id) const { return ResourceRates.Find(id); }
  const MapPrototype* FindMapForPrototypeId(std::string_view id) const { return Maps.Find(id); }
  const GatePrototype* FindGateForPrototypeId(std::string_view id) const { return Gates.Find(id); }
  // "" is none.
  const RewardPoolPrototype* FindRewardPool(std::string_view id) const { return ByName(RewardPools, id); }
  const ChestPrototype* FindChest(std::string_view id) const { return ByName(Chests, id); }
  const PvEBattlePrototype* FindPveBattlePrototype(std::string_view id) const {
    return ByName(PvEBattles, id);
  }

  // --- Units ---
  // The same unit at another rarity; at its own when that is negative.
  const UnitPrototype* FindUnitPrototype(const UnitPrototype* unit, int rarity) const;
  const UnitPrototype* FindUnitPrototype(std::string_view id, int rarity) const;
  std::string FindUnitPrototypeId(const UnitPrototype* unit, int rarity) const;
  std::string FindUnitPrototypeId(std::string_view id, int rarity) const;
  std::string FindBaseIdOfUnitPrototype(std::string_view id) const;
  const UnitPrototype* FindBasePrototypeOfUnitPrototype(std::string_view id) const;
  const UnitPrototype* FindUnitPrototypeByIntBaseUnitId(int id) const;
  // The higher rarities of a unit, without its base row.
  std::vector<const UnitPrototype*> FindAllUnitPrototype(const UnitPrototype* unit) const;
  const UnitSkinPrototype* FindUnitSkinPrototype(int skinId) const;
  // What only this hero, or else units of its type, can wear.
  const EquipPrototype* GetEquipProtoByHeroBaseID(int heroBaseId) const;
  const OfflineHeroPrototype* FindOfflineHeroPrototype(int heroId, int star) const;

  // --- By other values: the first such row, or all of them ---
  const MapPrototype* FindMapForBattle(const std::string& battleId) const;
  const MapPrototype* FindNextMap(const MapPrototype* map) const;
  const CampChallengeBattlePrototype* FindCampChallengeBattlePrototype(int race, int floor) const;
  const FunnyChallengeBattlePrototype* FinFunnyChallengeBattlePrototype(int challenge, int floor) const;
  std::vector<const FunnyChallengeBattlePrototype*> FinFunnyChallengeBattlePrototypeList(int challenge) const;
  const TurntableLevelPrototype* GetTurntableLevelPrototypeByTypeAndLevel(int type, int level) const;
  const ADPrototype* FindADPrototypeByAdId(int adId) const;
  std::vector<const ChestPrototype*> GetStoreChests() const;
  std::vector<const ChestPrototype*> GetPvPChests(std::string_view templateName) const;
  std::vector<const FirstRechargePrototype*> GetFirstRechargeDataListByStage(int stage) const;
  std::vector<const WarTokenPrototype*> FindWarTokenPrototypeList(int stage) const;
  std::vector<const SignInPrototype*> FindSignInPrototypeListFromRound(int round) const;
  // The first one that needs at least so many points and is not claimed.
  const SocialRewardPrototype* FindNextSocialReward(int points,
                                                    const std::vector<std::string>& claimed) const;
  const DivisionPrototype* FindDivisionByRank(int rank) const;
  // Where players begin: the highest rank.
  const DivisionPrototype* FindIntroLeague() const;
  std::vector<const DivisionTierPrototype*> FindTiersInDivision(std::string_view divisionId) const;
  const GvGTimePrototype* FindGvGTimeProtoByCount(int guildCount) const;
  std::vector<const GuildBattlePvPRewardPrototype*> FindGuildBattlePvPRewardPrototypeListByType(
      int type) const;

 private:
  template <class Row>
  static const Row* ById(const Table<Row>& table, int id) {
    return id == 0 ? nullptr : table.Find(id);
  }
  template <class Row>
  static const Row* ByName(const Table<Row, std::string>& table, std::string_view id) {
    return id.empty() ? nullptr : table.Find(id);
  }

  std::vector<TableSource> Sources();
  void Load(const std::vector<TableSource>& sources);
  void CompleteUnits();

  bool m_IsLoaded = false;
  AnyTable m_Unused;  // of documents that come with the others
};

enum class DataTableManager::TDConfig : int {
#define TABLE(name, number, ...) name = number,
#define UNUSED_TABLE(name, number) name = number,
#include "data/DesignTables.inc"
};

enum class DataTableManager::Config : int {
#define OLD_TABLE(name, number, ...) name = number,
#define UNUSED_OLD_TABLE(name, number) name = number,
#include "data/DesignTables.inc"
};

}  // namespace game
