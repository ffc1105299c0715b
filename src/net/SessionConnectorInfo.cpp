#include "net/SessionConnectorInfo.h"

#include "engine/core/Static.h"
#include "foundation/LoggerHelper.h"
#include "model/DataManager.h"

namespace game {

namespace {
engine::Static<SessionConnectorInfo> connectInfo;
}

void SessionUtil::SetConnectInfo(const std::string& zone) {
  connectInfo->Zone = zone;
}

SessionConnectorInfo* SessionUtil::GetConnectInfo() {
  return connectInfo->Zone.empty() ? nullptr : &*connectInfo;
}

void SessionConnectorInfo::ResetLoopTimes() {
  m_LoopTimes = 0;
  ResetQueue();
}

void SessionConnectorInfo::ResetQueue() {
  m_Queue.clear();
  for (const ServerConnectInfoData& address : DataManager::Instance()->ServerConnectInfoList())
    for (int port : address.Ports) m_Queue.push_back({address.IP, port});
  if (m_Queue.empty()) LoggerHelper::Error("There is no address of a game server to dial");
}

SessionConnectorInfo::Endpoint SessionConnectorInfo::DequeueConnectInfo() {
  if (m_Queue.empty() && !IsCycleOver()) {
    ++m_LoopTimes;
    ResetQueue();
  }
  if (m_Queue.empty()) return {};
  Endpoint next = m_Queue.front();
  m_Queue.pop_front();
  return next;
}

}  // namespace game
