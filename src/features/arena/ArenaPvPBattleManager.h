#pragma once

#include <memory>
#include <vector>

#include "protocol/MessageList.h"

class ArenaAreaKingInfo;
class ArenaBattleReportResponse;
class ArenaInfo;
class ArenaInfoResponse;
class ArenaRankInfo;

namespace game {

enum class FormationType : int;
struct HeroData;
struct Price;
class Refusal;

// Whom the player is about to fight, or has just fought.
struct ArenaRival {
  std::shared_ptr<const ::ArenaRankInfo> Player;  // none before a promotion, and in a duel
  int64_t Uid = 0;
  std::vector<std::shared_ptr<HeroData>> Cards;
  FormationType Squad{};  // of a duel: which one his profile shows
};

// How the player stands in the arena, and who else does: PlayerData::Get().Record<ArenaPvPBattleManager>().
class ArenaPvPBattleManager {
 public:
  ArenaPvPBattleManager();

  // Empty until the server has told, but for the times, which come with the login. Scarecrows have names and
  // portraits here, too, and settled rewards are the player's already.
  std::shared_ptr<::ArenaInfoResponse> State;
  std::shared_ptr<::ArenaAreaKingInfo> Kings;
  std::shared_ptr<::ArenaBattleReportResponse> Reports;
  ArenaRival Rival;

  const ::ArenaInfo& MyArenaInfo() const;
  // There points count, not places.
  static constexpr int TopLevel = 7;
  bool IsAtTop() const;
  // None of somebody in another league.
  const ::ArenaRankInfo* FindInLeague(int64_t uid) const;
  // Whether a victory over him brings more than pay. At the top, where points count, everybody is worth it.
  bool IsPlaceToWin(int64_t uid) const;
  Refusal WhyNotClimb() const;
  // The server asks these, too. The first three may, but into the top level one comes on pay day only.
  static bool CanClimb(const ::ArenaInfo& info);
  static bool HasClimbsLeft(const ::ArenaInfo& info);  // today
  static Price PriceToClimb(const ::ArenaInfo& info);
  // While the groups are put together anew.
  bool IsBeingReset() const;

  // After a reply that has found the ranks changed.
  void OnSetRanks(const ::ArenaInfo& own, const Messages<::ArenaRankInfo>& ranks);

  // Asks for all of it. Who wants to see it also gets what he has earned since, and the screen opens.
  static void OnGetArenaInfo(bool isReceive);

  // Players have large numbers; a smaller one names the scarecrow's row, too.
  static bool IsRobot(int64_t uid);
  static int RobotId(int64_t uid);
};

}  // namespace game
