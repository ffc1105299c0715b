#pragma once

#include <memory>
#include <vector>

#include "net/Command.h"

namespace game {

// As long as somebody keeps what this answers, no window shows rewards; then one shows all that came.
std::shared_ptr<const void> GatherRewards();

// Sends a command for each thing that one tap takes:
//   TakeAll(ReceiveSignInRewardCommand, &ReceiveSevenDayRewardRequest::set_day, days);
template <class Request, class Reply, class Number>
void TakeAll(const Command<Request, Reply>& command, void (Request::*setNumber)(Number),
             const std::vector<int>& numbers) {
  const auto all = GatherRewards();
  for (const int number : numbers) {
    Request request;
    (request.*setNumber)(number);
    command.Send(request, {engine::Nobody, [all](const Reply&) {}});
  }
}

}  // namespace game
