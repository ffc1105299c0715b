#pragma once

#include <string>
#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/io/Json.h"
#include "features/older/chests/ChestPrototype.h"

namespace game {

ENUM(SocialNetworkType, Facebook, None, GooglePlay);
// By social points, victory points or name.
ENUM(FriendSort, SP, VP, AZ);

struct SocialNetworkFriend {
  SocialNetworkType SNSType = SocialNetworkType::None;
  std::string SNSId;  // there
  std::string Name;
  std::string ServerId;  // here
  std::string ProfilePhotoURL;
  int64_t LastKnownScore = 0, LastKnownSP = 0;
  std::string DivisionId;  // of the league; else he is where all begin
  int PlayerLevel = 0;     // 0 while it isn't known
  bool IsSelf = false;

  engine::Json ToJson() const;
  static SocialNetworkFriend FromJson(const engine::Json& saved);
};

// The player's friends from social networks, and what they have sent him: letters of the MailboxManager.
//   PlayerData::Get().Record<FriendsManager>()
// So far no network tells any. The friends whom the server knows are the FriendManager's.
class FriendsManager {
 public:
  // With those of the last run.
  FriendsManager();

  std::vector<SocialNetworkFriend> CachedFriends;
  // All that he has in one network now. What is known of those from before stays.
  void UpdateCachedFriends(const std::vector<SocialNetworkFriend>& friends, SocialNetworkType type);
  // The player himself among them.
  std::vector<SocialNetworkFriend> SortedFriends(FriendSort sort) const;

  int GetGiftCountFrom(const SocialNetworkFriend& sender) const;
  // For an invitation of the player's that he has accepted.
  bool HasInviteAcceptedReward(const SocialNetworkFriend& sender) const;
  int TotalGiftCount() const;

  // What was in it is the player's then: the oldest gift, or the reward for the invitation.
  std::vector<RewardUnitStackInfo> ConsumeGiftFromFriend(const SocialNetworkFriend& sender);
  std::vector<RewardUnitStackInfo> ConsumeInviteAcceptedReward(const SocialNetworkFriend& sender);
  void CollectAll();

 private:
  void SaveFriendCache() const;
};

}  // namespace game
