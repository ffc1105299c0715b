#pragma once

#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/scene/Component.h"

namespace game {

enum class PlayerDataKey : int;

// What a red point can stand for.
ENUM(RedPointFunctionBranch, Null, HasNewUnreadMail, HasSignInRewardCanGet, HasSevenDayTaskCanGet, HasTenKey,
     HasDrawCardAD, HasMoncardReward, HasFreeShopItem, HasRelicCanUpgrade, HasLevelPassReward,
     HasStoryPassReward, HasHeroCanActiveEquip, HasEquipDiamondCanGet, HasActivity7DayReward,
     HasFragmentationSynthesis, HasWarTokenRewardReceive, HasNewHeroAdd, HasFirstNewHero, IsNewWarToken,
     HasNewLevelUp, IsHasMaxEnergyAd, IsHasTaskReceive, IsHasMainTaskReceive, IsHasDailyTaskReceive,
     IsHasNextChapterTask, IsHasFunnyBattleReward, IsHasActivityBattleCount, IsHasOfferAReward,
     IsHasStartOfferAReward, IsHasSignActivityRewardReceive, IsOfflineRewardMax, IsHasFunnyActivityDataCount,
     IsHasDailyActivityDataCount, IsHasCampActivityDataCount, IsHasBossActivityDataCount,
     IsHasArenaActivityDataCount, IsHasEndlessActivityDataCount, IsHasNewApplyFriend, IsHasNewChatMessage,
     IsHasNewChatMessageByUid, IsHasNewItemOrChooseBox, IsHasReceiveSeverCodeTask,
     IsHasReceiveServeCodeNewTask, IsHasReceiveServeCodeOldTask, IsHasNewTriggerTask,
     IsHasTriggerTaskReceive);

// When there is something new, in the .cpp file of the feature that knows:
//   const RedPointCondition newMail(RedPointFunctionBranch::HasNewUnreadMail, [] { return … });
// Of several for one branch, any is enough. They are asked while a player is logged in.
class RedPointCondition {
 public:
  RedPointCondition(RedPointFunctionBranch branch, bool (*holds)());
  // Of something that there are several of, such as friends: asked about one of them.
  RedPointCondition(RedPointFunctionBranch branch, bool (*holds)(int64_t instanceId));
  RedPointCondition(const RedPointCondition&) = delete;
};

class RedPointSystem {
 public:
  // All red points that stand for it look again, or those of one instance. They do so by themselves whenever
  // the player's model changes; this is for what the model doesn't hold, such as marks of what was looked at.
  static void SetIsShow(RedPointFunctionBranch branch, int64_t instanceId = 0);
  static bool Holds(RedPointFunctionBranch branch, int64_t instanceId = 0);
};

// The red point on a button or a tab. Its template names what it stands for:
//   { "template": "UI/RedPoint", "RedPointNode": { "Branches": ["HasNewUnreadMail"] } }
class RedPointNode final : public engine::Component {
 public:
  std::vector<RedPointFunctionBranch> Branches;
  FIELDS(Component, Branches)

  // For the row of one friend: his id.
  void SetInstanceId(int64_t instanceId);
  bool IsShow() const { return m_IsShow; }

  void OnEnable() override;
  void OnDisable() override;
  void OnLateUpdate() override;

 private:
  void OnModelChanged(PlayerDataKey) { m_IsStale = true; }
  void OnBranchChanged(RedPointFunctionBranch branch, int64_t instanceId);
  void Update();

  int64_t m_InstanceId = 0;
  bool m_IsShow = false;
  bool m_IsStale = false;  // looks again once in this frame, however much has changed
};

}  // namespace game
