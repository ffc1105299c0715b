/*
 * Registers the command types, sends their commands and applies the replies. A reply is unpacked
 * by the type's empty sample message, its costs are paid, and then the virtual Apply runs the
 * feature's steps and the sender's action.
 */
#include "net/CommandType.h"

#include "model/PlayerData.h"
#include "reward.pb.h"

namespace game {

namespace {

std::vector<const CommandType*>& Types() {
  static std::vector<const CommandType*> types;
  return types;
}

// New() makes an empty message of the sample's real type. A null type, which stands for Nothing,
// gives null.
std::unique_ptr<google::protobuf::Message> Unpack(const google::protobuf::Message* type,
                                                  const google::protobuf::Any& packed) {
  if (!type) return nullptr;
  std::unique_ptr<google::protobuf::Message> message(type->New());
  Read(*message, packed);
  return message;
}

void Pay(const google::protobuf::Message& reply, Payment payment) {
  // The cost list is found by its message type, so replies may give the field any name.
  const auto* field = FindField(reply, *::CostList::descriptor());
  if (!field || payment == Payment::InSteps) return;
  const auto& costs = static_cast<const ::CostList&>(reply.GetReflection()->GetMessage(reply, field));
  PlayerData& player = PlayerData::Get();
  payment == Payment::CountsForTasks ? player.SpendPlayerRes(costs) : player.OnUseCostList(costs);
}

}  // namespace

CommandType::CommandType(const char* name, CommandOptions options, const Message* requestType,
                         const Message* replyType)
    : Name(name), Options(options), RequestType(requestType), ReplyType(replyType) {
  Types().push_back(this);
}

void CommandType::ApplyReply(const google::protobuf::Any& request, const google::protobuf::Any& reply,
                             const engine::CallbackBase& action) const {
  const auto message = Unpack(ReplyType, reply);
  if (message) Pay(*message, Options.Costs);
  // The unpacked request is a temporary that lives until Apply returns; steps must not keep a
  // pointer to it.
  Apply(Unpack(RequestType, request).get(), message.get(), action);
}

const std::vector<const CommandType*>& CommandType::All() {
  return Types();
}

engine::Pin<CommandBase> CommandType::SendRequest(const Message* request, engine::CallbackBase action,
                                                  bool hasSpinner) const {
  // The manager pins the command too, so a caller may drop the returned pin.
  engine::Pin<CommandBase> command = new CommandBase(*this, request, std::move(action), hasSpinner);
  command->SendToServer();
  return command;
}

}  // namespace game
