#include "net/CommandManager.h"

#include "base.pb.h"
#include "engine/core/Clock.h"
#include "engine/device/MainThreadQueue.h"
#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"
#include "net/CommandType.h"
#include "net/SessionManager.h"
#include "ui/LoadingManager.h"

namespace game {

using engine::Clock;

void CommandManager::SendToServer(CommandBase* command) {
  // An earlier one that still waits would undo what a later one has changed.
  const bool isBehind =
      std::ranges::any_of(m_Commands, [](const auto& each) { return each.second.IsWaiting; });
  Underway& underway = m_Commands[command->SeqId()] = {.Cmd = command, .IsWaiting = isBehind};
  // Not at once: the sender adds his callbacks for a failure only after this call.
  if (!SessionManager::Instance()->HasService())
    return engine::MainThreadQueue::Add({this, [this, seqId = command->SeqId()] { GiveUp(seqId); }});
  if (!isBehind) Send(underway);
  if (underway.IsWaiting && command->HasSpinner()) SessionManager::Instance()->EndPause();
}

void CommandManager::Send(Underway& underway) {
  const CommandBase& command = *underway.Cmd;
  underway.Seconds = 0;
  try {
    underway.IsWaiting =
        !SessionManager::Instance()->SendExtensionRequest(command.CmdName(), command.RequestData());
  } catch (const std::exception& failure) {
    // A request that can't be sent, for example one that is too large, is given up in the next run, so that
    // it doesn't hold up those behind it.
    LoggerHelper::Error("Command " + command.CmdName() + " can't be sent: " + failure.what());
    underway.IsWaiting = false;
    underway.Seconds = CommandDefine::CMD_TIME_OUT_TIME;
    return;
  }
  if (!underway.IsWaiting)
    LoggerHelper::Info((underway.WasCut ? "Resend command name: " : "Send msg,cmd: ") + command.CmdName());
}

bool CommandManager::HandleResponse(const std::string& name, const ::Response& response) {
  auto found = m_Commands.find(response.seqid());
  if (found == m_Commands.end() || found->second.Cmd->CmdName() != name) {
    LoggerHelper::Info("Find No Command \"" + name + "\" sequeId is " + std::to_string(response.seqid()) +
                       " Exist, maybe Time out.");
    return false;
  }
  engine::Pin<CommandBase> command = found->second.Cmd;
  const bool wasCut = found->second.WasCut;
  m_Commands.erase(found);
  command->HandleReply(response);
  // The login after the loss may already have brought what the command did, and the reply then adds it once
  // more. Another login brings the true state.
  if (SessionManager* session = SessionManager::Instance(); wasCut && session) session->DoubtState();
  return true;
}

bool CommandManager::IsUnderWay(const CommandType& type) const {
  return std::ranges::any_of(m_Commands, [&](const auto& each) { return &each.second.Cmd->Type() == &type; });
}

void CommandManager::CacheUnreachedCommands() {
  for (auto& [seqId, underway] : m_Commands) {
    underway.WasCut |= !underway.IsWaiting;
    underway.IsWaiting = true;
  }
}

void CommandManager::SendWaitCommands() {
  std::vector<int> waiting;
  for (const auto& [seqId, underway] : m_Commands)
    if (underway.IsWaiting) waiting.push_back(seqId);
  std::ranges::stable_partition(
      waiting, [this](int seqId) { return m_Commands.at(seqId).Cmd->Type().Options.IsSentFirst; });
  // Commands are sent again in their order, and the first one that still has no connection stops the rest:
  // the late answer of an earlier command would bring back an old state. Giving one up may end others, so
  // each is looked up.
  for (int seqId : waiting) {
    auto found = m_Commands.find(seqId);
    if (found == m_Commands.end()) continue;
    TryToResendCmd(found->second);
    if (m_Commands.contains(seqId) && found->second.IsWaiting) return;
  }
}

void CommandManager::TryToResendCmd(Underway& underway) {
  std::string name = underway.Cmd->CmdName();
  if (underway.ResendTimes < 1) {
    LoggerHelper::Error("Try to send command name: " + name + " , Failure " +
                        std::to_string(underway.ResendTimes) + " times later ");
    return GiveUp(underway.Cmd->SeqId());
  }
  double now = Clock::RealTime();
  bool isFirst = underway.ResendTimes == CommandDefine::CMD_MAX_RESEND_TIMES;
  if (!isFirst && now - underway.LastResendTime < CommandDefine::CMD_RESEND_TIME) return;
  underway.LastResendTime = now;
  --underway.ResendTimes;
  Send(underway);
}

void CommandManager::GiveUpLate(double seconds) {
  std::vector<int> late;
  for (auto& [seqId, underway] : m_Commands)
    if ((underway.Seconds += seconds) > CommandDefine::CMD_TIME_OUT_TIME) late.push_back(seqId);
  for (int seqId : late) GiveUp(seqId);
}

void CommandManager::GiveUp(int seqId) {
  auto node = m_Commands.extract(seqId);
  if (!node) return;
  engine::Pin<CommandBase> command = node.mapped().Cmd;
  LoggerHelper::Error("Command " + command->CmdName() + " Time Out.");
  command->GiveUp();
}

void CommandManager::ShowSpinnerWhenLate(const CommandBase& command) {
  StartRoutine(ShowWhileLate(command.SeqId()));
}

engine::Routine CommandManager::ShowWhileLate(int seqId) {
  constexpr float usual = 2;
  co_await engine::RealSeconds(usual);
  if (!IsInCommand(seqId)) co_return;
  Loading wait(LoadingType::MSG, 0);
  while (IsInCommand(seqId)) co_await engine::NextFrame();
}

MANAGER(CommandManager)

}  // namespace game
