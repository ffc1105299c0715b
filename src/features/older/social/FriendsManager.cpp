/*
 * Keeps a list of the player's friends from social networks and opens the gifts they have sent.
 * The list is stored as JSON in Preferences, read in the constructor and written after each
 * update, while the gifts are messages in the player's mailbox, matched to a friend by ServerId.
 * Opening one uses up the message, draws rewards from the configured pools, adds the cards to the
 * inventory and returns them to the caller. Counting and collecting go through the same match, so
 * a friend without a ServerId has no gifts.
 */
#include "features/older/social/FriendsManager.h"

#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "data/RewardPoolPrototype.h"
#include "engine/core/Format.h"
#include "engine/io/Preferences.h"
#include "features/older/social/MailboxManager.h"
#include "features/oldmaps/RewardPoolInfo.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"

namespace game {

using engine::Json;

namespace {

constexpr const char* Key = "_Friends_";

MailboxManager& Mailbox() {
  return PlayerData::Get().Record<MailboxManager>();
}

// The oldest letter of that kind; none when there is none.
const MailboxMessage* FindFrom(const SocialNetworkFriend& sender, MailType type) {
  // An empty id would otherwise match messages that have no sender.
  if (sender.ServerId.empty()) return nullptr;
  const auto& messages = Mailbox().Messages;
  auto found = std::ranges::find_if(messages, [&](const MailboxMessage& message) {
    return message.SenderId == sender.ServerId && message.MessageType == type;
  });
  // Points into the mailbox's own list, so it holds only until the messages change.
  return found == messages.end() ? nullptr : &*found;
}

std::vector<RewardUnitStackInfo> Open(const SocialNetworkFriend& sender, MailType type,
                                      const std::vector<std::string>& pools) {
  const MailboxMessage* message = FindFrom(sender, type);
  if (!message) return {};
  // The id is passed as a copy, so it stays valid even when the message goes. The message is used
  // up before the draw, and so also when the pools yield no cards.
  Mailbox().ConsumeMessage(std::string(message->Id));
  std::vector<RewardUnitStackInfo> cards;
  auto& inventory = PlayerData::Get().Record<UnitInventory>();
  for (const auto& reward : RewardPoolInfo::LoadFromGameData(pools)) {
    reward->PrepareReward(PlayerData::Get().PlayerLevel());
    const UnitPrototype* unit = reward->GetRewardUnit();
    if (!unit) continue;
    inventory.AddCards(unit, reward->RewardAmount);
    cards.push_back({unit, reward->RewardAmount});
  }
  // Saved once, after all cards are in.
  inventory.Save();
  return cards;
}

}  // namespace

Json SocialNetworkFriend::ToJson() const {
  return Json::NewObject({{"snsType", engine::NameOf(SNSType)},
                          {"snsId", SNSId},
                          {"name", Name},
                          {"serverId", ServerId},
                          {"profilePhotoURL", ProfilePhotoURL},
                          {"lastKnownScore", std::to_string(LastKnownScore)},
                          {"lastKnownSp", std::to_string(LastKnownSP)}});
}

SocialNetworkFriend SocialNetworkFriend::FromJson(const Json& saved) {
  return {
      .SNSType = engine::FindEnum<SocialNetworkType>(saved.Text("snsType")).value_or(SocialNetworkType::None),
      .SNSId = saved.Text("snsId"),
      .Name = saved.Text("name"),
      .ServerId = saved.Text("serverId"),
      .ProfilePhotoURL = saved.Text("profilePhotoURL"),
      .LastKnownScore = engine::ParseNumber<int64_t>(saved.Text("lastKnownScore"), 0),
      .LastKnownSP = engine::ParseNumber<int64_t>(saved.Text("lastKnownSp"), 0)};
}

FriendsManager::FriendsManager() {
  for (const Json& saved : Json::ParseOrEmpty(engine::Preferences::Text(Key))["friends"])
    CachedFriends.push_back(SocialNetworkFriend::FromJson(saved));
}

void FriendsManager::SaveFriendCache() const {
  Json friends = Json::NewList();
  for (const SocialNetworkFriend& known : CachedFriends) friends.Add(known.ToJson());
  engine::Preferences::Set(Key, Json::NewObject({{"friends", friends}}).Write());
}

// Matches the cache to one network's current list and leaves the other networks alone. If A and B
// are cached and the list has B and C, A goes, B gets its present name and C is added. An empty
// list removes all friends of that network. The friends passed in must be of the given type, or
// they would not be found again the next time.
void FriendsManager::UpdateCachedFriends(const std::vector<SocialNetworkFriend>& friends,
                                         SocialNetworkType type) {
  std::erase_if(CachedFriends, [&](const SocialNetworkFriend& known) {
    return known.SNSType == type &&
           std::ranges::count(friends, known.SNSId, &SocialNetworkFriend::SNSId) == 0;
  });
  for (const SocialNetworkFriend& present : friends) {
    auto known = std::ranges::find_if(CachedFriends, [&](const SocialNetworkFriend& other) {
      return other.SNSType == type && other.SNSId == present.SNSId;
    });
    // Of a known friend only the name is taken over, so the ServerId and the last known scores in
    // the cache survive.
    if (known == CachedFriends.end())
      CachedFriends.push_back(present);
    else
      known->Name = present.Name;
  }
  SaveFriendCache();
}

std::vector<SocialNetworkFriend> FriendsManager::SortedFriends(FriendSort sort) const {
  std::vector<SocialNetworkFriend> friends = CachedFriends;
  const PlayerData& player = PlayerData::Get();
  // The player joins the copy only and never gets into the cache.
  friends.push_back({.Name = player.Nickname(), .PlayerLevel = player.PlayerLevel(), .IsSelf = true});
  // Sorted by name first; the stable sorts below then leave friends with equal scores in the order
  // of their names.
  std::ranges::stable_sort(friends, {}, &SocialNetworkFriend::Name);
  if (sort == FriendSort::SP)
    std::ranges::stable_sort(friends, std::greater(), &SocialNetworkFriend::LastKnownSP);
  if (sort == FriendSort::VP)
    std::ranges::stable_sort(friends, std::greater(), &SocialNetworkFriend::LastKnownScore);
  return friends;
}

int FriendsManager::GetGiftCountFrom(const SocialNetworkFriend& sender) const {
  return static_cast<int>(std::ranges::count_if(Mailbox().Messages, [&](const MailboxMessage& message) {
    return !sender.ServerId.empty() && message.SenderId == sender.ServerId &&
           message.MessageType == MailType::FriendGift;
  }));
}

bool FriendsManager::HasInviteAcceptedReward(const SocialNetworkFriend& sender) const {
  return FindFrom(sender, MailType::FriendInvite);
}

// An accepted invitation adds 1 at most, however many such messages there are: two gifts and an
// invitation make 3.
int FriendsManager::TotalGiftCount() const {
  int count = 0;
  for (const SocialNetworkFriend& sender : CachedFriends)
    count += GetGiftCountFrom(sender) + HasInviteAcceptedReward(sender);
  return count;
}

std::vector<RewardUnitStackInfo> FriendsManager::ConsumeGiftFromFriend(const SocialNetworkFriend& sender) {
  return Open(sender, MailType::FriendGift, GameConfig::Get().FriendGiftPools);
}

std::vector<RewardUnitStackInfo> FriendsManager::ConsumeInviteAcceptedReward(
    const SocialNetworkFriend& sender) {
  return Open(sender, MailType::FriendInvite, GameConfig::Get().InvitationGiftPools);
}

void FriendsManager::CollectAll() {
  // Gifts are opened until none is left, which relies on each opening using up its message. Of the
  // invitations one per friend is opened, in line with TotalGiftCount. The returned cards are
  // dropped, as they are already in the inventory.
  for (const SocialNetworkFriend& sender : CachedFriends) {
    while (GetGiftCountFrom(sender) > 0) ConsumeGiftFromFriend(sender);
    if (HasInviteAcceptedReward(sender)) ConsumeInviteAcceptedReward(sender);
  }
}

}  // namespace game
