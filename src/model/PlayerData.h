#pragma once

#include <map>
#include <string>
#include <typeindex>

#include "battle/sim/BattleId.h"
#include "engine/core/Event.h"
#include "engine/core/OrderedMap.h"
#include "model/BaseData.h"
#include "model/PlayerDataKey.h"
#include "protocol/MessageList.h"

class BuffInfo;
class ChooseBox;
class Cost;
class CostList;
class EquipInfo;
class Hero;
class HeroSkinInfo;
class Init;
class Item;
class RelicInfo;
class Resource;
class RewardList;
class StoryInfo;

namespace game {

enum class EPlayerSettingKey : int;
enum class FormationType : int;
enum class ResourceType : int;
struct ChapterData;
struct ChooseBoxData;
struct EquipData;
struct FormationData;
struct HeroData;
struct ItemData;
struct LevelData;
struct Price;
struct PrivilegeData;
struct RelicSuitData;
struct ResourceData;
struct SkinData;
struct TaskProgress;

// Closed, as nearly all files include it: what a new feature keeps of the player is a Record of its own.
// The player who is logged in: what the server told at login, kept up to date by its replies and pushes. Each
// part has a .cpp file of its own. Screens may keep the records that they got, and see them change.
//   PlayerData::Get().GetItemCount(5001)
//   PlayerData::Get().Record<PlayerBounty>().Level
class PlayerData final : public UniqueData {
  template <class Key, class T>
  using Records = engine::OrderedMap<Key, std::shared_ptr<T>>;

 public:
  // Throws before the first login. Who may come earlier asks DataManager::NativePlayerData.
  static PlayerData& Get();

  // None, with an error in the log, when the message holds no player.
  static std::unique_ptr<PlayerData> BuildAPlayerData(const ::Init& state);
  // From a later login; false when it is not this player's. What the server has no more goes.
  bool RefreshPlayerData(const ::Init& state);
  ~PlayerData();

  // What the server told a feature: any class of its own, made when first asked for, filled by a LoginStep.
  // What ticks or listens is a Singleton instead.
  template <class T>
  T& Record() {
    auto& record = m_Records[typeid(T)];
    if (!record) record = std::make_shared<T>();
    return *static_cast<T*>(record.get());
  }

  // --- Who it is: PlayerData.cpp ---
  int64_t Aid() const { return m_Aid; }
  const std::string& Nickname() const { return m_Nickname; }
  void SetNickname(const std::string& name);
  int PlayerIcon = 0;
  bool IsShowGiftCode = false;                         // the settings offer gift codes
  bool IsShowEvaluation = false;                       // the game may ask for a rating in the store
  int64_t ServerTime() const { return m_ServerTime; }  // at the first login of this run

  // --- Changes: PlayerData.cpp ---
  // Listeners are told which key has changed, and read the new state from here. Those of one key come first.
  using ChangeEvent = engine::Event<PlayerDataKey>;
  ChangeEvent& OnPlayerDataChanged(PlayerDataKey key) { return m_OnKeyChanged[key]; }
  ChangeEvent OnPlayerDataChangedAny;
  void InvokeOnPlayerDataChanged(PlayerDataKey key);

  // --- Currencies and costs: PlayerCurrencies.cpp ---
  // Throws when the key is no currency.
  ResourceData& Resource(PlayerDataKey key);
  int64_t GetAmount(PlayerDataKey key) const;
  int MaxPhysical() const;
  static int UsualStamina();  // its limit without perks
  // The server's present amount of a currency; other numbers change nothing.
  void SetPlayerDataByKey(const ::Resource& resource);
  // A currency of which only the new number is known.
  void SetPlayerDataByKey(PlayerDataKey key, int64_t count);

  // What a reply says that the player has paid. It counts towards tasks.
  void SpendPlayerRes(const ::CostList& costs);
  // What was paid, but counts for no task.
  void OnUseCostList(const ::CostList& costs);
  // Without tasks and stamina: the level has risen meanwhile, and with it the stamina.
  void OnUseCostListSpecial(const ::CostList& costs);
  // Prices of the older cards can't be paid any more. All others are a Price.
  static bool CanConsumeResource(ResourceType, int) { return false; }

  // --- Level: PlayerLevel.cpp ---
  int PlayerLevel() const { return m_PlayerLevel; }
  int64_t PlayerExp() const { return m_PlayerExp; }  // within the level
  void SetPlayerLevel(int level, int64_t exp);
  float PlayerLevelProgress() const;  // from 0 to 1
  bool HasLeveledUp() const;
  static int GetXPToLevelAt(int level);                   // from there to the next one; 0 when there is none
  int PlayerOldLevel = 0;                                 // the last one that the player was congratulated on
  int SweepBeforeLevel = 0;                               // when the last sweep was asked for
  std::shared_ptr<const ::RewardList> LastUpLevelReward;  // none before the first
  // The formations' heroes show again that they can be levelled up.
  void OnSetNewLevelUp();

  // --- Story: PlayerStory.cpp ---
  void LoadPlayerLevelList(const ::Init& state);
  // What a battle has changed.
  void UpdateLevelInfo(const Messages<::StoryInfo>& stages);
  std::vector<std::shared_ptr<ChapterData>> ChapterList() const;  // by number
  // None when the player has not come so far.
  std::shared_ptr<ChapterData> GetChapterDataById(int chapter) const;
  std::shared_ptr<LevelData> GetLevelById(int chapter, int area, int stage) const;
  int CurChapterID = 1;     // the one on the story map
  int CurMaxChapterID = 1;  // the highest one reached
  // The stage to be played next; with all stages of the chapter won, its last one.
  BattleId PlayerFarestBattleID() const;
  int NextChapterID() const;
  int UnLockNextChapterNeedStar() const;
  int GetTarChapterStar(int chapter) const;
  int TotalStar() const;
  // The last stage won, until the main screen has shown what it opened.
  std::shared_ptr<const ::StoryInfo> WinStoryInfo;
  // Told the name of the feature (FunctionType) that a stage has opened.
  engine::Event<const std::string&> OnFunctionUnlock;

  // --- Hero cards, towers and soldiers included: PlayerHeroes.cpp ---
  void LoadPlayerHeroList(const ::Init& state);
  const Records<int64_t, HeroData>& HeroDic() const { return m_HeroDic; }
  std::shared_ptr<HeroData> GetPlayerHero(int64_t uuid) const { return m_HeroDic.ValueOr(uuid, nullptr); }
  std::vector<std::shared_ptr<HeroData>> GetPlayerHerosByConfigID(const std::string& heroId) const;
  // A new card joins the main formation if there is room.
  void UpdateHero(const ::Hero& card);
  void DeleteHarbinger(int64_t uuid);
  // If there is room for a new card.
  void JoinMainFormation(const HeroData& card);
  // The kinds that the player has ever had, by IntBaseUnitId, and those whose first reward was taken.
  const std::vector<int>& HasHeroIdList() const { return m_HasHeroIdList; }
  const std::vector<int>& ReceiveHeroIdList() const { return m_ReceiveHeroIdList; }
  void OnUpdateReceiveHeroIdList(int heroId);
  int GetAllHeroCount() const;                 // how many kinds there are
  int64_t PlayerAvatarUUId() const;            // the card of his portrait
  int BuyCount() const { return m_BuyCount; }  // how often the bag was extended
  void OnUpdateBuyCount(int count);
  int MaxBagCount() const;
  static int BagPlaces(int extensions);  // without those that a privilege adds
  bool HasEnoughHeroBagCount(int needCount) const;

  // --- Items, hero boxes and equipment: PlayerItems.cpp, PlayerEquips.cpp ---
  void LoadPlayerItemList(const ::Init& state);
  const Records<int64_t, ItemData>& ItemDic() const { return m_ItemDic; }
  std::vector<std::shared_ptr<ItemData>> ItemList() const;  // by item
  int64_t GetItemCount(int itemId) const;
  // The server's present state of a stack, or of the first stack of an item.
  void UpdateItem(const ::Item& item);
  void UpdateItem(int itemId, int64_t totalCount);

  void LoadChooseBoxData(const ::Init& state);
  void HandleChooseBoxData(const ::ChooseBox& box);
  void UpdateChooseBoxData(int boxId, int64_t totalCount);
  std::vector<std::shared_ptr<ChooseBoxData>> GetAllChooseBoxData() const;  // without empty ones
  std::shared_ptr<ChooseBoxData> GetChooseBoxData(int boxId) const {
    return m_ChooseBoxDic.ValueOr(boxId, nullptr);
  }

  void LoadPlayerEquipList(const ::Init& state);
  const Records<int, EquipData>& EquipDic() const { return m_EquipDic; }
  std::shared_ptr<EquipData> GetEquipData(int equipId) const { return m_EquipDic.ValueOr(equipId, nullptr); }
  void UpdateEquip(const ::EquipInfo& equip);
  // Whose first reward was taken.
  const std::vector<int>& ReceiveEquipIdList() const { return m_ReceiveEquipIdList; }
  void OnUpdateReceiveEquipIdList(int equipId);

  // --- Relics and skins: PlayerRelics.cpp, PlayerSkins.cpp ---
  void LoadPlayerRelicData(const ::Init& state);
  // One for each row of the table, whether or not the player has relics of it.
  const Records<int, RelicSuitData>& RelicSuitDic() const { return m_RelicSuitDic; }
  void UpdateRelic(const ::RelicInfo& relic);
  void OnUpdateRelicSuitDataCount();
  int GetAllUnlockRelicCount() const;
  int GetAllUnlockAndLockRelicCount() const;
  int GetAllRelicCount() const;
  int GetRelicTotalLevel() const;
  int GetRelicTotalStar() const;
  std::vector<int> GetAllUnlockSkill() const;
  int RelicResetCount = 0;
  Price GetRelicResetCost() const;

  void LoadPlayerSkinData(const ::Init& state);
  void UpdateSkinData(const ::HeroSkinInfo& skins);
  std::shared_ptr<SkinData> GetSkinDataById(const std::string& heroId) const {
    return m_SkinDataDic.ValueOr(heroId, nullptr);
  }
  bool IsPlayerHasSkin(int skinId) const;

  // --- Formations: PlayerFormations.cpp ---
  void LoadPlayerFormation(const ::Init& state);
  // The main ones by index: 1, 2 and 3.
  const Records<int, FormationData>& Formation() const { return m_FormationMap; }
  // The main one that a card is in, or -1.
  int GetSquadIndex(int64_t heroUuid) const;
  // The one last saved on this device for another kind of battle. Kinds and groups are those of
  // SavedFormation.
  std::shared_ptr<FormationData> ModeFormation(EPlayerSettingKey kind, int group = 0);
  // The one for that battle; none for those of the story and of the guild war.
  std::shared_ptr<FormationData> ModeFormation(const BattleId& battle);
  // Reads it again, after it was saved.
  void OnLoadModeFormation(EPlayerSettingKey kind, int group = 0);
  std::shared_ptr<FormationData> ArenaDefFormation;
  void LoadArenaDefFormation(const std::vector<int64_t>& heroUuids);
  // Sends the formation of that kind to the server.
  void SaveFormation(FormationType type);
  // The battle that is being prepared or fought.
  BattleId CurBattleId;

  // --- Privileges: PlayerPrivileges.cpp ---
  // None when the player does not have it.
  std::shared_ptr<PrivilegeData> GetPrivilegeData(int id) const {
    return m_PrivilegeDataDic.ValueOr(id, nullptr);
  }
  // Its first parameter while it is in force, otherwise 0.
  int PrivilegeBonus(int id) const;
  void UpdatePrivilege(const ::BuffInfo& privilege);
  // Replaces or adds one that ends at that time of the server.
  void UpdateLocalPrivilege(int id, int64_t endTime);
  // Faster battles, and battles that fight themselves: bought once, they never end.
  void OnUpdateSpeedUpAndAiPrivilegeData();
  // A battle was fought, which uses up those that are counted.
  void OnRefreshPrivilege();

  // --- Tasks ---
  // Whoever makes progress towards a task reports it: player.OnUpdateTaskCount({ETaskType::BattleStory, 1}).
  engine::Event<const TaskProgress&> OnUpdateTaskCount;

 private:
  explicit PlayerData(const ::Init& state);

  void UpdateStage(const ::StoryInfo& stage);
  void AnnounceUnlock(const std::string& feature);
  void UseCost(const ::Cost& cost);
  // Answers the card if it is new.
  std::shared_ptr<HeroData> UpdateOrAddHero(const ::Hero& card);

  std::map<std::type_index, std::shared_ptr<void>> m_Records;
  std::map<PlayerDataKey, ChangeEvent> m_OnKeyChanged;

  int64_t m_Aid = 0;
  std::string m_Nickname;
  int64_t m_ServerTime = 0;
  int m_PlayerLevel = 0;
  int64_t m_PlayerExp = 0;
  Records<PlayerDataKey, ResourceData> m_Resources;

  Records<int, ChapterData> m_ChapterDic;
  Records<int64_t, HeroData> m_HeroDic;
  std::vector<int> m_HasHeroIdList, m_ReceiveHeroIdList;
  int m_BuyCount = 0;
  Records<int64_t, ItemData> m_ItemDic;
  Records<int, ChooseBoxData> m_ChooseBoxDic;
  Records<int, EquipData> m_EquipDic;
  std::vector<int> m_ReceiveEquipIdList;
  Records<int, RelicSuitData> m_RelicSuitDic;
  Records<std::string, SkinData> m_SkinDataDic;
  Records<int, FormationData> m_FormationMap;
  Records<std::pair<EPlayerSettingKey, int>, FormationData> m_ModeFormations;
  Records<int, PrivilegeData> m_PrivilegeDataDic;
};

}  // namespace game
