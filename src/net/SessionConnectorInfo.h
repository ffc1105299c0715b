#pragma once

#include <string>
#include <vector>

namespace game {

// Where the session dials: the zone of the chosen server, and the endpoints that lead there.
class SessionConnectorInfo {
 public:
  struct Endpoint {
    std::string Ip;
    int Port = 0;
  };

  std::string Zone;

  // A new cycle: every endpoint three times, in order, and the first once more.
  void ResetLoopTimes();
  bool IsCycleOver() const { return m_Dials == m_LastDial; }
  Endpoint DequeueConnectInfo() { return m_Endpoints.at(m_Dials++ % m_Endpoints.size()); }
  // For a failure that took so long that nobody would wait for another round.
  void EndWithThisRound();

 private:
  static constexpr size_t RETRAY_TIME = 3;

  std::vector<Endpoint> m_Endpoints;
  size_t m_Dials = 0, m_LastDial = 0;
};

// The target of this run.
class SessionUtil {
 public:
  static void SetConnectInfo(const std::string& zone);
  // None until a zone has been chosen.
  static SessionConnectorInfo* GetConnectInfo();
};

}  // namespace game
