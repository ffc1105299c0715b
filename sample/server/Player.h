#pragma once

#include <deque>
#include <map>
#include <memory>
#include <string>

#include "base.pb.h"
#include "engine/io/Json.h"

namespace server {

// What the server knows of a player. It is kept in the save file.
class Player {
 public:
  // From what was saved, or from new-player.json.
  Player(int64_t aid, const engine::Json& saved);

  int64_t Aid() const { return m_Aid; }
  std::string DeviceId;  // on which the player signs in

  // One record of each kind of message, empty at first: player.Kept<Init>().set_name("Ada"). A feature keeps
  // the message that its screen asks for, and answers with it.
  template <class Message>
  Message& Kept() {
    return static_cast<Message&>(Kept(Message::default_instance()));
  }

  // Sent after the answer to the present command, or as soon as the player is there.
  void Push(std::string name, const google::protobuf::Message& message);
  struct WaitingPush {
    std::string Name, Bytes;
  };
  std::vector<WaitingPush> TakePushes() { return std::exchange(m_Pushes, {}); }

  // Every sign-in gives a new token, and with it the numbers of the commands start again.
  std::string NewToken();
  bool HasToken(const std::string& token) const;
  void ForgetToken() { m_TokenHash.clear(); }

  // The game asks again when it has lost an answer. What was done once is not done again.
  const ::Response* FindAnswer(int seqId) const;
  void RememberAnswer(const ::Response& answer);

  engine::Json Save() const;

 private:
  google::protobuf::Message& Kept(const google::protobuf::Message& type);

  int64_t m_Aid;
  std::string m_TokenHash;
  std::map<std::string, std::unique_ptr<google::protobuf::Message>> m_Kept;  // by name of the message
  std::deque<::Response> m_Answers;                                          // the latest
  std::vector<WaitingPush> m_Pushes;
};

}  // namespace server
