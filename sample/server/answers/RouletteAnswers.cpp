#include "engine/core/Random.h"
#include "features/events/ActivityCommands.h"
#include "features/events/PlayerActivities.h"
#include "features/events/RoulettePrototype.h"
#include "server/Answer.h"
#include "server/Event.h"

namespace server {

namespace {

constexpr int Fish = 60008;
constexpr int MillWheel = static_cast<int>(game::ActivityTag::ChristmasRouletteActivity);

void PutUp(Player&, Activity& event) {
  event.mutable_christmasroulette()->set_id(game::RoulettePrototypeDatas.At(0).Id);
}

const Event millWheel(MillWheel, {.FirstDay = 15,
                                  .Begin = &PutUp,
                                  .End = [](Player&, const Activity&) {},  // the fish stay his
                                  .Finds = {{Fish, 5}}});

// Each prize can be won once on a wheel.
int ChooseSlot(const ChristmasRoulette& wheel, const game::RoulettePrototype& row) {
  std::vector<int> slots;
  std::vector<float> weights;
  for (int slot = 0; slot < std::ssize(row.RewardList); ++slot) {
    if (std::ranges::count(wheel.receiveindex(), slot) > 0) continue;
    slots.push_back(slot);
    weights.push_back(static_cast<float>(row.RewardList[slot].RewardWeight));
  }
  return engine::Random::Shared().Pick(slots, weights);
}

// The best prize ends the wheel, and the next one comes.
const Answer turn(game::ChristmasRouletteStartCommand, [](Player& player, const auto&, auto& reply) {
  ChristmasRoulette& wheel = *Event::Now(player, MillWheel).mutable_christmasroulette();
  const game::RoulettePrototype& row = game::RoulettePrototypeDatas[wheel.id()];
  player.Pay(row.Cost, reply);
  const int slot = ChooseSlot(wheel, row);
  const game::RouletteRewardParam& prize = row.RewardList[slot];
  player.Give({prize.RewardType, prize.RewardId, prize.RewardNum}, reply);
  reply.set_id(wheel.id());
  reply.set_index(slot);
  wheel.add_receiveindex(slot);
  if (!prize.IfSpecial) return;
  wheel.Clear();
  wheel.set_id(row.NextId);
  *reply.mutable_christmasroulette() = wheel;
});

}  // namespace

}  // namespace server
