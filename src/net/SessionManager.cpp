/*
 * Passes the game's calls on to one SessionServer, which OnCreate makes and StopService takes
 * away. Without it, requests answer false and the other calls to it do nothing. Messages come the
 * other way: SessionServer hands them to HandleResponse, which finds the push or the command they
 * belong to.
 */
#include "net/SessionManager.h"

#include "base.pb.h"
#include "foundation/LoggerHelper.h"
#include "foundation/Managers.h"
#include "net/CommandManager.h"
#include "net/Push.h"
#include "net/SessionConnectorInfo.h"
#include "protocol/Messages.h"

namespace game {

void SessionManager::OnCreate() {
  Singleton::OnCreate();
  m_Server = engine::Make<SessionServer>();
}

void SessionManager::StopService() {
  // The member is emptied before Stop runs, so what Stop sets off finds no service any more. A
  // second call, as when the game quits and is then destroyed, does nothing.
  if (auto server = std::exchange(m_Server, nullptr)) server->Stop();
}

void SessionManager::ChooseServer(const std::string& zone) {
  SessionUtil::SetConnectInfo(zone);
}

void SessionManager::StartService(SessionServer::Finished finished) {
  if (m_Server) m_Server->Start(std::move(finished));
}

bool SessionManager::SendExtensionRequest(const std::string& name, const ::Request& request) {
  return m_Server && m_Server->SendExtensionRequest(name, request);
}

bool SessionManager::SendPingPongRequest() {
  return m_Server && m_Server->SendPingPongRequest();
}

ServerState SessionManager::GetServerState() const {
  return m_Server ? m_Server->State() : ServerState::SERVER_STATE_NOT_CONNECT;
}

void SessionManager::EndPause() {
  if (m_Server) m_Server->EndPause();
}

bool SessionManager::IsReconnecting() const {
  return m_Server && m_Server->IsReconnecting();
}

void SessionManager::DoubtState() {
  if (m_Server) m_Server->DoubtState();
}

bool SessionManager::IsStateInDoubt() const {
  return m_Server && m_Server->IsStateInDoubt();
}

void SessionManager::FinishLogin() {
  if (m_Server) m_Server->FinishLogin();
}

void SessionManager::FailLogin(const std::string& reason) {
  if (m_Server) m_Server->FailLogin(reason);
}

void SessionManager::FinishStart() {
  if (m_Server) m_Server->FinishStart();
}

void SessionManager::HandleResponse(const std::string& name, std::string_view bytes) {
  LoggerHelper::Info("Receive msg,cmd: " + name);
  // Pushes go first: a name registered as one does not reach CommandManager. The bytes are read as
  // a Response only after that, since a push has a message type of its own.
  if (PushBase::Handle(name, bytes)) return;
  CommandManager::Instance()->HandleResponse(name, ReadMessage<::Response>(bytes));
}

MANAGER(SessionManager)

}  // namespace game
