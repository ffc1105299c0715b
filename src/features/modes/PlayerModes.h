#pragma once

#include <memory>

#include "protocol/MessageList.h"

namespace game {

// How the player stands in the challenge modes: PlayerData::Get().Record<PlayerModes>(). Each is none until
// the server has told, once the mode is open.
struct PlayerModes {
  std::shared_ptr<::GetDailyStoryInfoResponse> DailyActivityData;
  std::shared_ptr<::BossInfoResponse> BossActivityData;
  std::shared_ptr<::EndlessInfo> EndLessActivityData;
  std::shared_ptr<::TowerInfoResponse> TowerActivityData;
  std::shared_ptr<::FunnyInfoResponse> FunnyActivityData;
  std::shared_ptr<::CampInfoResponse> CampActivityData;
  std::shared_ptr<::CampInfo> CurCampInfo;  // the camp stage that is being played

  void UpdateDailyStoryInfo(const ::DailyStoryInfo& chapter);
  void OnUpdateTowerDataReceiveId(int id);
  void UpdateCampInfo(const Messages<::CampInfo>& camps);
};

}  // namespace game
