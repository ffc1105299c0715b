#pragma once

#include "net/Command.h"
#include "recharge.names.h"

namespace game {

extern const Command<CreateOrderRequest, CreateOrderResponse> CreateOrderCommand;

// The player buys a product for real money. He pays the store through which he has the game; what he has
// bought comes by itself, perhaps only at the next start. The callback hears whether the money has arrived,
// unless the player changes his mind.
void StartRecharge(int rechargeId, engine::Callback<void(bool isPaid)> done = {});

// As the player's store writes it.
std::string PriceOfRecharge(int rechargeId);

// What else the arrival of a product changes, in the .cpp file of the feature that it belongs to:
//   const DeliveryFollowUp cards({997, 998, 999}, [] { GetMonthCardCommand.Fetch(); });
// The model has what it brought by then.
class DeliveryFollowUp {
 public:
  using Steps = void (*)();
  DeliveryFollowUp(std::initializer_list<int> products, Steps steps);
  // Of any product.
  explicit DeliveryFollowUp(void (*steps)(int product));
  DeliveryFollowUp(const DeliveryFollowUp&) = delete;
};

}  // namespace game
