/*
 * Holds the player's toll as the server last reported it and works out from it how full the ship
 * is, what it has collected and what the next round asks for. OnUpdateOfflineInfo must have run
 * first, because the other methods follow the Round and Ship pointers that it sets. Nothing that
 * depends on time is stored: each call measures from StartTime to the server's clock.
 */
#include "features/toll/PlayerOfflineReward.h"

#include "auto.pb.h"
#include "features/tasks/PlayerTasks.h"
#include "features/toll/OfflineCommands.h"
#include "features/toll/OfflineRewardPrototype.h"
#include "features/toll/OfflineShipPrototype.h"
#include "features/toll/TollYield.h"
#include "foundation/TimeUtils.h"
#include "model/FeatureFetch.h"
#include "model/HeroOccupyType.h"
#include "model/PlayerData.h"
#include "model/UnLockManager.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

constexpr int Hour = 3600;

// The first question begins the toll on the server.
const FeatureFetch raft(FunctionType::OFFLINE_REWARD, [] { GetOfflineInfoCommand.Fetch(); });

const HeroOccupation onBoard(HeroOccupyType::AirShip, [](PlayerData& player, int64_t uuid) {
  return std::ranges::count(player.Record<PlayerOfflineReward>().HeroUuid, uuid) > 0;
});

const RedPointCondition full(RedPointFunctionBranch::IsOfflineRewardMax, [] {
  // IsLoaded is asked first because IsFull reads the Ship pointer, which is null until then.
  const auto& toll = PlayerData::Get().Record<PlayerOfflineReward>();
  return toll.IsLoaded && UnLockManager::IsFunctionOpen(FunctionType::OFFLINE_REWARD) && toll.IsFull();
});

int SecondsSince(int64_t start) {
  // Parts of a second are cut off: 90,500 milliseconds give 90. A start ahead of the server's
  // clock gives a negative number, which Seconds raises to 0.
  return static_cast<int>(static_cast<float>(TimeUtils::GetServerTimeMS() - start) * 0.001f);
}

}  // namespace

void PlayerOfflineReward::OnUpdateOfflineInfo(const ::AutoInfo& info) {
  IsLoaded = true;
  StartTime = info.starttime();
  CumulativeTime = info.cumulativetime();
  HeroUuid.assign(info.herouuid().begin(), info.herouuid().end());
  AutoId = info.autoid();
  Round = &OfflineRewardDatas[AutoId];
  // Find gives null after the last row, which is how the rest of the code knows the last round and
  // the last ship. Ids must follow each other without a gap, or the chain ends early.
  NextRound = OfflineRewardDatas.Find(AutoId + 1);
  Ship = &OfflineShipDatas[info.battleshiplevel()];
  NextShip = OfflineShipDatas.Find(info.battleshiplevel() + 1);
}

int PlayerOfflineReward::ExtraHours() const {
  constexpr int longerTime = 10;
  return PlayerData::Get().PrivilegeBonus(longerTime);
}

int PlayerOfflineReward::HoursOfRoom() const {
  return Ship->TimeLimit + ExtraHours();
}

int PlayerOfflineReward::Seconds() const {
  // With 10 hours of room the count stops at 36,000 seconds, however long the player stays away.
  return std::clamp(SecondsSince(StartTime), 0, HoursOfRoom() * Hour);
}

bool PlayerOfflineReward::IsFull() const {
  return SecondsSince(StartTime) >= HoursOfRoom() * Hour;
}

CrewBonus PlayerOfflineReward::Crew() const {
  CrewBonus crew;
  for (int64_t uuid : HeroUuid)
    if (auto hero = PlayerData::Get().GetPlayerHero(uuid)) crew.Add(*hero);
  return crew;
}

TollYield PlayerOfflineReward::Collected() const {
  // The time already paid is kept in milliseconds, while TollYield counts in seconds.
  return {*Round, Seconds(), Crew(), static_cast<int>(CumulativeTime / 1000)};
}

std::vector<RoundCondition> PlayerOfflineReward::Conditions() const {
  if (!NextRound) return {};
  // Time aboard that hasn't been claimed counts too: 7,200,000 milliseconds paid and 1,800 seconds
  // aboard make 9,000 seconds, which are 2 full hours.
  const auto banked = static_cast<float>(CumulativeTime / 1000 + Seconds());
  return {{"Offline/Ship/NextChapterTip1", NextRound->TaskChapterRequire,
           PlayerData::Get().Record<PlayerTasks>().CurMainTaskChapter()},
          {"Offline/Ship/NextChapterTip2", NextRound->OfflineTimeRequire, static_cast<int>(banked / Hour)},
          {"Offline/Ship/NextChapterTip3", NextRound->AirShipLevel, Ship->Id}};
}

}  // namespace game
