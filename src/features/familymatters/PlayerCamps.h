#pragma once

#include "camp.names.h"
#include "engine/core/OrderedMap.h"
#include "net/Command.h"
#include "protocol/MessageList.h"

namespace game {

enum class Race : int;

struct CampLevelData {
  bool IsOpen = false;
  int WinCount = 0, LostCount = 0;
};

// How the player stands with each family, whose place is a camp: PlayerData::Get().Record<PlayerCamps>().
class PlayerCamps {
 public:
  void UpdateCampInfo(const Messages<::CampInfo>& camps);
  // None when the server has not told of it.
  const ::CampInfo* FindCamp(int id) const;
  // None when the player has not come so far.
  const CampLevelData* GetCampLevelById(int campId, int level) const;
  // Each fights on some days of the week. When it opens after today; 0 if never.
  static bool IsOpenAt(int id, int64_t time);
  int64_t OpensAt(int id) const;
  int CampBattlesLeft(int id) const;  // none once there is no floor left
  bool IsAllWon(int id) const;
  static int CampBattlesADay();
  // Who lives there, and may fight there.
  static Race RaceOfCamp(int id);
  static int TopCampFloor();

  // None until the server has told.
  std::shared_ptr<::CampInfoResponse> CampActivityData;

 private:
  engine::OrderedMap<std::pair<int, int>, CampLevelData> m_Levels;  // by camp and level
};

extern const Command<Nothing, CampInfoResponse> CampInfoCommand;
// For a floor of a family, where the server doesn't pay it with the victory.
extern const Command<ReceiveCampLevelRewardRequest, ReceiveCampLevelRewardResponse>
    ReceiveCampLevelRewardCommand;

}  // namespace game
