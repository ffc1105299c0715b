#pragma once

#include <memory>

#include "protocol/MessageList.h"

namespace game {

enum class Race : int;

// How the player stands in the challenge modes: PlayerData::Get().Record<PlayerModes>(). Each is none until
// the server has told, once the mode is open.
struct PlayerModes {
  std::shared_ptr<::GetDailyStoryInfoResponse> DailyActivityData;
  std::shared_ptr<::BossInfoResponse> BossActivityData;
  std::shared_ptr<::EndlessInfo> EndLessActivityData;
  std::shared_ptr<::TowerInfoResponse> TowerActivityData;
  std::shared_ptr<::FunnyInfoResponse> FunnyActivityData;
  std::shared_ptr<::CampInfoResponse> CampActivityData;

  // These two also load the formations for the daily battles again, without the cards that have fought.
  void LoadDailyStoryInfo(const ::GetDailyStoryInfoResponse& chapters);
  void UpdateDailyStoryInfo(const ::DailyStoryInfo& chapter);
  bool IsBannedToday(int64_t heroUuid) const;
  // None when there is no such chapter today.
  const ::DailyStoryInfo* FindDailyStory(int chapter) const;
  // In each chapter.
  static int DailyBattlesADay();
  int DailyBattlesLeft(int chapter) const;
  static int BossBattlesADay();
  int BossBattlesLeft() const;
  // The size in which somebody large comes next. Once all are beaten, the last one comes again.
  static int NextBoss(const ::BossInfoResponse& today);
  int EndlessBattlesLeft() const;
  static int EndlessBattlesADay();
  int FunnyBattlesLeft() const;
  // Whether the first victory there has brought its reward. A rule that comes again pays like any other
  // battle.
  bool IsFunnyLevelPaid(int level) const;
  void UpdateFunnyTask(const ::FunnyTaskInfo& task);
  // The floors of the Stairs are numbered through: those above this one lead down into the cellar.
  static int TopFloor();
  static int FloorThatOpensTheCamps();
  void OnUpdateTowerDataReceiveId(int id);
  void UpdateCampInfo(const Messages<::CampInfo>& camps);
  // None when the server has not told of it.
  const ::CampInfo* FindCamp(int id) const;
  int CampBattlesLeft(int id) const;
  static int CampBattlesADay();
  // Who lives there, and may fight there.
  static Race RaceOfCamp(int id);
  static int TopCampFloor();
};

}  // namespace game
