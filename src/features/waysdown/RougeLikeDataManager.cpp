/*
 * Keeps the state of the rogue-like maps, one manager for each map id, and gathers the player's
 * steps for the server. A step changes m_Info at once, waits in m_Waiting and goes out with
 * others, at the latest with the tenth. Whole infos and results of actions change m_Info first and
 * then build m_Map from it anew. When sending fails, the waiting steps are dropped and the map is
 * asked for again, so that the server's view wins.
 */
#include "features/waysdown/RougeLikeDataManager.h"

#include "features/parcels/PushGiftPrototype.h"
#include "features/waysdown/RougeIndexPrototype.h"
#include "features/waysdown/RougeLikeCommands.h"
#include "features/waysdown/RougeLikeRecords.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "guildPush.pb.h"
#include "model/PlayerData.h"
#include "model/PlayerNews.h"
#include "net/CommandManager.h"
#include "rouge.pb.h"
#include "settings/SettingUtil.h"

namespace game {

// The first call for an id creates its manager, which can't know its id yet, so it is set here. A
// std::map leaves its entries in place when others are added.
RougeLikeDataManager& RougeLikeDataManager::Of(int id) {
  auto& manager = PlayerData::Get().Record<std::map<int, RougeLikeDataManager>>()[id];
  manager.m_Id = id;
  return manager;
}

const char* RougeLikeDataManager::DoorOf(int id) {
  return id == ManyFeet ? "ManyFeet" : id == BigHats ? "BigHats" : "ROUGELIKE";
}

MapCell RougeLikeDataManager::GetMyPos() const {
  return m_Info ? MapCell{m_Info->coordinates().x(), m_Info->coordinates().y()} : MapCell();
}

const RougeIndexPrototype& RougeLikeDataManager::Row() const {
  // Static, because the caller gets a reference that must outlive the call. The table's key is
  // MapId, hence the search by Id.
  static const RougeIndexPrototype none;
  const auto* row = RougeIndexPrototypeDatas.FindFirst([this](const auto& map) { return map.Id == m_Id; });
  return row ? *row : none;
}

void RougeLikeDataManager::OnGetRougeInfo(engine::Callback<> then) {
  // The waiting steps must go first: the info that comes back clears m_Waiting, and they would be
  // lost.
  OnSendRougeAction();
  RougeInfoRequest request;
  request.set_id(m_Id);
  if (!then) return GetRougeLikeInfoCommand.Fetch(request);
  GetRougeLikeInfoCommand.Send(request, {engine::Nobody, [then](const auto&) { then(); }});
}

// --- What he does ---

::ActionInfo& RougeLikeDataManager::AddActionToList(int npcId) {
  // A list is made for its first action, so a waiting request is not empty, and OnSendRougeAction
  // relies on that. The action gets a copy of the place as it is now; a step must therefore change
  // m_Info before it comes here.
  if (!m_Waiting) m_Waiting = std::make_shared<::RougeActionRequest>();
  ::ActionInfo& action = *m_Waiting->add_move();
  *action.mutable_coordinates() = m_Info->coordinates();
  action.set_npcid(npcId);
  return action;
}

void RougeLikeDataManager::OnUpdateMyPos(MapCell cell) {
  constexpr int enoughToSend = 10;
  ::Coordinates& place = *m_Info->mutable_coordinates();
  place.set_x(cell.X);
  place.set_y(cell.Y);
  Unfold(place, RougeMapOf(*m_Info, place.mapid()));
  PlayerNews::Tell();
  AddActionToList().set_actiontype(::MOVE);
  // Steps one to nine wait, and the tenth sends them together.
  if (m_Waiting->move_size() >= enoughToSend) OnSendRougeAction();
}

void RougeLikeDataManager::OnOpenBoxAction(int npcId) {
  AddActionToList(npcId).set_actiontype(::INTERACTION);
  // Goes out at once, behind the steps that were still waiting.
  OnSendRougeAction();
}

void RougeLikeDataManager::OnSelectBuff(int npcId, int index, engine::Callback<> then) {
  ::ActionInfo& choice = AddActionToList(npcId);
  // An npcId of 0 stands for a choice without an npc, which goes out as FAIL_BUFF.
  choice.set_actiontype(npcId != 0 ? ::INTERACTION : ::FAIL_BUFF);
  choice.set_selectrewardindex(index);
  OnSendRougeAction(std::move(then));
}

void RougeLikeDataManager::OnSendRougeAction(engine::Callback<> then) {
  // The list is taken away before it is sent, so steps made in the meantime begin a new one. With
  // nothing waiting, nothing is sent and then isn't called.
  const auto request = std::exchange(m_Waiting, nullptr);
  if (!request) return;
  request->set_id(m_Id);
  request->set_mapid(m_Map.MapId);
  // If the last action is a walk, so are those before it, since other actions are sent as soon as
  // they are added.
  const bool isWalking = request->move().rbegin()->actiontype() == ::MOVE;
  auto command = (isWalking ? RougeWalkCommand : RougeActionCommand)
                     .Send(*request, {engine::Nobody, [then](const auto&) {
                                        if (then) then();
                                      }});
  if (isWalking) CommandManager::Instance()->ShowSpinnerWhenLate(*command);
  // After a failure the server has the player elsewhere than the game: asks for all of the map again.
  command->CallOnFailure({engine::Nobody, [id = m_Id] {
                            RougeLikeDataManager& manager = Of(id);
                            // Has to come before OnGetRougeInfo, which would otherwise send the
                            // steps made since, from a place where the server doesn't have him.
                            manager.m_Waiting = nullptr;
                            manager.OnGetRougeInfo();
                          }});
}

// --- What the server tells ---

// With a new map the notes about the old one end, and its peddlers come again.
static void BeginAnew(int resetId) {
  // The id of the last reset is kept in the settings, so fetching the same map again leaves the
  // notes alone.
  if (resetId == SettingUtil::GetRougeLikeRestId()) return;
  SettingUtil::SetRougeLikeRestId(resetId);
  RougeLikeRecords::Forget();
  constexpr int onTheMap = 3;
  for (const PushGiftPrototype& gift : PushGiftDatas)
    if (gift.Trigger == onTheMap) SettingUtil::DeletePushGiftKey(gift.Id);
}

void RougeLikeDataManager::OnSetAllRougeInfo(const ::RougeInfoResponse& info) {
  auto before = std::exchange(m_Info, std::make_shared<::RougeInfoResponse>(info));
  // If pages 1, 2 and 3 were known and the reply has just 3, then 1 and 2 are copied over from
  // before. After a reset they belong to an old map and are dropped.
  if (before && before->resetid() == info.resetid())  // pages that it doesn't mention are as they were
    for (const ::RougeMap& map : before->rougemap())
      if (std::ranges::count(info.rougemap(), map.mapid(), &::RougeMap::mapid) == 0)
        *m_Info->add_rougemap() = map;
  m_Waiting = nullptr;
  // Built after the older pages are back in m_Info, or they would be missing from it.
  m_Map = MapData(*m_Info);
  if (m_Id == WaysDown) BeginAnew(info.resetid());  // the notes of all maps are kept as long as this one
}

void RougeLikeDataManager::OnUpdateActionResponse(const ::RougeActionResponse& result, RougeChanges changes) {
  if (!m_Info) return;  // all of it is still to come
  // The player may have walked on while the answer was under way, so his place is set just on a
  // reset or where the caller asks for it with IsMove.
  if (result.has_coordinates() && (result.isreset() || changes.IsMove))
    *m_Info->mutable_coordinates() = result.coordinates();
  if (changes.IsChangeHp) m_Info->set_hp(result.hp());
  Apply(result, *m_Info);
  for (const ::UpdateEvent& update : result.updateevent()) RougeLikeRecords::AddEvents(update.delete_());
  // Comes after Apply, as it is built from the changed info.
  m_Map = MapData(*m_Info);
}

void RougeLikeDataManager::OnLifeBought(const ::RougeBuyHpResponse& reply) {
  if (!m_Info) return;
  m_Info->set_hp(reply.hp());
  // RougeLikeBuyLifeDialog reckons the next price in diamonds from this count.
  m_Info->set_hpbuycount(reply.hpbuycount());
}

void RougeLikeDataManager::OnUpdateBossHpForEvent(const ::GuildRougeBossHpPush& push) {
  if (!m_Info) return;
  // When the chief has no lives left and the push brings a result, that result is applied in full,
  // with the player's lives. With 3 left, or without a result, just guildbosshp is set on his
  // event, where LivesOfChief reads it.
  if (push.has_rougeresponse() && push.hp() < 1)
    return OnUpdateActionResponse(push.rougeresponse(), {.IsChangeHp = true});
  for (::EventInfo& event : *RougeMapOf(*m_Info, RougeNpcPrototypeDatas[push.npcid()].MapId).mutable_event())
    if (event.npcid() == push.npcid()) event.set_guildbosshp(push.hp());
}

}  // namespace game
