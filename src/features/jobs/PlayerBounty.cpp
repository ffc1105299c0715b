/*
 * Keeps the player's job board as the server tells it, and works out from it what the screens ask
 * for. Messages arrive through the On... methods, which change jobs in place by uuid, so that a
 * dialog or cell holding a job sees the new times and cards. State, progress and price aren't
 * stored but reckoned from the server's clock at each call.
 */
#include "features/jobs/PlayerBounty.h"

#include "bounty.pb.h"
#include "data/SystemPrototype.h"
#include "features/jobs/BountyCommands.h"
#include "features/jobs/BountyLevelPrototype.h"
#include "features/jobs/BountyTaskPrototype.h"
#include "foundation/TimeUtils.h"
#include "model/BaseData.h"
#include "model/FeatureFetch.h"
#include "model/HeroOccupyType.h"
#include "model/PlayerData.h"
#include "model/Price.h"
#include "ui/DialogManager.h"
#include "ui/TipDialog.h"

namespace game {

namespace {

const FeatureFetch today(
    FunctionType::BOUNTY, [] { GetBountyInfoCommand.Fetch(); }, FeatureFetch::AtLoginAndEachDay);

// Looks at HeroId alone and not at the state, so a card stays busy until the job leaves the board
// or loses its cards.
const HeroOccupation underway(HeroOccupyType::OfferReward, [](PlayerData& player, int64_t uuid) {
  return std::ranges::any_of(player.Record<PlayerBounty>().BountyDataList(), [&](const auto& mission) {
    return std::ranges::count(mission->HeroId, uuid) > 0;
  });
});

}  // namespace

// --- A job ---

BountyData::BountyData(const ::BountyTaskInfo& mission)
    : UUid(mission.uuid()), Proto(&BountyTaskDatas[mission.taskid()]) {
  // The uuid and the row are set here once; later messages replace only the times and the cards.
  OnUpdateBountyData(mission);
}

void BountyData::OnUpdateBountyData(const ::BountyTaskInfo& mission) {
  StartTime = mission.starttime();
  EndTime = mission.endtime();
  HeroId.assign(mission.heroid().begin(), mission.heroid().end());
}

BountyState BountyData::State() const {
  if (HeroId.empty()) return BountyState::Offered;
  // Equal times mean back at once, whatever the clock says.
  const bool isBack = !TimeUtils::IsAhead(EndTime) || EndTime == StartTime;
  return isBack ? BountyState::Back : BountyState::Underway;
}

static double SecondsOnTheWay(const BountyData& mission) {
  return static_cast<double>(TimeUtils::GetServerTimeMS() - mission.StartTime) / 1000;
}

float BountyData::PartDone() const {
  // The lower bound of 1 keeps a CostTime of 0 from dividing by zero, and the clamp holds a start
  // still ahead at 0 and a late look at 1. Of 28800 s, 7200 give 0.25.
  return std::clamp(static_cast<float>(SecondsOnTheWay(*this) / std::max(Proto->CostTime, 1)), 0.f, 1.f);
}

Price BountyData::SpeedUpPrice() const {
  constexpr int row = 27;
  const int step = std::max(SystemPara(row), 1), priceOfStep = SystemPara(row, 1);
  // A step that has begun is paid in full. With steps of 3600 s at 5 diamonds, 24800 s left are
  // 6.9 steps, so 7, and cost 35. When no time is left, one step is still paid.
  const double steps = std::ceil((Proto->CostTime - SecondsOnTheWay(*this)) / step);
  return {PlayerDataKey::Diamond, priceOfStep * std::max(static_cast<int64_t>(steps), int64_t{1})};
}

// --- The board ---

const BountyLevelPrototype* PlayerBounty::LevelProto() const {
  return &BountyLevelDatas[Level];
}

void PlayerBounty::OnLoadBountyInfo(const ::BountyInfoResponse& board) {
  Level = board.info().level();
  CurCount = board.info().exp();
  NextResetTime = board.nextresettime();
  OnRefreshBountyData(board.task());
}

void PlayerBounty::OnReceived(const ::ReceiveBountyRewardResponse& reply, int64_t uuid) {
  // Keeps the old level, so that only a rise brings the message below.
  int earlierLevel = std::exchange(Level, reply.bountyinfo().level());
  CurCount = reply.bountyinfo().exp();
  for (const ::BountyTaskInfo& mission : reply.task()) OnUpdateBountyData(mission);
  // After the loop, as the loop would add the job again if the reply still named it.
  m_Missions.Remove(uuid);
  if (Level > earlierLevel)
    DialogManager::NewDialog<TipDialog>()->ShowTerm("UI/Common/BOUNTY/Levelup", 1, {},
                                                    TipDialog::Background::Patterned);
}

void PlayerBounty::OnRefreshBountyData(const Messages<::BountyTaskInfo>& missions) {
  // The new list is the whole board: a job that it doesn't name is dropped. One that it names
  // keeps its object, so pointers held elsewhere stay up to date.
  auto earlier = std::exchange(m_Missions, {});
  for (const ::BountyTaskInfo& mission : missions) {
    if (auto known = earlier.ValueOr(mission.uuid(), nullptr)) m_Missions.Set(mission.uuid(), known);
    OnUpdateBountyData(mission);
  }
}

void PlayerBounty::OnUpdateBountyData(const ::BountyTaskInfo& mission) {
  if (const auto* known = m_Missions.Find(mission.uuid()))
    (*known)->OnUpdateBountyData(mission);
  else
    m_Missions.Add(mission.uuid(), std::make_shared<BountyData>(mission));
}

}  // namespace game
