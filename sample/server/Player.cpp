/*
 * Carries one player between the save file and the running server, and handles what no single
 * feature owns: tokens, remembered answers, waiting pushes, time in the game. The constructor
 * reads the JSON that Save writes; the features' state lives in the records behind Kept.
 * BeginToCountTime sets a mark on the monotonic clock, CountTime adds what has passed since and
 * moves the mark, and both let CountUntil notice a new day.
 */
#include "server/Player.h"

#include "engine/core/Clock.h"
#include "engine/core/Hash.h"
#include "features/playtime/OnLineRewardPrototype.h"
#include "init.pb.h"
#include "server/Mail.h"
#include "server/NewDay.h"

namespace server {

using engine::Clock;
using engine::Json;
using google::protobuf::Message;

namespace {

constexpr int64_t Millisecond = 1'000'000;
// The game sends a command four times at most, each within a minute of the last.
constexpr int64_t AnswersKept = 240'000 * Millisecond;

}  // namespace

Player::Player(Players& everybody, int64_t aid, const Json& saved)
    : Everybody(everybody),
      Person(Inhabitant::Find(aid)),
      DeviceId(saved.Text("device")),
      SignIn(saved.Text("signIn")),
      Language(saved.Int("language", 1)),
      m_Aid(aid),
      m_TokenHash(saved.Text("token")) {
  m_Kept.Load(saved["kept"]);
  // The save holds no times, so a loaded answer counts as given now and is kept for another four
  // minutes.
  for (const Json& answer : saved["answers"])
    FromJson(m_Answers.emplace_back(::Response(), Clock::Monotonic()).Answer, answer);
  for (const auto& [order, product] : saved["orders"].Members()) Orders[order] = product.AsInt();

  // Set after Load, so that they win over whatever a loaded record holds. Arrival, for one, leaves
  // them out.
  auto& state = Kept<::Init>();
  state.set_aid(aid);
  state.set_uid(Uid());
}

Json Player::Save() const {
  Json answers = Json::NewList();
  for (const GivenAnswer& given : m_Answers) answers.Add(ToJson(given.Answer));
  Json orders = Json::NewObject();
  for (const auto& [order, product] : Orders) orders.Set(order, product);
  return Json::NewObject({{"device", DeviceId},
                          {"signIn", SignIn},
                          {"language", Language},
                          {"token", m_TokenHash},
                          {"kept", m_Kept.Save()},
                          {"answers", answers},
                          {"orders", orders}});
}

void Player::GoBackTo(const Snapshot& before) {
  m_Kept.GoBackTo(before.Kept);
  // A snapshot has only the number of pushes, so this cuts off the later ones. It needs a queue
  // from which nothing was taken in between.
  m_Pushes.resize(before.Pushes);
}

void Player::Push(std::string name, const Message& message) {
  // The bytes are made at once, so later changes to the record don't alter a push that waits.
  if (!Person) m_Pushes.push_back({std::move(name), message.SerializeAsString()});
}

std::string Player::NewToken() {
  std::string token = engine::NewUuid();
  m_TokenHash = engine::Sha1(token);
  // The numbers begin again, so an old answer would be mistaken for the one to a new command.
  m_Answers.clear();
  return token;
}

bool Player::HasToken(const std::string& token) const {
  return m_TokenHash == engine::Sha1(token);
}

bool Player::HasOtherToken(const std::string& token) const {
  return !m_TokenHash.empty() && !HasToken(token);
}

const ::Response* Player::FindAnswer(int seqId) const {
  for (const GivenAnswer& given : m_Answers)
    if (given.Answer.seqid() == seqId) return &given.Answer;
  return nullptr;
}

void Player::RememberAnswer(const ::Response& answer) {
  const int64_t now = Clock::Monotonic();
  while (!m_Answers.empty() && m_Answers.front().GivenAt < now - AnswersKept) m_Answers.pop_front();
  m_Answers.push_back({answer, now});
}

// The presents for the time in the game that were due, and nobody has taken.
static void SendWhatWasLeft(Player& player, const ::OnlineInfo& yesterday) {
  std::vector<int> left;
  for (const game::OnLineRewardPrototype& present : game::OnLineRewardDatas)
    if (yesterday.onlinetime() >= present.OnlineTime * Second &&
        std::ranges::count(yesterday.receiveid(), present.Id) == 0)
      left.insert(left.end(), present.Reward.begin(), present.Reward.end());
  if (!left.empty()) SendMail(player, GoodDay, left);
}

// The time in the game is counted anew each day. On the next one it begins with as much as the first present
// needs.
static void CountUntil(int64_t now, Player& player, ::OnlineInfo& online) {
  if (online.time() / Day != now / Day) {
    // Must come before the count and the list of taken presents are overwritten below.
    SendWhatWasLeft(player, online);
    const int64_t firstPresent = game::OnLineRewardDatas[1].OnlineTime * Second;
    // At most what the new day has had so far: two minutes after midnight, with a first present at
    // five, it begins with two. Who was never counted begins with 0.
    online.set_onlinetime(online.time() > 0 ? std::min(firstPresent, now % Day) : 0);
    online.clear_receiveid();
  }
  online.set_time(now);
}

void Player::BeginToCountTime() {
  m_CountedAt = Clock::Monotonic();
  CountUntil(Kept<::Init>().servertime(), *this, *Kept<::Init>().mutable_onlineinfo());
}

void Player::CountTime() {
  const int64_t passed = (Clock::Monotonic() - m_CountedAt) / Millisecond;
  // Moves by whole milliseconds only: after 2.7 ms it counts 2 and leaves 0.7 for the next call,
  // so that frequent calls lose nothing.
  m_CountedAt += passed * Millisecond;
  ::OnlineInfo& online = *Kept<::Init>().mutable_onlineinfo();
  online.set_onlinetime(online.onlinetime() + passed);
  CountUntil(online.time() + passed, *this, online);
}

bool Player::HasWon(std::span<const int> stage) {
  return stage.size() < 3 || std::ranges::any_of(Kept<::Init>().story(), [stage](const ::StoryInfo& won) {
           return won.iswin() && won.chapterid() == stage[0] && won.areaindex() == stage[1] &&
                  won.stageindex() == stage[2];
         });
}

}  // namespace server
