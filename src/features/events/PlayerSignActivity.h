#pragma once

#include <vector>

#include "engine/core/OrderedMap.h"
#include "protocol/MessageList.h"

class SignActivityInfo;

namespace game {

// Of a day's present: missed, for today, taken, or yet to come.
enum class RewardReceiveState { Not, Receive, OnReceive, NotFinished };

// Presents for each day of an event:
// PlayerData::Get().Record<PlayerSignActivity>().
class PlayerSignActivity {
 public:
  struct Activity {
    int LoginDay = 0;            // the present one, from 1
    std::vector<int> ReceiveId;  // the days whose present was taken

    RewardReceiveState StateOf(int day) const;
    bool HasRewardToReceive() const;
  };

  void Load(const Messages<::SignActivityInfo>& activities);
  void OnUpdateSignActivityInfo(int id, int day);
  bool HasRewardToReceive() const;
  // By the rows of SevendayRewardDatas.
  const engine::OrderedMap<int, Activity>& Activities() const { return m_Activities; }

 private:
  engine::OrderedMap<int, Activity> m_Activities;
};

// The present of a missed day, for which an advert is watched: as the advert's parameter, "1,3".
struct MissedPresent {
  int Id = 0, Day = 0;

  static MissedPresent From(const std::string& parameter);
  std::string Parameter() const;
};

}  // namespace game
