#pragma once

#include <optional>
#include <vector>

namespace game {

// From which of the hosts the files of one update come: another one when the present one is slow or fails.
class CdnChoice {
 public:
  explicit CdnChoice(int count) : m_Hosts(static_cast<size_t>(count)) {}

  int Current() const { return m_Current; }

  // So many bytes of a file have come from the current host in so many seconds. Answers whether another host
  // is the current one from now on.
  bool Measure(double bytes, double seconds, double fileSize);
  // A file has come, whole or in part.
  void Add(int host, double bytes, double seconds);
  void OnFailed(int host);

 private:
  struct Host {
    double Bytes = 0, Seconds = 0;
    std::optional<double> Speed;
  };
  int FindBetter(double seconds, double fileSize) const;
  void MoveTo(int host);

  std::vector<Host> m_Hosts;
  int m_Current = 0;
  std::optional<double> m_LastMove;
};

}  // namespace game
