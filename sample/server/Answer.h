#pragma once

#include "net/Command.h"
#include "server/Player.h"

namespace server {

class AnswerBase {
 public:
  // None for a command that nobody has written an answer for.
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
// When it throws a Refusal, nothing has changed. A purchase:
//   const Answer buy(BuyGoodsCommand, [](Player& player, const auto& request, auto& reply) {
//     const game::ShopItemPrototype& row = …;
//     player.Pay(row.MerchPrice, reply, request.count());
//     player.Give(row.MerchPara, reply, request.count());
//   });
template <class Request, class Reply>
class Answer final : public AnswerBase {
 public:
  using Steps = void (*)(Player& player, const Request& request, Reply& reply);

  Answer(const game::Command<Request, Reply>& command, std::type_identity_t<Steps> steps)
      : AnswerBase(command.Name), m_Steps(steps) {}

  void Give(Player& player, const Message* request, Message* reply) const override {
    m_Steps(player, game::Nothing::Or<const Request>(request), game::Nothing::Or<Reply>(reply));
    player.RiseInLevel();
  }

 private:
  const Steps m_Steps;
};

// The steps of a command that only asks for what the server keeps:
//   const Answer tasks(GetTaskInfoCommand, &TellKept);
template <class Request, class Reply>
void TellKept(Player& player, const Request&, Reply& reply) {
  reply = player.Kept<Reply>();
}

}  // namespace server
