#pragma once

#include "foundation/Singleton.h"
#include "net/CommandBase.h"

namespace game {

// Sends the commands, brings each reply to its command, and sends again what a lost connection left without
// an answer: under the same number, so that the server does it once.
class CommandManager final : public Singleton<CommandManager> {
 public:
  // Without a connection the command waits for one.
  void SendToServer(CommandBase* command);
  // False when no command waits for this reply: it came too late, or twice.
  bool HandleResponse(const std::string& name, const ::Response& response);
  bool IsInCommand(int seqId) const { return m_Commands.contains(seqId); }

  // --- For the session ---
  // The connection is lost: what is unanswered waits for the next one.
  void CacheUnreachedCommands();
  // There is a connection.
  void SendWaitCommands();
  // A spinner keeps the player from everything else, so it ends even if the answer is still to come.
  void HideOldSpinners();

 private:
  struct CommandResendVo {
    engine::Pin<CommandBase> Cmd;
    double LastResendTime = -CommandDefine::CMD_RESEND_TIME;
  };

  auto FindWaiting(const CommandBase* command) {
    return std::find_if(m_WaitCommands.begin(), m_WaitCommands.end(),
                        [&](const CommandResendVo& waiting) { return waiting.Cmd.Get() == command; });
  }
  bool IsWaiting(const CommandBase* command) { return FindWaiting(command) != m_WaitCommands.end(); }
  void StopWaiting(const CommandBase* command);
  void DeleteTimeOutCmd();
  void TryToResendCmd(const engine::Pin<CommandBase>& command);

  std::map<int, engine::Pin<CommandBase>> m_Commands;  // sent and unanswered, by number
  std::vector<CommandResendVo> m_WaitCommands;         // for a connection; some have been sent before
};

}  // namespace game
