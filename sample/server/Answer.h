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
//   const Answer rename(game::ModifyNameCommand, [](Player& player, const ModifyNameRequest& request, auto&)
//   {
//     player.Kept<Init>().set_name(request.playername());
//   });
template <class Request, class Reply>
class Answer final : public AnswerBase {
 public:
  using Steps = void (*)(Player& player, const Request& request, Reply& reply);

  Answer(const game::Command<Request, Reply>& command, std::type_identity_t<Steps> steps)
      : AnswerBase(command.Name), m_Steps(steps) {}

  void Give(Player& player, const Message* request, Message* reply) const override {
    game::Nothing nothing;
    m_Steps(player, As<const Request>(request, nothing), As<Reply>(reply, nothing));
  }

 private:
  template <class T, class M>
  static T& As(M* message, game::Nothing& nothing) {
    if constexpr (std::is_same_v<std::remove_const_t<T>, game::Nothing>)
      return nothing;
    else
      return static_cast<T&>(*message);
  }

  const Steps m_Steps;
};

}  // namespace server
