#pragma once

#include <deque>
#include <string>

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
  bool IsCycleOver() const { return m_LoopTimes >= RETRAY_TIME; }
  // Without an IP when there is none.
  Endpoint DequeueConnectInfo();

 private:
  static constexpr int RETRAY_TIME = 3;
  void ResetQueue();

  int m_LoopTimes = 0;
  std::deque<Endpoint> m_Queue;
};

// The target of this run.
class SessionUtil {
 public:
  static void SetConnectInfo(const std::string& zone);
  // None until a zone has been chosen.
  static SessionConnectorInfo* GetConnectInfo();
};

}  // namespace game
