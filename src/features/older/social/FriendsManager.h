#pragma once

#include <string>
#include <vector>

#include "engine/core/EnumTable.h"
#include "engine/io/Json.h"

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
  int PlayerLevel = 0;  // 0 while it isn't known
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

  // Also those for an accepted invitation.
  int GetGiftCountFrom(const SocialNetworkFriend& sender) const;
  void ConsumeGiftsFrom(const SocialNetworkFriend& sender);

 private:
  void SaveFriendCache() const;
};

}  // namespace game
