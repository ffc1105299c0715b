/*
 * Declares the record of what the player has done: named counters, streaks of battles and ads, and
 * play time. The counters live in the HistoryTracking base under a TrackedInfoKey, while the
 * battle streaks and last results are members here. Play time needs StartRecodingPlayTime when the
 * player comes back and StopRecordingPlayTime when he leaves, or the time away is counted as well.
 */
#pragma once

#include <deque>

#include "model/HistoryTracking.h"

namespace game {

enum class ResourceType : int;

// Error names no counter. The two spending lookups return it for resources other than gold, gem
// and energy, so check for it before counting.
ENUM(TrackedInfoKey, Error = -1, BattlesSinceUpgrade, TotalBattlePlayed, TotalBattleWon, TotalGiftSent,
     PveWinDuringLeague, PvpWinDuringLeague, GoldSpend, GemSpend, EnergySpend, EnergyBattleSpend,
     MerchantSlotUnlocked, MerchantPurchanses, MerchantGoldSpend, MerchantGemSpend, MerchantEnergySpend,
     MerchantIAPSpend, QuestCompleted, QuestUnlocked, PVEStreak, PVPStreak, TotalPlayTime,
     MerchantRefreshCountBeforePurchase, BestLbRank, BestLeagueDivision, FarthestBattle, TotalInviteSent,
     TotalInviteAccepted, TotalVideoReq, TotalVideoWatched, TotalGachaUsed, TotalMerchantRefresh,
     TotalQuestAccelerate, TotalGiftClaimed, BattlePlayedBeforeLevelUp, PvePlayedDuringLeague,
     PvpPlayedDuringLeague, AdVideoRequestStreak, AdVideoWatchedStreak, TotalBootupTime,
     BattlesSinceUnlockWithUnlockable, TrainingCount, TrainingAccelCount, ChestOpenedCount,
     PvePlayedDuringSeason, PvpPlayedDuringSeason, PveWinDuringSeason, PvpWinDuringSeason, EnergyPotionSpend,
     TotalDailyRewardsClaimed, TotalCommonCardAdsWatched, TotalRareCardAdsWatched, TotalPVE2XAdsWatched,
     TotalPVP2XAdsWatched, TotalTrainingAdsWatched, TotalGoldPurchaseAdsWatched,
     TotalEnergyPurchaseAdsWatched, TotalDailyEvent2XAdsWatched);

// What the player has done on this device: PlayerData::Get().Record<PlayerHistoryTracking>().
class PlayerHistoryTracking : public HistoryTracking<TrackedInfoKey> {
 public:
  // Play time starts to run with the construction, even before StartRecodingPlayTime is called.
  PlayerHistoryTracking();

  // While the player looks at the game, its seconds count.
  void StartRecodingPlayTime();
  void StopRecordingPlayTime();
  // Not const, as it first adds the seconds since the last count. Calling it often doesn't count
  // them twice.
  int GetTotalPlayTime();

  // Positive for wins in a row, negative for losses.
  int PvEStreak = 0, PvPStreak = 0;
  // Changes streak and history together. Setting PvEStreak directly would leave the list of
  // results behind.
  void UpdatePVEWinStreak(bool isWon) { UpdateStreak(PvEStreak, m_PvEHistory, isWon); }
  void UpdatePVPWinStreak(bool isWon) { UpdateStreak(PvPStreak, m_PvPHistory, isWon); }
  void UpdateAdVideoReqStreak(bool success) { UpdateAdStreak(TrackedInfoKey::AdVideoRequestStreak, success); }
  void UpdateAdVideoWatchedStreak(bool watched) {
    UpdateAdStreak(TrackedInfoKey::AdVideoWatchedStreak, watched);
  }

  // `Error` for what is not counted.
  static TrackedInfoKey GetLifetimeSpendingKey(ResourceType type);
  static TrackedInfoKey GetLifetimeMerchantSpendingKey(ResourceType type);

  engine::Json ToJson() const;
  static PlayerHistoryTracking FromJson(const engine::Json& json);

 private:
  using Results = std::deque<bool>;  // of the last battles, the oldest first
  // Static, as it works only on the streak and list passed in, which must belong to the same kind
  // of battle.
  static void UpdateStreak(int& streak, Results& history, bool isWon);
  void UpdateAdStreak(TrackedInfoKey key, bool success);

  Results m_PvEHistory, m_PvPHistory;
  // Time before this moment is already in the total or was left out on purpose.
  double m_CountedUntil;  // real time
};

}  // namespace game
