#pragma once

#include "foundation/Singleton.h"
#include "net/CommandBase.h"

namespace game {

// Sends the commands, brings each reply to its command, and sends again what a lost connection left without
// an answer: under the same number, so that the server does it once. A command that gets no answer is given
// up, and its sender is told.
class CommandManager final : public Singleton<CommandManager> {
 public:
  // Without a connection the command waits for one.
  void SendToServer(CommandBase* command);
  // False when no command waits for this reply: it came too late, or twice.
  bool HandleResponse(const std::string& name, const ::Response& response);
  bool IsAnyUnderWay() const { return !m_Commands.empty(); }
  bool IsUnderWay(const CommandType& type) const;
  bool IsInCommand(int seqId) const { return m_Commands.contains(seqId); }
  // For a command without a spinner: it gets one all the same when the answer takes longer than usual.
  void ShowSpinnerWhenLate(const CommandBase& command);

  // --- For the session ---
  // There is a connection: sends what waits for one.
  void SendWaitCommands();
  // The connection is lost: what is unanswered waits for the next one.
  void CacheUnreachedCommands();
  // So many seconds have passed; what came in them has been handled.
  void GiveUpLate(double seconds);
  void GiveUpAll() { GiveUpLate(CommandDefine::CMD_TIME_OUT_TIME + 1); }

 private:
  struct Underway {
    engine::Pin<CommandBase> Cmd;
    bool IsWaiting = false;  // for a connection
    bool WasCut = false;     // the server may have done it before the connection was lost
    double Seconds = 0;      // since it was last sent
    int ResendTimes = CommandDefine::CMD_MAX_RESEND_TIMES;
    double LastResendTime = 0;
  };

  void Send(Underway& underway);
  void TryToResendCmd(Underway& underway);
  void GiveUp(int seqId);
  engine::Routine ShowWhileLate(int seqId);

  std::map<int, Underway> m_Commands;  // by number
};

}  // namespace game
