#pragma once

#include <optional>

#include "net/Command.h"
#include "server/Players.h"

namespace simulator {

// Somebody who plays on a sample server of his own, by the game's commands and by its clock, and writes down
// what comes and goes. The clock stands still meanwhile: only `Pass` moves it.
class Guest {
 public:
  Guest();

  // What he has of something: the kind and the number of a good, as design rows have them.
  using Good = std::pair<int, int>;
  int64_t Count(Good good) const;

  // Whether he has come far enough for a feature, by the name that its door has.
  bool Has(const std::string& feature);

  // None when the server refuses.
  template <class Request, class Reply>
  std::optional<Reply> Ask(const game::Command<Request, Reply>& command, const Request& request = {}) {
    Reply reply{};
    const google::protobuf::Message* question = nullptr;
    google::protobuf::Message* answer = nullptr;
    if constexpr (!std::is_same_v<Request, game::Nothing>) question = &request;
    if constexpr (!std::is_same_v<Reply, game::Nothing>) answer = &reply;
    return Do(command.Name, question, answer) ? std::optional(reply) : std::nullopt;
  }

  void Pass(double seconds);
  // He logs in again.
  void ComeBackAfter(double seconds);

  // What a command has brought and taken since the last `Forget`.
  struct Change {
    int64_t Came = 0, Went = 0;
  };
  using Changes = std::map<Good, std::map<std::string, Change>>;
  Changes Book;

  server::Player& Player() { return m_Player; }
  template <class Message>
  Message& Kept() {
    return m_Player.Kept<Message>();
  }

 private:
  bool Do(const char* name, const google::protobuf::Message* request, google::protobuf::Message* reply);
  // Calls the work, and books what it has changed.
  void Note(const std::string& source, const std::function<void()>& work);
  std::map<Good, int64_t> Belongings() const;

  server::Players m_Everybody;
  server::Player& m_Player;
};

}  // namespace simulator
