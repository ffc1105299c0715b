#pragma once

#include "net/CommandType.h"

namespace game {

// A command that the game server understands: its name, its messages, and what its reply changes. It belongs
// to the folder of its feature. A header declares it,
//   extern const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand;
// and one entry in the .cpp is all there is to write, with the header of its messages, "buy.pb.h":
//   const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand("buy.buyKey", [](const auto& reply) {
//     RewardManager::HandleRewardList(reply.rewardlist());
//   });
// A sender fills the request, and may add an action for the reply, and one for when the server refuses or is
// silent:
//   BuyKeyRequest request;
//   request.set_buycount(3);
//   auto command = BuyKeyCommand.Send(request, Bind<&KeyDialog::OnBought>(this));
//   command->CallOnFailure(Bind<&KeyDialog::Close>(this));
// The sample server replies with an empty message, until it is told better in sample/server/answers.
template <class Request, class Reply = Nothing>
class Command final : public CommandType {
  static constexpr bool HasRequest = !std::is_same_v<Request, Nothing>;
  static constexpr bool HasReply = !std::is_same_v<Reply, Nothing>;

 public:
  using Action = std::conditional_t<HasReply, engine::Callback<void(const Reply&)>, engine::Callback<>>;

  // What the reply changes comes before the sender's action. Steps that take the action call it themselves,
  // if there is one.
  using Steps = void (*)(const Reply& reply);
  using StepsWithRequest = void (*)(const Request& request, const Reply& reply);
  using StepsWithAction = void (*)(const Request& request, const Reply& reply, const Action& action);

  explicit Command(const char* name, CommandOptions options = {})
      : CommandType(name, options, TypeOf<Request>(), TypeOf<Reply>()) {}
  Command(const char* name, Steps steps, CommandOptions options = {}) : Command(name, options) {
    m_Steps = steps;
  }
  Command(const char* name, StepsWithRequest steps, CommandOptions options = {}) : Command(name, options) {
    m_StepsWithRequest = steps;
  }
  Command(const char* name, StepsWithAction steps, CommandOptions options = {}) : Command(name, options) {
    m_StepsWithAction = steps;
  }

  // The command that is under way now, for those who also want to know of its failure.
  engine::Pin<CommandBase> Send(const Request& request, Action action = {}) const requires HasRequest {
    return SendRequest(&request, std::move(action));
  }
  engine::Pin<CommandBase> Send(Action action = {}) const requires(!HasRequest) {
    return SendRequest(nullptr, std::move(action));
  }

 private:
  template <class T>
  static const Message* TypeOf() {
    if constexpr (std::is_same_v<T, Nothing>)
      return nullptr;
    else
      return &T::default_instance();
  }

  void Apply(const Message* anyRequest, const Message* anyReply,
             const engine::CallbackBase& anyAction) const override {
    const auto& request = Nothing::Or<const Request>(anyRequest);
    const auto& reply = Nothing::Or<const Reply>(anyReply);
    const auto& action = static_cast<const Action&>(anyAction);
    if (m_StepsWithAction) return m_StepsWithAction(request, reply, action);
    if (m_Steps) m_Steps(reply);
    if (m_StepsWithRequest) m_StepsWithRequest(request, reply);
    if (!action) return;
    if constexpr (HasReply)
      action(reply);
    else
      action();
  }

  // One of them at most.
  Steps m_Steps = nullptr;
  StepsWithRequest m_StepsWithRequest = nullptr;
  StepsWithAction m_StepsWithAction = nullptr;
};

}  // namespace game
