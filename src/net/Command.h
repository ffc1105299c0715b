#pragma once

#include "engine/core/Console.h"
#include "net/CommandType.h"

namespace game {

// A command that the game server understands: its name, its messages, and what its reply changes. It belongs
// to the folder of its feature. A header declares it,
//   extern const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand;
// and one entry in the .cpp is all there is to write, with the header of its messages, "buy.pb.h":
//   const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand("buy.buyKey", [](const auto& reply) {
//     RewardManager::HandleRewardList(reply.rewardlist());
//   });
// The costs in the reply's CostList are paid before these steps (CommandOptions::Costs).
// A sender fills the request, and may add an action for the reply, and one for when the server refuses or is
// silent:
//   BuyKeyRequest request;
//   request.set_buycount(3);
//   auto command = BuyKeyCommand.Send(request, Bind<&KeyDialog::OnBought>(this));
//   command->CallOnFailure(Bind<&KeyDialog::Close>(this));
// The sample server replies with an empty message, and says so, until it has an answer in
// sample/server/answers.
template <class Request, class Reply = Nothing>
class Command final : public CommandType {
  static constexpr bool HasRequest = !std::is_same_v<Request, Nothing>;
  static constexpr bool HasReply = !std::is_same_v<Reply, Nothing>;

 public:
  using Action = std::conditional_t<HasReply, engine::Callback<void(const Reply&)>, engine::Callback<>>;

  // What the sender wants done after the reply. He may have gone, or have been told that no answer came; an
  // exception of his doesn't concern the command.
  class Sender {
   public:
    explicit Sender(const engine::CallbackBase& action) : m_Action(static_cast<const Action&>(action)) {}
    void operator()(const Reply& reply) const {
      if (m_Action) engine::Guarded([&] { Call(reply); });
    }

   private:
    void Call(const Reply& reply) const {
      if constexpr (HasReply)
        m_Action(reply);
      else
        m_Action();
    }
    const Action& m_Action;
  };

  // What the reply changes: all that must reach the model, since the sender may not hear of it. He is told
  // after these steps, or by them.
  using Steps = void (*)(const Reply& reply);
  using StepsWithRequest = void (*)(const Request& request, const Reply& reply);
  using StepsWithSender = void (*)(const Request& request, const Reply& reply, const Sender& tellSender);

  explicit Command(const char* name, CommandOptions options = {})
      : CommandType(name, options, TypeOf<Request>(), TypeOf<Reply>()) {}
  Command(const char* name, Steps steps, CommandOptions options = {}) : Command(name, options) {
    m_Steps = steps;
  }
  Command(const char* name, StepsWithRequest steps, CommandOptions options = {}) : Command(name, options) {
    m_StepsWithRequest = steps;
  }
  Command(const char* name, StepsWithSender steps, CommandOptions options = {}) : Command(name, options) {
    m_StepsWithSender = steps;
  }

  // The command that is under way now, for those who also want to know of its failure.
  engine::Pin<CommandBase> Send(const Request& request, Action action = {}) const requires HasRequest {
    return SendRequest(&request, std::move(action), Options.HasSpinner);
  }
  engine::Pin<CommandBase> Send(Action action = {}) const requires(!HasRequest) {
    return SendRequest(nullptr, std::move(action), Options.HasSpinner);
  }
  // What the game asks for by itself, while the player goes on.
  void Fetch(Action action = {}) const requires(!HasRequest) {
    constexpr bool hasSpinner = false;
    SendRequest(nullptr, std::move(action), hasSpinner);
  }
  void Fetch(const Request& request, Action action = {}) const requires HasRequest {
    constexpr bool hasSpinner = false;
    SendRequest(&request, std::move(action), hasSpinner);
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
             const engine::CallbackBase& action) const override {
    const auto& request = Nothing::Or<const Request>(anyRequest);
    const auto& reply = Nothing::Or<const Reply>(anyReply);
    Sender tellSender(action);
    if (m_StepsWithSender) return m_StepsWithSender(request, reply, tellSender);
    if (m_Steps) m_Steps(reply);
    if (m_StepsWithRequest) m_StepsWithRequest(request, reply);
    tellSender(reply);
  }

  // One of them at most.
  Steps m_Steps = nullptr;
  StepsWithRequest m_StepsWithRequest = nullptr;
  StepsWithSender m_StepsWithSender = nullptr;
};

}  // namespace game
