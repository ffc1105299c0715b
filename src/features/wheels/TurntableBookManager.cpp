/*
 * Keeps the wheels as the server last sent them and works out, with the design tables, what their
 * slots hold, how likely they are and what a turn or refill costs. The replies to the info and
 * start commands replace the whole list, while a refresh replaces one wheel. The rules are static
 * and take the wheel as a parameter, so they work on a copy as well. Slots, chances and turn
 * prices all go through GetTurntableRewardPrototype, which picks the reward row.
 */
#include "features/wheels/TurntableBookManager.h"

#include "features/wheels/TurntableLevelPrototype.h"
#include "features/wheels/TurntablePrototype.h"
#include "features/wheels/TurntableRewardPrototype.h"
#include "model/FeatureFetch.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "turntable.pb.h"

namespace game {

namespace {

TurntableBookManager& Wheels() {
  return PlayerData::Get().Record<TurntableBookManager>();
}

const FeatureFetch wheels(FunctionType::DestinyClock, [] { GetTurntableInfoCommand.Fetch(); });

}  // namespace

const Command<Nothing, TurntableInfoResponse> GetTurntableInfoCommand("turntable.info",
                                                                      [](const auto& reply) {
                                                                        Wheels().OnSetData(reply.info());
                                                                      });

const Command<TurntableStartRequest, TurntableStartResponse> TurntableInfoDrawStarCommand(
    "turntable.start",
    [](const auto& reply) {
      // No window opens here, because the wheel dialog shows the prize itself once its light has
      // stopped.
      RewardManager::HandleRewardList(reply.rewardlist(), {.OpenWnd = false});
      Wheels().OnSetData(reply.info());
    },
    {.Costs = Payment::CountsForNoTask});

const Command<TurntableRefreshRequest, TurntableRefreshResponse> TurntableInfoRefreshCommand(
    "turntable.refresh", [](const auto& reply) { Wheels().OnRefreshed(reply.info()); },
    {.Costs = Payment::CountsForNoTask});

const Messages<::TurntableInfo>& TurntableBookManager::TurntableInfoList() const {
  return m_Wheels->info();
}

const ::TurntableInfo* TurntableBookManager::Find(int id) const {
  auto wheel = std::ranges::find(m_Wheels->info(), id, &::TurntableInfo::id);
  return wheel == m_Wheels->info().end() ? nullptr : &*wheel;
}

void TurntableBookManager::OnSetData(const Messages<::TurntableInfo>& wheels) {
  *m_Wheels->mutable_info() = wheels;
}

void TurntableBookManager::OnRefreshed(const ::TurntableInfo& refreshed) {
  // A wheel that isn't in the list yet is not added; the reply then changes nothing.
  for (::TurntableInfo& wheel : *m_Wheels->mutable_info())
    if (wheel.id() == refreshed.id()) wheel = refreshed;
}

// The prizes of some wheels get better with their level.
const TurntableRewardPrototype& TurntableBookManager::GetTurntableRewardPrototype(
    const ::TurntableInfo& wheel) {
  // A row for this wheel at this level goes first; without one, the wheel's own row names the
  // reward row.
  const auto* level = GetTurntableLevelPrototypeByTypeAndLevel(wheel.id(), wheel.level());
  return TurntableRewardPrototypeDatas[level ? level->TurntableId
                                             : TurntablePrototypeDatas[wheel.id()].TurntableId];
}

TurntableSlot TurntableBookManager::SlotOf(const ::TurntableInfo& wheel, int slot) {
  const TurntableRewardPrototype& row = GetTurntableRewardPrototype(wheel);
  // The server says which candidate lies in the slot and how often it was drawn; limit, weight and
  // the prize itself come from the design row.
  auto dealt = std::ranges::find(wheel.data(), slot, &::TurntableReward::index);
  // A slot missing from either side is neither endless nor has anything left, so it counts as used
  // up and adds nothing to the chances.
  if (dealt == wheel.data().end() || static_cast<size_t>(slot) > row.LotteryParam.size())
    return {RewardData(ERewardType::Invalid, 0, 0)};
  const auto& candidates = row.CandidatesOf(slot);
  auto prize = std::ranges::find(candidates, dealt->id(), &TurntableRewardListParam::SerialNumber);
  const TurntableRewardLotteryParam& place = row.LotteryParam[static_cast<size_t>(slot) - 1];
  // With a limit of 2 and one draw, Left is 1. An unknown candidate makes only the prize invalid;
  // limit and weight still count.
  return {prize == candidates.end() ? RewardData(ERewardType::Invalid, 0, 0)
                                    : RewardData({prize->RewardType, prize->RewardId, prize->RewardNum}),
          place.RewardNum == 0, place.RewardNum - dealt->count(), place.RewardWeight};
}

float TurntableBookManager::ChanceOf(const ::TurntableInfo& wheel, int slot) {
  int all = 0;
  // Used-up slots leave the sum, so their share goes to the others: with weights 50, 30 and 20 and
  // the last one used up, the first has 50 / 80 = 0.625.
  for (int each = 1; each <= SlotCount; ++each)
    if (const TurntableSlot other = SlotOf(wheel, each); !other.IsUsedUp()) all += other.Weight;
  const TurntableSlot own = SlotOf(wheel, slot);
  // Returning 0 first also avoids a division by zero when all slots are used up.
  return own.IsUsedUp() ? 0 : static_cast<float>(own.Weight) / static_cast<float>(all);
}

Refusal TurntableBookManager::WhyNotTurn(const ::TurntableInfo& wheel) {
  // One open slot is enough to make the price the only question left.
  for (int slot = 1; slot <= SlotCount; ++slot)
    if (!SlotOf(wheel, slot).IsUsedUp()) return TurnPrice(wheel).WhyNotPay();
  return "UI/Turntable/AllRewardGot";
}

Price TurntableBookManager::TurnPrice(const ::TurntableInfo& wheel) {
  return GetTurntableRewardPrototype(wheel).Cost;
}

bool TurntableBookManager::CanRefresh(const ::TurntableInfo& wheel) {
  // An empty cost in the table marks a wheel that can't be refilled.
  return !TurntablePrototypeDatas[wheel.id()].RefreshCost.empty();
}

Price TurntableBookManager::RefreshPrice(const ::TurntableInfo& wheel) {
  // The number of refills so far decides how far the price has risen.
  return Price::Rising(TurntablePrototypeDatas[wheel.id()].RefreshCost, wheel.refreshcount());
}

}  // namespace game
