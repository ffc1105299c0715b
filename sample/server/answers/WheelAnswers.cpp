#include "engine/core/Random.h"
#include "features/wheels/TurntableBookManager.h"
#include "features/wheels/TurntableLevelPrototype.h"
#include "features/wheels/TurntablePrototype.h"
#include "features/wheels/TurntableRewardPrototype.h"
#include "foundation/TimeUtils.h"
#include "server/Answer.h"
#include "server/NewDay.h"
#include "turntable.pb.h"

namespace server {

namespace {

using game::TurntableBookManager;

// Puts a prize into each slot.
void Fill(TurntableInfo& wheel) {
  const game::TurntableRewardPrototype& row = TurntableBookManager::GetTurntableRewardPrototype(wheel);
  wheel.clear_data();
  for (int slot = 1; slot <= TurntableBookManager::SlotCount; ++slot) {
    std::vector<int> prizes;
    std::vector<float> weights;
    for (const game::TurntableRewardListParam& candidate : row.CandidatesOf(slot)) {
      prizes.push_back(candidate.SerialNumber);
      weights.push_back(static_cast<float>(candidate.RandWeight));
    }
    TurntableReward& prize = *wheel.add_data();
    prize.set_index(slot);
    prize.set_id(engine::Random::Shared().Pick(prizes, weights));
  }
}

// The player's wheels. Some are filled anew every week, the others keep their prizes.
TurntableInfoResponse& Wheels(Player& player) {
  constexpr int64_t week = 7 * Day;
  constexpr int forAWeek = 1;
  const int64_t now = game::TimeUtils::GetTimeMS();
  auto& wheels = player.Kept<TurntableInfoResponse>();
  for (int i = 0; i < game::TurntablePrototypeDatas.Size(); ++i) {
    const game::TurntablePrototype& row = game::TurntablePrototypeDatas.At(i);
    TurntableInfo& wheel = i < wheels.info_size() ? *wheels.mutable_info(i) : *wheels.add_info();
    if (wheel.id() == row.Id && (row.StartType != forAWeek || now < wheel.endtime())) continue;
    wheel.Clear();
    wheel.set_id(row.Id);
    wheel.set_level(1);
    if (row.StartType == forAWeek) wheel.set_endtime((now / week + 1) * week);
    Fill(wheel);
  }
  return wheels;
}

TurntableInfo& Find(Player& player, int id) {
  for (TurntableInfo& wheel : *Wheels(player).mutable_info())
    if (wheel.id() == id) return wheel;
  throw Refusal(Gone);
}

int ChooseSlot(const TurntableInfo& wheel) {
  std::vector<int> slots;
  std::vector<float> weights;
  for (int slot = 1; slot <= TurntableBookManager::SlotCount; ++slot)
    if (const float chance = TurntableBookManager::ChanceOf(wheel, slot); chance > 0) {
      slots.push_back(slot);
      weights.push_back(chance);
    }
  if (slots.empty()) throw Refusal(Gone);
  return engine::Random::Shared().Pick(slots, weights);
}

void CountTurn(TurntableInfo& wheel) {
  wheel.set_count(wheel.count() + 1);
  const auto* level = game::GetTurntableLevelPrototypeByTypeAndLevel(wheel.id(), wheel.level());
  if (!level || level->Count == 0) return;
  wheel.set_exp(wheel.exp() + 1);
  if (wheel.exp() < level->Count) return;
  wheel.set_level(wheel.level() + 1);
  wheel.set_exp(0);
  Fill(wheel);
}

const Answer wheels(game::GetTurntableInfoCommand,
                    [](Player& player, const auto&, auto& reply) { reply = Wheels(player); });

const Answer turn(game::TurntableInfoDrawStarCommand, [](Player& player, const auto& request, auto& reply) {
  TurntableInfo& wheel = Find(player, request.id());
  const int slot = ChooseSlot(wheel);
  player.Pay(TurntableBookManager::TurnPrice(wheel), reply);
  const game::RewardData prize = TurntableBookManager::SlotOf(wheel, slot).Prize;
  player.Give({static_cast<int>(prize.RewardType), prize.RewardId, static_cast<int>(prize.Count)}, reply);
  TurntableReward& won = *wheel.mutable_data(slot - 1);
  won.set_count(won.count() + 1);
  CountTurn(wheel);
  reply.set_index(slot);
  *reply.mutable_info() = Wheels(player).info();
});

const Answer refresh(game::TurntableInfoRefreshCommand, [](Player& player, const auto& request, auto& reply) {
  TurntableInfo& wheel = Find(player, request.id());
  if (!TurntableBookManager::CanRefresh(wheel)) throw Refusal(Gone);
  player.Pay(TurntableBookManager::RefreshPrice(wheel), reply);
  wheel.set_refreshcount(wheel.refreshcount() + 1);
  Fill(wheel);
  *reply.mutable_info() = wheel;
});

}  // namespace

}  // namespace server
