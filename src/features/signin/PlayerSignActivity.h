#pragma once

#include <vector>

#include "engine/core/OrderedMap.h"
#include "protocol/MessageList.h"

namespace game {

// Rewards for signing in: PlayerData::Get().Record<PlayerSignActivity>().
class PlayerSignActivity {
 public:
  struct Activity {
    int LoginDay = 0;
    std::vector<int> ReceiveId;  // the days whose reward was taken
  };

  void Load(const Messages<::SignActivityInfo>& activities);
  void OnUpdateSignActivityInfo(int id, int day);
  bool IsShowSignActivity() const { return !m_Activities.IsEmpty(); }
  const engine::OrderedMap<int, Activity>& Activities() const { return m_Activities; }

 private:
  engine::OrderedMap<int, Activity> m_Activities;
};

}  // namespace game
