#pragma once

#include "net/CommandBase.h"
#include "protocol/Messages.h"

namespace game {

// Stands for the request of a command that sends none, or the reply of one that reads none.
struct Nothing {
  // The message as its own type; of Nothing, there is always one.
  template <class T, class AnyMessage>
  static T& Or(AnyMessage* message) {
    if constexpr (std::is_same_v<std::remove_const_t<T>, Nothing>) {
      static Nothing nothing;
      return nothing;
    } else {
      return static_cast<T&>(*message);
    }
  }
};

// Who takes the costs in a reply from the player, and whether diamonds count towards tasks.
enum class Payment { CountsForTasks, CountsForNoTask, InSteps };

struct CommandOptions {
  bool HasSpinner = true;     // the player waits for the answer
  float SpinnerDelay = 0.4f;  // in seconds
  bool IsSentFirst = false;   // of those that had to wait for a connection
  // What a refusal does in place of CommandBase::ShowError. The error may be none.
  void (*Fail)(const ::Error* error) = nullptr;
  // Paid before the command's steps, unless they do it themselves.
  Payment Costs = Payment::CountsForTasks;
};

// What all commands share, whatever their messages.
class CommandType {
 public:
  using Message = google::protobuf::Message;

  // Every command of the program. The sample server learns from it what there is to answer.
  static const std::vector<const CommandType*>& All();

  const char* const Name;
  const CommandOptions Options;
  // Empty messages of the types that are sent and read; none for Nothing.
  const Message* const RequestType;
  const Message* const ReplyType;

  // Does what a reply brings, then what its sender asked for.
  void ApplyReply(const google::protobuf::Any& request, const google::protobuf::Any& reply,
                  const engine::CallbackBase& action) const;

 protected:
  CommandType(const char* name, CommandOptions options, const Message* requestType, const Message* replyType);
  CommandType(const CommandType&) = delete;
  ~CommandType() = default;

  engine::Pin<CommandBase> SendRequest(const Message* request, engine::CallbackBase action,
                                       bool hasSpinner) const;

 private:
  virtual void Apply(const Message* request, const Message* reply,
                     const engine::CallbackBase& action) const = 0;
};

}  // namespace game
