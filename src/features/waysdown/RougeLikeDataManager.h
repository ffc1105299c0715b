#pragma once

#include <memory>

#include "engine/core/Callback.h"
#include "features/waysdown/RougeLikeMapData.h"

class ActionInfo;
class GuildRougeBossHpPush;
class RougeActionRequest;
class RougeBuyHpResponse;
class RougeLookPlayerResponse;

namespace game {

struct RougeIndexPrototype;

// Which parts of a result about the player are taken over. His own steps are not: the game may be ahead of
// the server.
struct RougeChanges {
  bool IsMove = false, IsChangeHp = false;
};

// The player's way over a rogue-like map. His steps are taken here at once, and wait until there are some to
// send; all else that happens to him is told by the server.
//   RougeLikeDataManager& ways = RougeLikeDataManager::Of(RougeLikeDataManager::WaysDown);
class RougeLikeDataManager {
 public:
  // The player's own map, and two of his guild's, which take turns at weekends.
  static constexpr int WaysDown = 1, ManyFeet = 2, BigHats = 3;
  static RougeLikeDataManager& Of(int id);
  static const char* DoorOf(int id);

  // Which page it is, his blessings and lives; none until the server has told.
  const ::RougeInfoResponse* Info() const { return m_Info.get(); }
  const MapData& Map() const { return m_Map; }
  MapCell GetMyPos() const;
  const RougeIndexPrototype& Row() const;  // an empty one when there is no such map

  // Asks for all of it.
  void OnGetRougeInfo(engine::Callback<> then = {});

  // --- What he does ---
  void OnUpdateMyPos(MapCell cell);
  void OnOpenBoxAction(int npcId);
  // One of the blessings that he was offered there, or after a defeat: then there is no npc.
  void OnSelectBuff(int npcId, int index, engine::Callback<> then);
  // What has gathered, for whoever goes away or into a battle.
  void OnSendRougeAction(engine::Callback<> then = {});

  // --- What the server tells ---
  void OnSetAllRougeInfo(const ::RougeInfoResponse& info);
  void OnUpdateActionResponse(const ::RougeActionResponse& result, RougeChanges changes = {});
  void OnLifeBought(const ::RougeBuyHpResponse& reply);
  // Somebody of the guild has been at the chief.
  void OnUpdateBossHpForEvent(const ::GuildRougeBossHpPush& push);

  // Whose squad he has looked at before he fights it.
  std::shared_ptr<const ::RougeLookPlayerResponse> Opponent;

 private:
  ::ActionInfo& AddActionToList(int npcId = 0);

  int m_Id = 0;
  std::shared_ptr<::RougeInfoResponse> m_Info;
  MapData m_Map;
  std::shared_ptr<::RougeActionRequest> m_Waiting;  // none without a step
};

}  // namespace game
