#include "net/CommandManager.h"

#include "base.pb.h"
#include "engine/core/Clock.h"
#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"
#include "net/SessionManager.h"

namespace game {

using engine::Clock;
using engine::Pin;

void CommandManager::SendToServer(CommandBase* command) {
  DeleteTimeOutCmd();
  if (SessionManager::Instance()->SendExtensionRequest(command->CmdName(), command->RequestData())) {
    LoggerHelper::Info("<color=green>Send</color> msg,cmd: <color=green>" + command->CmdName() + "</color>");
    m_Commands.emplace(command->SeqId(), command);
    StopWaiting(command);
  } else if (!IsWaiting(command)) {
    m_WaitCommands.push_back({command});
  }
}

void CommandManager::DeleteTimeOutCmd() {
  std::vector<Pin<CommandBase>> late;
  for (const auto& [seqId, command] : m_Commands)
    if (Clock::RealTime() - command->SendTime() > CommandDefine::CMD_TIME_OUT_TIME &&
        !IsWaiting(command.Get()))
      late.push_back(command);
  for (const auto& command : late) {
    // One that is given up may send another, which does the rest of this.
    if (!m_Commands.erase(command->SeqId())) continue;
    LoggerHelper::Error("Command " + command->CmdName() + " Time Out.");
    command->GiveUp();
  }
}

bool CommandManager::HandleResponse(const std::string& name, const ::Response& response) {
  bool isNameKnown = std::any_of(m_Commands.begin(), m_Commands.end(),
                                 [&](const auto& entry) { return entry.second->CmdName() == name; });
  if (!isNameKnown) {
    LoggerHelper::Info("Find No Command Name is \"" + name + "\" Exist, maybe Time out.");
    return false;
  }
  auto found = m_Commands.find(response.seqid());
  if (found == m_Commands.end()) {
    LoggerHelper::Info("Find No Command sequeId is " + std::to_string(response.seqid()) +
                       " Exist, maybe Time out.");
    return false;
  }
  Pin<CommandBase> command = found->second;
  m_Commands.erase(found);
  StopWaiting(command.Get());
  command->HandleReply(response);
  return true;
}

void CommandManager::CacheUnreachedCommands() {
  for (const auto& [seqId, command] : m_Commands) {
    if (command->ResendTimes() < 1 || IsWaiting(command.Get())) continue;
    command->HideSpinner();
    m_WaitCommands.push_back({command});
  }
}

void CommandManager::SendWaitCommands() {
  for (const CommandResendVo& waiting : std::vector(m_WaitCommands)) TryToResendCmd(waiting.Cmd);
}

void CommandManager::TryToResendCmd(const Pin<CommandBase>& command) {
  auto waiting = FindWaiting(command.Get());
  if (waiting == m_WaitCommands.end()) return;  // an earlier one of this pass has ended it
  if (command->ResendTimes() < 1) {
    LoggerHelper::Error("Try to send command name: " + command->CmdName() + " , Failure " +
                        std::to_string(command->ResendTimes()) + " times later ");
    m_WaitCommands.erase(waiting);
    m_Commands.erase(command->SeqId());
    return command->GiveUp();
  }
  double now = Clock::RealTime();
  bool isFirst = command->ResendTimes() >= CommandDefine::CMD_MAX_RESEND_TIMES;
  if (!isFirst && now - waiting->LastResendTime < CommandDefine::CMD_RESEND_TIME) return;
  waiting->LastResendTime = now;
  command->ResendToServer();
  LoggerHelper::Info("Resend command name: " + command->CmdName());
}

void CommandManager::StopWaiting(const CommandBase* command) {
  auto waiting = FindWaiting(command);
  if (waiting != m_WaitCommands.end()) m_WaitCommands.erase(waiting);
}

void CommandManager::HideOldSpinners() {
  auto hideIfOld = [](CommandBase& command) {
    if (Clock::RealTime() - command.SendTime() > CommandDefine::CMD_TIME_OUT_TIME) command.HideSpinner();
  };
  for (const auto& [seqId, command] : m_Commands) hideIfOld(*command);
  for (const CommandResendVo& waiting : m_WaitCommands) hideIfOld(*waiting.Cmd);
}

MANAGER(CommandManager)

}  // namespace game
