#include "data/RewardPrototype.h"
#include "engine/core/OrderedMap.h"
#include "features/mail/MailCommands.h"
#include "features/mail/MailPrototype.h"
#include "foundation/TimeUtils.h"
#include "server/Answer.h"
#include "server/Mail.h"
#include "server/NewDay.h"
#include "server/Visit.h"

namespace server {

void SendMail(Player& player, ::PlayerMail mail) {
  auto& box = *player.Kept<GetAllMailResponse>().mutable_mail();
  mail.set_sendtime(game::TimeUtils::GetTimeMS());
  // Numbers are never used again, also when the last letter was deleted.
  mail.set_uuid(std::max(mail.sendtime(), box.empty() ? 0 : box.rbegin()->uuid() + 1));
  *box.Add() = mail;
  MailPush push;
  *push.add_mail() = mail;
  player.Push("push.mail", push);
}

void SendMail(Player& player, int mailId, const std::vector<int>& rewardIds) {
  ::PlayerMail mail;
  mail.set_mailid(mailId);
  SendMail(player, std::move(mail), rewardIds);
}

void SendMail(Player& player, ::PlayerMail mail, const std::vector<int>& rewardIds) {
  auto& rewards = *mail.mutable_rewardlist()->mutable_reward();
  auto entryOf = [&](const game::RewardParam& part) -> Reward& {
    for (Reward& known : rewards)
      if (known.type() == part.RewardType && known.id() == part.RewardId) return known;
    return *rewards.Add();
  };
  for (int id : rewardIds)
    for (const game::RewardParam& part : game::RewardDatas[id].RewardParams) {
      Reward& reward = entryOf(part);
      reward.set_type(static_cast<ERewardType>(part.RewardType));
      reward.set_id(part.RewardId);
      reward.set_rewardcount(reward.rewardcount() + part.RewardNum);
    }
  SendMail(player, std::move(mail));
}

constexpr int FirstLetter = 101;

int VisitsOf(Player& player) {
  return std::max(player.Kept<::PlayerMail>().mailid() - FirstLetter + 1, 0);
}

namespace {

// One for each day on which the player comes, until there are no more.
const Visit letters([](Player& player, int64_t lastSeen) {
  constexpr int thereYouAre = 12, rewardsOfLetters = 25000;
  auto send = [&](int mailId) { SendMail(player, mailId, {rewardsOfLetters + mailId}); };
  const int64_t now = game::TimeUtils::GetTimeMS();
  if (lastSeen > 0 && now - lastSeen >= 7 * Day) send(thereYouAre);

  auto& last = player.Kept<::PlayerMail>();
  const int next = std::max(FirstLetter, last.mailid() + 1);
  // Days begin at midnight UTC, which may be in the evening of the player. So the second letter comes after a
  // night's pause even if our day is still the same, and the next one a day later.
  const bool isFirstMorning = next == FirstLetter + 1 && now - lastSeen >= 7 * Hour;
  const int64_t lastDay = last.sendtime() / Day, day = isFirstMorning ? lastDay + 1 : now / Day;
  if (day <= lastDay || !game::MailDatas.Find(next)) return;
  last.set_mailid(next);
  last.set_sendtime(std::max(now, day * Day));
  send(next);
});

auto Find(Player& player, int64_t uuid) {
  auto& box = *player.Kept<GetAllMailResponse>().mutable_mail();
  const auto mail = std::ranges::find(box, uuid, &::PlayerMail::uuid);
  if (mail == box.end()) throw Refusal(AlreadyTaken);
  return mail;
}

// Answers what was in it, once.
RewardList Empty(::PlayerMail& mail) {
  if (mail.isreceive()) return {};
  mail.set_isreceive(true);
  return mail.rewardlist();
}

// What lies in several letters is counted together.
void Give(Player& player, const RewardList& rewards, google::protobuf::Message& reply) {
  engine::OrderedMap<std::pair<int, int>, int64_t> goods;
  for (const Reward& reward : rewards.reward()) goods[{reward.type(), reward.id()}] += reward.rewardcount();
  for (const auto& [kind, count] : goods)
    player.Give({kind.first, kind.second, static_cast<int>(count)}, reply);
}

const Answer all(game::GetAllMailCommand, &TellKept);

const Answer receive(game::ReceiveMailCommand, [](Player& player, const auto& request, auto& reply) {
  Give(player, Empty(*Find(player, request.mailuuid())), reply);
});

// Those without anything wait until they are read.
const Answer receiveAll(game::ReceiveAllMailCommand, [](Player& player, const auto&, auto& reply) {
  RewardList rewards;
  for (::PlayerMail& mail : *player.Kept<GetAllMailResponse>().mutable_mail())
    if (mail.rewardlist().reward_size() > 0) rewards.MergeFrom(Empty(mail));
  Give(player, rewards, reply);
});

const Answer remove(game::DeleteMailCommand, [](Player& player, const auto& request, auto&) {
  player.Kept<GetAllMailResponse>().mutable_mail()->erase(Find(player, request.mailuuid()));
});

// What has come meanwhile, and was not received yet, stays.
const Answer removeAll(game::DeleteAllMailCommand, [](Player& player, const auto&, auto&) {
  auto& box = *player.Kept<GetAllMailResponse>().mutable_mail();
  box.erase(std::remove_if(box.begin(), box.end(), [](const auto& mail) { return mail.isreceive(); }),
            box.end());
});

}  // namespace

}  // namespace server
