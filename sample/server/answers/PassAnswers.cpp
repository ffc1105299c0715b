#include "battleToken.pb.h"
#include "features/passes/LevelPassCommands.h"
#include "features/passes/LevelPassPrototype.h"
#include "features/passes/PlayerLevelPass.h"
#include "init.pb.h"
#include "model/Price.h"
#include "server/Answer.h"

namespace server {

namespace {

constexpr int NotDone = 9, AlreadyTaken = 93;

LevelBattleTokenInfo& Pass(Player& player) {
  auto& state = player.Kept<Init>();
  LevelBattleTokenInfo& pass = *state.mutable_levelbattletokeninfo();
  for (const RechargeInfo& product : state.rechargeinfo())
    if (product.rechargeid() == game::PlayerLevelPass::Premium ||
        product.rechargeid() == game::PlayerLevelPass::TravelPass)
      pass.set_isrecharge(true);
  return pass;
}

const Answer begin(game::BuyLevelPassCommand, [](Player& player, const auto&, auto& reply) {
  if (Pass(player).isdiamond()) throw Refusal(AlreadyTaken);
  player.Pay(game::PlayerLevelPass::PriceToBegin(), reply);
  Pass(player).set_isdiamond(true);
  *reply.mutable_battletokeninfo() = Pass(player);
});

// Whatever of a level the player may have, and has not taken yet.
const Answer takeReward(game::ReceiveLevelPassCommand, [](Player& player, const auto& request, auto& reply) {
  LevelBattleTokenInfo& pass = Pass(player);
  const game::LevelPassPrototype* step = game::LevelPassDatas.Find(request.id());
  if (!step || !pass.isdiamond() || player.Kept<Init>().playerlevel() < step->RequiredPlayerLevel)
    throw Refusal(NotDone);
  auto take = [&](auto& taken, const std::vector<int>& rewards) {
    if (std::ranges::count(taken, step->Id) > 0) return false;
    taken.Add(step->Id);
    for (int reward : rewards) player.GiveReward(reward, reply);
    return true;
  };
  bool isGiven = take(*pass.mutable_receiveid(), step->NormalReward);
  if (pass.isrecharge()) isGiven |= take(*pass.mutable_receiveseniorid(), step->HighReward);
  if (!isGiven) throw Refusal(AlreadyTaken);
});

}  // namespace

}  // namespace server
