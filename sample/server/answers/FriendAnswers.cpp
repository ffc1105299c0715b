#include "company.pb.h"
#include "engine/core/Random.h"
#include "features/friends/FriendCommands.h"
#include "features/friends/FriendManager.h"
#include "foundation/TimeUtils.h"
#include "friends.pb.h"
#include "server/Answer.h"
#include "server/Chat.h"
#include "server/Friends.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Texts.h"
#include "server/View.h"
#include "server/Visit.h"

namespace server {

namespace {

// His friends, and who asks to be one. Only their numbers are kept: how they look is told when somebody asks.
FriendInfoResponse& FriendsOf(Player& player) {
  return player.Kept<FriendInfoResponse>();
}

template <class List>
bool Has(const List& list, int64_t uid) {
  return std::ranges::any_of(list, [uid](const auto& entry) { return entry.uid() == uid; });
}

template <class List>
void Remove(List& list, int64_t uid) {
  list.erase(
      std::remove_if(list.begin(), list.end(), [uid](const auto& entry) { return entry.uid() == uid; }),
      list.end());
}

template <class PushMessage>
void Tell(Player& player, const char* name, Player& about) {
  PushMessage push;
  Describe(about, *push.mutable_info());
  player.Push(name, push);
}

Player& Find(Player& player, int64_t uid) {
  Player* other = player.Everybody.FindByUid(uid);
  if (!other || other == &player) throw Refusal(Gone);
  return *other;
}

void NeedRoom(Player& player) {
  constexpr int houseIsFull = 186;
  if (FriendsOf(player).info_size() >= game::FriendManager::MostFriends()) throw Refusal(houseIsFull);
}

void AskToBeFriends(Player& asker, Player& other) {
  auto& records = *FriendsOf(other).mutable_record();
  if (Has(records, asker.Uid())) return;
  records.Add()->set_uid(asker.Uid());
  Tell<FriendApplyPush>(other, "friends.pushFriendApply", asker);
}

const Answer all(game::GetAllFriendInfoCommand, [](Player& player, const auto&, auto& reply) {
  for (const FriendsInfo& info : FriendsOf(player).info())
    Describe(*player.Everybody.FindByUid(info.uid()), *reply.add_info());
  for (const FriendsApplyRecord& record : FriendsOf(player).record())
    Describe(*player.Everybody.FindByUid(record.uid()), *reply.add_record());
});

const Answer find(game::FindFriendCommand, [](Player& player, const auto& request, auto& reply) {
  Player* found = player.Everybody.Find(request.aid());
  if (found && found != &player) Describe(*found, *reply.add_info());
});

const Answer some(game::RandomFriendsCommand, [](Player& player, const auto&, auto& reply) {
  std::vector<Player*> strangers;
  for (Player* other : player.Everybody.All())
    if (other != &player && !AreFriends(player, *other) && !Has(FriendsOf(player).record(), other->Uid()))
      strangers.push_back(other);
  constexpr int most = 6;
  while (!strangers.empty() && reply.info_size() < most) {
    Player* next = engine::Random::Shared().Pick(strangers);
    std::erase(strangers, next);
    Describe(*next, *reply.add_info());
  }
});

const Answer apply(game::FriendsApplyCommand, [](Player& player, const auto& request, auto&) {
  Player& other = Find(player, request.uid());
  if (AreFriends(player, other)) return;
  NeedRoom(player);
  if (other.Person)
    PlanLine(other, player, "Friend", other.Person->Row.Int("acceptsAfterMinutes"));
  else if (Has(FriendsOf(player).record(), other.Uid()))
    Befriend(player, other);
  else
    AskToBeFriends(player, other);
});

const Answer accept(game::FriendsAcceptCommand, [](Player& player, const auto& request, auto& reply) {
  Player& other = Find(player, request.uid());
  if (!Has(FriendsOf(player).record(), other.Uid()) && !AreFriends(player, other)) throw Refusal(Gone);
  NeedRoom(player);
  Befriend(player, other);
  Describe(other, *reply.mutable_info());
  if (other.Person) PlanLine(other, player, "Friend");
});

const Answer refuse(game::FriendsRefusedCommand, [](Player& player, const auto& request, auto&) {
  Remove(*FriendsOf(player).mutable_record(), request.uid());
});

const Answer remove(game::FriendsDeleteCommand, [](Player& player, const auto& request, auto&) {
  Player& other = Find(player, request.uid());
  if (!AreFriends(player, other)) return;
  Remove(*FriendsOf(player).mutable_info(), other.Uid());
  Remove(*FriendsOf(other).mutable_info(), player.Uid());
  auto& planned = *player.Kept<Company>().mutable_planned();
  planned.erase(std::remove_if(planned.begin(), planned.end(),
                               [&](const auto& message) { return message.senduid() == other.Uid(); }),
                planned.end());
  Tell<FriendDeletePush>(other, "friends.pushFriendDelete", player);
});

// --- Inhabitants ---

// Inhabitants ask to be friends, each on another visit, once the player has won a battle.
const Visit newcomers([](Player& player, int64_t) {
  if (std::ranges::none_of(player.Kept<Init>().story(), &StoryInfo::iswin)) return;
  auto& hasAsked = *player.Kept<Company>().mutable_hasasked();
  for (const auto& [aid, person] : Inhabitant::All()) {
    if (person.Row.Int("asksOnVisit") > VisitsOf(player) || std::ranges::count(hasAsked, aid) > 0) continue;
    hasAsked.Add(aid);
    Player& asker = *player.Everybody.Find(aid);
    if (!AreFriends(player, asker)) AskToBeFriends(asker, player);
  }
});

// Every few days one of his friends sends something to eat.
const Visit oats([](Player& player, int64_t) {
  Company& company = player.Kept<Company>();
  std::vector<Player*> people;
  for (const FriendsInfo& info : FriendsOf(player).info())
    if (Player* one = player.Everybody.FindByUid(info.uid()); one->Person) people.push_back(one);
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (people.empty() || now < company.oatsat()) return;
  const bool isFirst = company.oatsat() == 0;
  company.set_oatsat(now + Inhabitant::DaysBetweenOats() * Day);
  if (isFirst) return;
  Player& giver = *engine::Random::Shared().Pick(people);
  ::PlayerMail mail;
  mail.set_title(FindText("Item/2015", player.Language));
  mail.set_sendname(giver.Kept<Init>().name());
  mail.set_content(giver.Person->Line("Any1", player.Language));
  SendMail(player, std::move(mail), {Inhabitant::OatsReward()});
});

}  // namespace

bool AreFriends(Player& one, Player& other) {
  return Has(FriendsOf(one).info(), other.Uid());
}

void Befriend(Player& one, Player& other) {
  for (auto [player, newFriend] : {std::pair(&one, &other), std::pair(&other, &one)}) {
    Remove(*FriendsOf(*player).mutable_record(), newFriend->Uid());
    if (AreFriends(*player, *newFriend)) continue;
    FriendsOf(*player).add_info()->set_uid(newFriend->Uid());
    Tell<FriendAcceptPush>(*player, "friends.pushFriendAccept", *newFriend);
  }
}

}  // namespace server
