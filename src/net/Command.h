#pragma once

#include "net/CommandBase.h"
#include "protocol/Messages.h"

namespace game {

// Stands for the request of a command that sends none, or the reply of one that reads none.
struct Nothing {};

struct CommandOptions {
  bool HasSpinner = true;
  float SpinnerDelay = 0.4f;  // in seconds
  // Replaces CommandBase::ShowError. The error may be none.
  void (*Fail)(const ::Error* error) = nullptr;
};

// What all commands share, whatever their messages.
class CommandType {
 public:
  // Every command of the program. The sample server learns from it what there is to answer.
  static const std::vector<const CommandType*>& All();

  const std::string Name;
  const CommandOptions Options;
  // Empty messages of the types that are sent and read; none for Nothing.
  const google::protobuf::Message* const RequestType;
  const google::protobuf::Message* const ReplyType;

 protected:
  friend class CommandBase;
  using Apply = void (*)(const CommandType& type, const google::protobuf::Any& request,
                         const google::protobuf::Any& reply, const engine::CallbackBase& action);

  CommandType(const char* name, CommandOptions options, const google::protobuf::Message* requestType,
              const google::protobuf::Message* replyType, Apply apply);
  CommandType(const CommandType&) = delete;

  engine::Pin<CommandBase> SendRequest(const google::protobuf::Message* request,
                                       engine::CallbackBase action) const;

 private:
  const Apply m_Apply;
};

// A command that the game server understands: its name, its messages, and what its reply changes. A header
// declares it,
//   extern const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand;
// and one entry in the .cpp is all there is to write:
//   const Command<BuyKeyRequest, BuyKeyResponse> BuyKeyCommand("buy.buyKey", [](const BuyKeyResponse& reply) {
//     PlayerData::Native()->SpendPlayerRes(reply.costlist());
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
      : CommandType(name, options, TypeOf<Request>(), TypeOf<Reply>(), &ApplyReply) {}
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
  template <class Message>
  static const google::protobuf::Message* TypeOf() {
    if constexpr (std::is_same_v<Message, Nothing>)
      return nullptr;
    else
      return &Message::default_instance();
  }
  template <class Message>
  static Message ReadAny(const google::protobuf::Any& packed) {
    if constexpr (std::is_same_v<Message, Nothing>)
      return {};
    else
      return ReadMessage<Message>(packed);
  }

  static void ApplyReply(const CommandType& type, const google::protobuf::Any& packedRequest,
                         const google::protobuf::Any& packedReply, const engine::CallbackBase& untyped) {
    auto& self = static_cast<const Command&>(type);
    auto& action = static_cast<const Action&>(untyped);
    auto reply = ReadAny<Reply>(packedReply);
    if (self.m_StepsWithAction)
      return self.m_StepsWithAction(ReadAny<Request>(packedRequest), reply, action);
    if (self.m_StepsWithRequest) self.m_StepsWithRequest(ReadAny<Request>(packedRequest), reply);
    if (self.m_Steps) self.m_Steps(reply);
    if (!action) return;
    if constexpr (HasReply)
      action(reply);
    else
      action();
  }

  Steps m_Steps = nullptr;
  StepsWithRequest m_StepsWithRequest = nullptr;
  StepsWithAction m_StepsWithAction = nullptr;
};

}  // namespace game
