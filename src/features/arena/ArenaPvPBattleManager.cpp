#include "features/arena/ArenaPvPBattleManager.h"

#include "arena.pb.h"
#include "battle/modes/BattleMode.h"
#include "data/CostPrototype.h"
#include "features/arena/ArenaCommands.h"
#include "features/arena/ArenaPvpBattleMainDialog.h"
#include "features/arena/ArenaPvpLastRankDialog.h"
#include "foundation/TimeUtils.h"
#include "model/DailyReset.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "model/UnLockManager.h"
#include "settings/SettingUtil.h"
#include "ui/DialogManager.h"
#include "ui/FeatureDoor.h"
#include "ui/RedPointSystem.h"

namespace game {

namespace {

const ArenaPvPBattleManager& Arena() {
  return PlayerData::Get().Record<ArenaPvPBattleManager>();
}

const FeatureDoor door("ARENA",
                       [] {
                         SettingUtil::SetIsFirstArenaActivityDataCount(0);
                         ArenaPvPBattleManager::OnGetArenaInfo(true);
                       },
                       {.IsOnOffer = [] { return !Arena().IsBeingReset(); }, .NotNow = "Error/101"});

// Until the player has looked, once in each run and each day.
const RedPointCondition tickets(RedPointFunctionBranch::IsHasArenaActivityDataCount, [] {
  const int64_t reset = Arena().State->resettime().starttime();
  return UnLockManager::IsFunctionOpen(FunctionType::ARENA) &&
         PlayerData::Get().GetAmount(PlayerDataKey::ArenaTicket) > 0 &&
         SettingUtil::GetIsFirstArenaActivityDataCount() == 1 && (reset == 0 || TimeUtils::IsAhead(reset));
});
const LoginStep firstLook(LoginStep::FirstLogin, [](PlayerData&, const ::Init&) {
  SettingUtil::SetIsFirstArenaActivityDataCount(1);
});
const DailyReset newDay([] { SettingUtil::SetIsFirstArenaActivityDataCount(1); });

}  // namespace

ArenaPvPBattleManager::ArenaPvPBattleManager()
    : State(std::make_shared<::ArenaInfoResponse>()),
      Kings(std::make_shared<::ArenaAreaKingInfo>()),
      Reports(std::make_shared<::ArenaBattleReportResponse>()) {}

const ::ArenaInfo& ArenaPvPBattleManager::MyArenaInfo() const {
  return State->arenainfo();
}

bool ArenaPvPBattleManager::IsAtTop() const {
  return MyArenaInfo().level() == TopLevel;
}

const ::ArenaRankInfo* ArenaPvPBattleManager::FindInLeague(int64_t uid) const {
  const auto& ranks = State->ranklist();
  const auto entry = std::ranges::find(ranks, uid, &::ArenaRankInfo::uid);
  return entry == ranks.end() ? nullptr : &*entry;
}

bool ArenaPvPBattleManager::IsPlaceToWin(int64_t uid) const {
  const ::ArenaRankInfo* rival = FindInLeague(uid);
  return IsAtTop() || (rival && rival->rank() < MyArenaInfo().rank());
}

bool ArenaPvPBattleManager::CanClimb(const ::ArenaInfo& info) {
  constexpr int lastRank = 3;
  return info.level() < TopLevel - 1 && info.rank() <= lastRank;
}

constexpr const char* PricesToClimb = "ArenaUpBattleTicket";

bool ArenaPvPBattleManager::HasClimbsLeft(const ::ArenaInfo& info) {
  return CostDatas[PricesToClimb].Left(info.uplevelbattlecount()) > 0;
}

Refusal ArenaPvPBattleManager::WhyNotClimb() const {
  return HasClimbsLeft(MyArenaInfo()) ? PriceToClimb(MyArenaInfo()).WhyNotPay() : NoBattlesLeft;
}

Price ArenaPvPBattleManager::PriceToClimb(const ::ArenaInfo& info) {
  return Price::Rising(PricesToClimb, info.uplevelbattlecount());
}

bool ArenaPvPBattleManager::IsBeingReset() const {
  const int64_t now = TimeUtils::GetServerTimeMS();
  return now > State->resettime().starttime() && now < State->resettime().endtime();
}

void ArenaPvPBattleManager::OnGetArenaInfo(bool isReceive) {
  if (!UnLockManager::IsFunctionOpen(FunctionType::ARENA)) return;
  GetArenaAreaKingInfoCommand.Fetch();
  GetArenaBattleReportCommand.Fetch();
  ArenaInfoRequest request;
  request.set_isreward(isReceive);
  // At login it comes by the way; who enters waits for it.
  if (!isReceive) return GetArenaInfoCommand.Fetch(request);
  GetArenaInfoCommand.Send(request, {engine::Nobody, [](const ::ArenaInfoResponse& reply) {
                                       DialogManager::ForceDialog<ArenaPvpBattleMainDialog>()->OnInit();
                                       if (reply.rewardinfo_size() > 0)
                                         DialogManager::PopDialog<ArenaPvpLastRankDialog>()->OnInit();
                                     }});
}

bool ArenaPvPBattleManager::IsRobot(int64_t uid) {
  constexpr int64_t firstPlayer = 10'000'000'000'000;
  return uid < firstPlayer;
}

int ArenaPvPBattleManager::RobotId(int64_t uid) {
  constexpr int64_t numbersOfARobot = 10'000;
  return static_cast<int>(uid / numbersOfARobot);
}

}  // namespace game
