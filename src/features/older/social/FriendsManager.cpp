#include "features/older/social/FriendsManager.h"

#include "battle/sim/UnitPrototype.h"
#include "data/GameConfig.h"
#include "data/RewardPoolPrototype.h"
#include "engine/core/Format.h"
#include "engine/io/Preferences.h"
#include "features/older/social/MailboxManager.h"
#include "model/PlayerData.h"
#include "model/RewardPoolInfo.h"
#include "model/UnitInventory.h"

namespace game {

using engine::Json;

namespace {

constexpr const char* Key = "_Friends_";

MailboxManager& Mailbox() {
  return PlayerData::Get().Record<MailboxManager>();
}

bool IsGiftFrom(const MailboxMessage& message, const SocialNetworkFriend& sender) {
  return !sender.ServerId.empty() && message.SenderId == sender.ServerId &&
         (message.MessageType == MailType::FriendGift || message.MessageType == MailType::FriendInvite);
}

void Open(const std::vector<std::string>& pools) {
  auto& cards = PlayerData::Get().Record<UnitInventory>();
  for (const std::string& pool : pools) {
    RewardPoolInfo reward(RewardPools.Find(pool));
    reward.PrepareReward(PlayerData::Get().PlayerLevel());
    if (const UnitPrototype* unit = reward.GetRewardUnit()) cards.AddCards(unit, reward.RewardAmount);
  }
  cards.Save();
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
  friends.push_back({.Name = player.Nickname(), .PlayerLevel = player.PlayerLevel(), .IsSelf = true});
  std::ranges::stable_sort(friends, {}, &SocialNetworkFriend::Name);
  if (sort == FriendSort::SP)
    std::ranges::stable_sort(friends, std::greater(), &SocialNetworkFriend::LastKnownSP);
  if (sort == FriendSort::VP)
    std::ranges::stable_sort(friends, std::greater(), &SocialNetworkFriend::LastKnownScore);
  return friends;
}

int FriendsManager::GetGiftCountFrom(const SocialNetworkFriend& sender) const {
  return static_cast<int>(std::ranges::count_if(
      Mailbox().Messages, [&](const MailboxMessage& message) { return IsGiftFrom(message, sender); }));
}

void FriendsManager::ConsumeGiftsFrom(const SocialNetworkFriend& sender) {
  const std::vector<MailboxMessage> messages = Mailbox().Messages;
  for (const MailboxMessage& message : messages) {
    if (!IsGiftFrom(message, sender)) continue;
    Mailbox().ConsumeMessage(message.Id);
    const GameConfig& config = GameConfig::Get();
    Open(message.MessageType == MailType::FriendGift ? config.FriendGiftPools : config.InvitationGiftPools);
  }
}

}  // namespace game
