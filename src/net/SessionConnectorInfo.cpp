/*
 * Lays out a cycle of dials over the server's endpoints, and holds the one target of this run.
 */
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
  m_Endpoints.clear();
  for (const ServerConnectInfoData& address : DataManager::Instance()->ServerConnectInfoList())
    for (int port : address.Ports) m_Endpoints.push_back({address.IP, port});
  if (m_Endpoints.empty()) LoggerHelper::Error("There is no address of a game server to dial");
  m_Dials = 0;
  // Three endpoints give 3 * 3 + 1 = 10 dials; none gives 0, so that the cycle is over at once.
  m_LastDial = m_Endpoints.empty() ? 0 : m_Endpoints.size() * RETRAY_TIME + 1;
}

void SessionConnectorInfo::EndWithThisRound() {
  size_t count = m_Endpoints.size();
  // Rounds the dials made up to a full round: with 3 endpoints, 4 dials become (4 + 2) / 3 * 3 =
  // 6. The minimum keeps a cycle of 10 from growing to 12.
  m_LastDial = std::min(m_LastDial, (m_Dials + count - 1) / count * count);
}

}  // namespace game
