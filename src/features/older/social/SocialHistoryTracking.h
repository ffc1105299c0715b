#pragma once

#include <list>

#include "features/older/social/FriendsManager.h"
#include "model/HistoryTracking.h"

namespace game {

ENUM(SocialHistoryTrackedInfoKey, Error = -1, GiftSent, InviteSent);

// What the player has done for one friend.
struct SocialHistoryTrackedMember : HistoryTracking<SocialHistoryTrackedInfoKey> {
  std::string SnId;
  SocialNetworkType SnType = SocialNetworkType::None;
};

// It stays on the device: PlayerData::Get().Record<SocialHistoryTracking>().
class SocialHistoryTracking {
 public:
  // With what the last run has saved.
  SocialHistoryTracking();

  // Whoever is asked for comes first from then on.
  SocialHistoryTrackedMember& GetTrackedMember(const std::string& snId, SocialNetworkType snType);
  void SaveToPrefs() const;

 private:
  std::list<SocialHistoryTrackedMember> m_Members;
};

}  // namespace game
