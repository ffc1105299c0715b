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
//   const Answer setIcon(UpdateIconCommand, [](Player& player, const auto& request, auto& reply) {
//     player.Kept<Init>().set_icon(request.iconid());
//     reply.set_iconid(request.iconid());
//   });
// It may throw a Refusal. Nothing that it changes is undone then.
template <class Request, class Reply>
class Answer final : public AnswerBase {
 public:
  using Steps = void (*)(Player& player, const Request& request, Reply& reply);

  Answer(const game::Command<Request, Reply>& command, std::type_identity_t<Steps> steps)
      : AnswerBase(command.Name), m_Steps(steps) {}

  void Give(Player& player, const Message* request, Message* reply) const override {
    m_Steps(player, game::Nothing::Or<const Request>(request), game::Nothing::Or<Reply>(reply));
  }

 private:
  const Steps m_Steps;
};

}  // namespace server
