#pragma once

#include "net/Command.h"
#include "server/Player.h"

namespace server {

// The server says no, with an error code that the game has a text for.
struct Refusal : engine::Exception {
  explicit Refusal(int code) : Exception("refused with code " + std::to_string(code)), Code(code) {}
  int Code;
};

class AnswerBase {
 public:
  // None for a command that is answered with an empty message.
  static const AnswerBase* Find(const std::string& command);

  using Message = google::protobuf::Message;
  virtual void Give(Player& player, const Message* request, Message* reply) const = 0;

 protected:
  explicit AnswerBase(const char* command);
  ~AnswerBase() = default;
};

// What a command does on the server, in one entry of any .cpp file of the server:
//   const Answer rename(ModifyNameCommand, [](Player& player, const ModifyNameRequest& request, Nothing&) {
//     player.Kept<Init>().set_name(request.playername());
//   });
// It may throw a Refusal. Nothing that it changes is undone then.
template <class Request, class Reply>
class Answer final : public AnswerBase {
 public:
  using Steps = void (*)(Player& player, const Request& request, Reply& reply);

  Answer(const game::Command<Request, Reply>& command, std::type_identity_t<Steps> steps)
      : AnswerBase(command.Name), m_Steps(steps) {}

  void Give(Player& player, const Message* request, Message* reply) const override {
    m_Steps(player, As<const Request>(request), As<Reply>(reply));
  }

 private:
  template <class T, class M>
  static T& As(M* message) {
    if constexpr (std::is_same_v<std::remove_const_t<T>, game::Nothing>) {
      static game::Nothing nothing;
      return nothing;
    } else {
      return static_cast<T&>(*message);
    }
  }

  const Steps m_Steps;
};

}  // namespace server
