#include "net/CommandType.h"

namespace game {

namespace {

std::vector<const CommandType*>& Types() {
  static std::vector<const CommandType*> types;
  return types;
}

std::unique_ptr<google::protobuf::Message> Unpack(const google::protobuf::Message* type,
                                                  const google::protobuf::Any& packed) {
  if (!type) return nullptr;
  std::unique_ptr<google::protobuf::Message> message(type->New());
  Read(*message, packed);
  return message;
}

}  // namespace

CommandType::CommandType(const char* name, CommandOptions options, const Message* requestType,
                         const Message* replyType)
    : Name(name), Options(options), RequestType(requestType), ReplyType(replyType) {
  Types().push_back(this);
}

void CommandType::ApplyReply(const google::protobuf::Any& request, const google::protobuf::Any& reply,
                             const engine::CallbackBase& action) const {
  Apply(Unpack(RequestType, request).get(), Unpack(ReplyType, reply).get(), action);
}

const std::vector<const CommandType*>& CommandType::All() {
  return Types();
}

engine::Pin<CommandBase> CommandType::SendRequest(const Message* request, engine::CallbackBase action,
                                                  bool hasSpinner) const {
  engine::Pin<CommandBase> command = new CommandBase(*this, request, std::move(action), hasSpinner);
  command->SendToServer();
  return command;
}

}  // namespace game
