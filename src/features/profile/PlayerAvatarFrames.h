#pragma once

#include <string>

#include "engine/core/OrderedMap.h"

class AvatarFrameInfo;

namespace game {

// The frames around the player's icon: PlayerData::Get().Record<PlayerAvatarFrames>().
class PlayerAvatarFrames {
 public:
  int AvatarFrameId = 0;  // the one that he shows

  // Replaces an earlier one of the same kind.
  void OnAddMyAvaterFrameInfo(const ::AvatarFrameInfo& frame);
  bool IsHasAvaterFrame(int id) const;
  // By the server's clock, in milliseconds; -1 for those that stay. In the order in which they came.
  const engine::OrderedMap<int, int64_t>& EndTimes() const { return m_EndTimes; }

  // Its sprites, the lower one first; none for a frame without a row.
  static std::vector<std::string> GetAvaterFrameIconName(int id);

 private:
  engine::OrderedMap<int, int64_t> m_EndTimes;
};

}  // namespace game
