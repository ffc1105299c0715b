/*
 * Keeps for each host how many bytes came in how many seconds, and moves from the current host to
 * another after a failure or when files come too slowly. Add keeps what has come; Measure adds a
 * running transfer to those sums just for its own calculation, so its caller has to hand the
 * numbers to Add afterwards. FindBetter reads the speed that Measure has just set.
 */
#include "startup/update/CdnChoice.h"

#include "engine/core/Clock.h"
#include "foundation/LoggerHelper.h"

namespace game {

namespace {

constexpr double GoodSpeed = 500'000;  // bytes a second
constexpr double SecondsBetweenMoves = 20;

}  // namespace

void CdnChoice::Add(int host, double bytes, double seconds) {
  m_Hosts[host].Bytes += bytes;
  m_Hosts[host].Seconds += seconds;
}

void CdnChoice::OnFailed(int host) {
  if (host == m_Current) MoveTo((m_Current + 1) % static_cast<int>(m_Hosts.size()));
}

bool CdnChoice::Measure(double bytes, double seconds, double fileSize) {
  double now = engine::Clock::RealTime();
  if (!m_LastMove) m_LastMove = now;
  // A file gets the time it would take at good speed before the host is judged: 10 seconds for
  // 5,000,000 bytes.
  if (seconds <= fileSize / GoodSpeed) return false;
  Host& host = m_Hosts[m_Current];
  host.Speed = (host.Bytes + bytes) / (host.Seconds + seconds);
  if (*host.Speed >= GoodSpeed || now - *m_LastMove <= SecondsBetweenMoves) return false;
  int better = FindBetter(seconds, fileSize);
  if (better == m_Current) return false;
  MoveTo(better);
  return true;
}

int CdnChoice::FindBetter(double seconds, double fileSize) const {
  const Host& current = m_Hosts[m_Current];
  auto count = static_cast<int>(m_Hosts.size());
  // Hosts without a Speed come first. The loop for the fastest relies on it: past this return each
  // other host has a Speed to read.
  for (int i = 0; i < count; ++i)
    if (i != m_Current && !m_Hosts[i].Speed) return i;
  // One that has had far less to do.
  for (int i = 0; i < count; ++i)
    if (i != m_Current && std::max(10.0, 10 * m_Hosts[i].Seconds) < current.Seconds) return i;

  int fastest = m_Current;
  for (int i = 0; i < count; ++i)
    if (*m_Hosts[i].Speed > *m_Hosts[fastest].Speed) fastest = i;
  bool isWorthIt = seconds > std::min(5.0, fileSize / 100'000) &&
                   std::min(20.0, m_Hosts[fastest].Seconds / 10) < current.Seconds + seconds &&
                   *current.Speed < 0.75 * *m_Hosts[fastest].Speed;
  return isWorthIt ? fastest : m_Current;
}

void CdnChoice::MoveTo(int host) {
  m_Current = host;
  m_LastMove = engine::Clock::RealTime();
  LoggerHelper::Info("Downloads go on from CDN " + std::to_string(host));
}

}  // namespace game
