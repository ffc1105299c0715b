#include "engine/core/Hash.h"
#include "features/shop/Recharge.h"
#include "features/shop/RechargePrototype.h"
#include "init.pb.h"
#include "recharge.pb.h"
#include "server/Answer.h"

namespace server {

namespace {

constexpr int NotForSale = 12;

const Answer order(game::CreateOrderCommand, [](Player& player, const auto& request, auto& reply) {
  if (!game::RechargeDatas.Contains(request.rechargeid())) throw Refusal(NotForSale);
  reply.set_token(engine::NewUuid());
  player.Orders[reply.token()] = request.rechargeid();
});

RechargeInfo& FindOrAdd(Player& player, int product) {
  auto& all = *player.Kept<Init>().mutable_rechargeinfo();
  for (RechargeInfo& known : all)
    if (known.rechargeid() == product) return known;
  RechargeInfo& added = *all.Add();
  added.set_rechargeid(product);
  return added;
}

}  // namespace

bool Player::Deliver(const std::string& order) {
  auto found = Orders.find(order);
  if (found == Orders.end()) return false;
  int product = std::exchange(found->second, 0);
  if (product == 0) return true;
  const game::RechargePrototype& row = *game::RechargeDatas.Find(product);
  RechargeAwardResponse delivery;
  for (int reward : row.Rewards) GiveReward(reward, delivery);
  RechargeInfo& bought = FindOrAdd(*this, product);
  bought.set_buycount(bought.buycount() + 1);
  bought.set_totalcount(bought.totalcount() + 1);
  *delivery.mutable_rechargeinfo() = Kept<Init>().rechargeinfo();
  delivery.set_rechargeid(product);
  delivery.set_price(row.DefaultDollarPrice);
  Push("push.rechargeAward", delivery);
  return true;
}

}  // namespace server
