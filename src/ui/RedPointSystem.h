#pragma once

#include <vector>

#include "engine/core/EnumTable.h"
#include "ui/Refreshed.h"

namespace game {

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
// Of several for one branch, any is enough. They are asked while a player is logged in: whenever something of
// his changes, and once a second.
class RedPointCondition {
 public:
  RedPointCondition(RedPointFunctionBranch branch, bool (*holds)());
  // Of something that there are several of, such as friends: asked about one of them.
  RedPointCondition(RedPointFunctionBranch branch, bool (*holds)(int64_t instanceId));
  RedPointCondition(const RedPointCondition&) = delete;
};

class RedPointSystem {
 public:
  static bool Holds(RedPointFunctionBranch branch, int64_t instanceId = 0);
};

// The red point on a button or a tab. Its template names what it stands for:
//   { "template": "UI/RedPoint", "RedPointNode": { "Branches": ["HasNewUnreadMail"] } }
class RedPointNode final : public Refreshed {
 public:
  std::vector<RedPointFunctionBranch> Branches;
  std::string Feature;  // what its FeatureDoor tells counts too; a button of a feature sets it itself
  FIELDS(Refreshed, Branches, Feature)

  // For the row of one friend: his id.
  void SetInstanceId(int64_t instanceId);
  bool IsShow() const { return m_IsShow; }

  void Refresh() override;
  bool IsTimed() const override { return true; }

 private:
  int64_t m_InstanceId = 0;
  bool m_IsShow = false;
};

}  // namespace game
