#pragma once

#include "net/CommandBase.h"
#include "protocol/Messages.h"

namespace game {

// Stands for the request of a command that sends none, or the reply of one that reads none.
struct Nothing {};

struct CommandOptions {
  bool HasSpinner = true;
  float SpinnerDelay = 0.4f;  // in seconds
  // What a refusal does in place of CommandBase::ShowError. The error may be none.
  void (*Fail)(const ::Error* error) = nullptr;
};

// What all commands share, whatever their messages.
class CommandType {
 public:
  // Every command of the program. The sample server learns from it what there is to answer.
  static const std::vector<const CommandType*>& All();

  const char* const Name;
  const CommandOptions Options;
  // Empty messages of the types that are sent and read; none for Nothing.
  const google::protobuf::Message* const RequestType;
  const google::protobuf::Message* const ReplyType;

 protected:
  friend class CommandBase;
  using Message = google::protobuf::Message;
  using StepsOfAnyKind = void (*)();
  using Apply = void (*)(StepsOfAnyKind steps, const Message* request, const Message* reply,
                         const engine::CallbackBase& action);

  CommandType(const char* name, CommandOptions options, const Message* requestType, const Message* replyType,
              Apply apply, StepsOfAnyKind steps);
  CommandType(const CommandType&) = delete;

  engine::Pin<CommandBase> SendRequest(const Message* request, engine::CallbackBase action) const;

 private:
  void ApplyReply(const google::protobuf::Any& request, const google::protobuf::Any& reply,
                  const engine::CallbackBase& action) const;

  const Apply m_Apply;
  const StepsOfAnyKind m_Steps;
};

// A command that the game server understands: its name, its messages, and what its reply changes. It belongs
// to the folder of its feature. A header declares it,
//   extern const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand;
// and one entry in the .cpp is all there is to write:
//   const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand("buy.buyKey", [](const auto& reply) {
//     RewardManager::HandleRewardList(reply.rewardlist());
//   });
// A sender fills the request, and may add an action for the reply:
//   BuyKeyRequest request;
//   request.set_buycount(3);
//   BuyKeyCommand.Send(request, Bind<&KeyDialog::OnBought>(this));
template <class Request, class Reply = Nothing>
class Command final : public CommandType {
  static constexpr bool HasRequest = !std::is_same_v<Request, Nothing>;
  static constexpr bool HasReply = !std::is_same_v<Reply, Nothing>;

 public:
  using Action = std::conditional_t<HasReply, engine::Callback<void(const Reply&)>, engine::Callback<>>;

  // What the reply changes comes before the sender's action. Steps that take the action call it themselves,
  // if there is one.
  using Steps = void (*)(const Reply&);
  using StepsWithRequest = void (*)(const Request&, const Reply&);
  using StepsWithAction = void (*)(const Request&, const Reply&, const Action&);

  explicit Command(const char* name, CommandOptions options = {})
      : Command(name, options, &ApplyAction, nullptr) {}
  Command(const char* name, Steps steps, CommandOptions options = {})
      : Command(name, options, &ApplySteps, reinterpret_cast<StepsOfAnyKind>(steps)) {}
  Command(const char* name, StepsWithRequest steps, CommandOptions options = {})
      : Command(name, options, &ApplyStepsWithRequest, reinterpret_cast<StepsOfAnyKind>(steps)) {}
  Command(const char* name, StepsWithAction steps, CommandOptions options = {})
      : Command(name, options, &ApplyStepsWithAction, reinterpret_cast<StepsOfAnyKind>(steps)) {}

  // The command that is under way now, for those who also want to know of its failure.
  engine::Pin<CommandBase> Send(const Request& request, Action action = {}) const requires HasRequest {
    return SendRequest(&request, std::move(action));
  }
  engine::Pin<CommandBase> Send(Action action = {}) const requires(!HasRequest) {
    return SendRequest(nullptr, std::move(action));
  }

 private:
  // Of what follows, an entry compiles only what it needs, which takes some 20 ms.
  Command(const char* name, CommandOptions options, Apply apply, StepsOfAnyKind steps)
      : CommandType(name, options, TypeOf<Request>(), TypeOf<Reply>(), apply, steps) {}

  template <class T>
  static const Message* TypeOf() {
    if constexpr (std::is_same_v<T, Nothing>)
      return nullptr;
    else
      return &T::default_instance();
  }
  template <class T>
  static const T& As(const Message* message) {
    if constexpr (std::is_same_v<T, Nothing>) {
      static const Nothing nothing;
      return nothing;
    } else {
      return static_cast<const T&>(*message);
    }
  }

  static void ApplyAction(StepsOfAnyKind, const Message*, const Message* reply,
                          const engine::CallbackBase& action) {
    if (!action) return;
    if constexpr (HasReply)
      static_cast<const Action&>(action)(As<Reply>(reply));
    else
      static_cast<const Action&>(action)();
  }
  static void ApplySteps(StepsOfAnyKind steps, const Message*, const Message* reply,
                         const engine::CallbackBase& action) {
    reinterpret_cast<Steps>(steps)(As<Reply>(reply));
    ApplyAction(steps, nullptr, reply, action);
  }
  static void ApplyStepsWithRequest(StepsOfAnyKind steps, const Message* request, const Message* reply,
                                    const engine::CallbackBase& action) {
    reinterpret_cast<StepsWithRequest>(steps)(As<Request>(request), As<Reply>(reply));
    ApplyAction(steps, nullptr, reply, action);
  }
  static void ApplyStepsWithAction(StepsOfAnyKind steps, const Message* request, const Message* reply,
                                   const engine::CallbackBase& action) {
    reinterpret_cast<StepsWithAction>(steps)(As<Request>(request), As<Reply>(reply),
                                             static_cast<const Action&>(action));
  }
};

}  // namespace game
