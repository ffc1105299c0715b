#pragma once

#include <memory>
#include <string>

#include "engine/core/Callback.h"

class Error;
class Request;
class Response;

namespace google::protobuf {
class Message;
}

namespace game {

class CommandType;
class Loading;

struct CommandDefine {
  // An unanswered command is given up this many seconds after it was last sent.
  static constexpr int CMD_TIME_OUT_TIME = 60;
  static constexpr int CMD_MAX_RESEND_TIMES = 3;
  // Between two resends of one command.
  static constexpr int CMD_RESEND_TIME = 5;
};

// One command on its way to the server and back, made by Command::Send. It always ends, by one of these
// callbacks. Until then it keeps the player from anything else, unless it has no spinner.
class CommandBase final : public engine::Counted {
 public:
  // After the reply has been applied.
  engine::Callback<> SuccessCallBack;
  // The server refused. The error may be none.
  engine::Callback<void(const ::Error* error)> FailCallBack;
  // No answer came, or none that could be read. Whether the server did something is not known.
  engine::Callback<> GiveUpCallBack;
  // Sets both of these, for those who only have to stop waiting.
  void CallOnFailure(engine::Callback<> callback);

  CommandBase(const CommandType& type, const google::protobuf::Message* request, engine::CallbackBase action,
              bool hasSpinner);

  const CommandType& Type() const { return m_Type; }
  std::string CmdName() const;
  int SeqId() const { return m_SeqId; }
  const ::Request& RequestData() const { return *m_RequestData; }
  bool HasSpinner() const { return m_HasSpinner; }

  void SendToServer();

  // What a failure shows the player by itself: a tip, if there is one for the error. It may be none.
  static void ShowError(const ::Error* error);

  // The next number of a command in this run, from 1 on. The server tells by it whether it has seen a
  // command.
  static int GenerateSeqId();

  // --- For the command manager ---
  void HandleReply(const ::Response& response);
  // Tells the sender that there is no answer. A reply that comes after all calls nobody.
  void GiveUp();

 private:
  ~CommandBase() override;
  void HandleSuccess(const ::Response& response);
  void HandleFail(const ::Response& response);

  const CommandType& m_Type;
  engine::CallbackBase m_Action;
  const bool m_HasSpinner;
  std::unique_ptr<::Request> m_RequestData;
  int m_SeqId;
  std::unique_ptr<Loading> m_Loading;
  bool m_IsGivenUp = false;
};

}  // namespace game
