#pragma once

#include "engine/core/OrderedMap.h"
#include "protocol/MessageList.h"

class OtherPlayerInfo;

namespace game {

// What the story map shows besides the player's own progress: PlayerData::Get().Record<PlayerStoryMap>().
class PlayerStoryMap {
 public:
  // Other players on their way.
  void OnUpdateOhterPlyaerInfo(const Messages<::OtherPlayerInfo>& players);
  std::vector<std::shared_ptr<const ::OtherPlayerInfo>> GetOhterPlayerInfo(int chapter, int area,
                                                                           int stage) const;

  std::vector<int> SlideStoryId;  // the side stories that are won

 private:
  std::vector<std::shared_ptr<const ::OtherPlayerInfo>> m_OtherPlayers;
};

}  // namespace game
