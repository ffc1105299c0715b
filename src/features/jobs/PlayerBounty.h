#pragma once

#include "engine/core/OrderedMap.h"
#include "protocol/MessageList.h"

class BountyInfoResponse;
class BountyTaskInfo;
class ReceiveBountyRewardResponse;

namespace game {

struct BountyLevelPrototype;
struct BountyTaskPrototype;
struct Price;

enum class BountyState { Back, Offered, Underway };  // in the order of the board

// A job on the board.
struct BountyData {
  explicit BountyData(const ::BountyTaskInfo& mission);
  void OnUpdateBountyData(const ::BountyTaskInfo& mission);

  int64_t UUid;
  const BountyTaskPrototype* Proto;    // never none
  int64_t StartTime = 0, EndTime = 0;  // by the server's clock, in milliseconds
  std::vector<int64_t> HeroId;         // the cards under way

  BountyState State() const;
  float PartDone() const;  // from 0 to 1
  // For those who don't want to wait.
  Price SpeedUpPrice() const;
};

// The job board: PlayerData::Get().Record<PlayerBounty>().
class PlayerBounty {
 public:
  int Level = 0;
  int CurCount = 0;  // towards the next level
  int64_t NextResetTime = 0;
  const BountyLevelPrototype* LevelProto() const;  // never none

  void OnLoadBountyInfo(const ::BountyInfoResponse& board);
  // The player took the reward of a job.
  void OnReceived(const ::ReceiveBountyRewardResponse& reply, int64_t uuid);
  void OnRefreshBountyData(const Messages<::BountyTaskInfo>& missions);
  void OnUpdateBountyData(const ::BountyTaskInfo& mission);
  std::vector<std::shared_ptr<BountyData>> BountyDataList() const { return m_Missions.Values(); }

 private:
  engine::OrderedMap<int64_t, std::shared_ptr<BountyData>> m_Missions;
};

}  // namespace game
