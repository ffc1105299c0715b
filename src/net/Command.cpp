/*
 * Lists each CommandType as it is constructed, and makes and sends a command of such a type on
 * request.
 */
#include "net/Command.h"

namespace game {

namespace {

// The list is built on the first call, so a command that is a global in another source file can
// register itself whatever the order of initialization.
std::vector<const CommandType*>& Types() {
  static std::vector<const CommandType*> types;
  return types;
}

}  // namespace

CommandType::CommandType(const char* name, CommandOptions options,
                         const google::protobuf::Message* requestType,
                         const google::protobuf::Message* replyType, Apply apply)
    : Name(name), Options(options), RequestType(requestType), ReplyType(replyType), m_Apply(apply) {
  Types().push_back(this);
}

const std::vector<const CommandType*>& CommandType::All() {
  return Types();
}

engine::Pin<CommandBase> CommandType::SendRequest(const google::protobuf::Message* request,
                                                  engine::CallbackBase action) const {
  engine::Pin<CommandBase> command = new CommandBase(*this, request, std::move(action));
  command->SendToServer();
  return command;
}

}  // namespace game
