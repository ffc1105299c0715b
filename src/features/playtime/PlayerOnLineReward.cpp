/*
 * Counts time in the game and finds the next reward from two numbers: OnLineTime, the milliseconds
 * already counted, and StarOnLineTime, the server time at which that count stood. Each login loads
 * them, and BeginDay starts them afresh at midnight, or at a login whose times belong to another
 * day. The queries work out their answers from these and ReceiveId, and store nothing.
 */
#include "features/playtime/PlayerOnLineReward.h"

#include "features/playtime/OnLineRewardPrototype.h"
#include "foundation/TimeUtils.h"
#include "init.pb.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"

namespace game {

const LoginStep onlineRewards(LoginStep::EachLogin, [](PlayerData& player, const ::Init& state) {
  player.Record<PlayerOnLineReward>().LoadOnLineInfo(state.onlineinfo());
});

const DailyReset dailyRewards([] { PlayerData::Get().Record<PlayerOnLineReward>().BeginDay(); },
                              DailyReset::AtMidnight);

void PlayerOnLineReward::LoadOnLineInfo(const ::OnlineInfo& info) {
  IsShow = info.isshow();
  if (!IsShow) return;
  OnLineTime = info.onlinetime();
  StarOnLineTime = info.time();
  ReceiveId.assign(info.receiveid().begin(), info.receiveid().end());
  if (!TimeUtils::IsOneDay(StarOnLineTime)) BeginDay();  // it was on its way at midnight
}

void PlayerOnLineReward::BeginDay() {
  StarOnLineTime = TimeUtils::GetServerTimeMS();
  // Whoever's computer has slept since midnight begins with as much as the first one needs, as on the server.
  OnLineTime = std::min(StarOnLineTime - TimeUtils::GetServerTimeStamp(0, true),
                        int64_t{OnLineRewardDatas[1].OnlineTime} * 1000);
  ReceiveId.clear();
}

// With OnLineTime at 60000 and 30000 ms gone since StarOnLineTime, this gives 90.
int PlayerOnLineReward::Seconds() const {
  return static_cast<int>((OnLineTime + TimeUtils::GetServerTimeMS() - StarOnLineTime) / 1000);
}

const OnLineRewardPrototype* PlayerOnLineReward::Next() const {
  if (!IsShow) return nullptr;
  // Counts on ids that run from 1 without gaps: with 1 and 2 taken, it looks for 3.
  return OnLineRewardDatas.Find(ReceiveId.empty() ? 1 : std::ranges::max(ReceiveId) + 1);
}

int64_t PlayerOnLineReward::DueAt(const OnLineRewardPrototype& reward) const {
  // The moment when Seconds() reaches OnlineTime: with 60 s counted and 300 needed, 240 s after
  // StarOnLineTime.
  return StarOnLineTime - OnLineTime + int64_t{reward.OnlineTime} * 1000;
}

bool PlayerOnLineReward::IsReceived(int id) const {
  return std::ranges::count(ReceiveId, id) > 0;
}

}  // namespace game
