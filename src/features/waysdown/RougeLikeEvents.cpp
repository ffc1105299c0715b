/*
 * Turns a piece of the map that the player reaches into what follows: a fight, a choice of
 * blessings, an opened box, a turned page, a message or a gift offer. TriggerEvent chooses by the
 * npc's type, and its helpers ask the server first where a dialog needs the reply. Their callbacks
 * keep the ids of map and piece, not the piece, which is only lent for the call. OfferPendingBuffs
 * takes up choices left open, through the same request as a blessing that is reached.
 */
#include "features/waysdown/RougeLikeEvents.h"

#include "battle/screen/BattleReadyDialog.h"
#include "features/parcels/PushGiftPackage.h"
#include "features/waysdown/RougeDetailPrototype.h"
#include "features/waysdown/RougeLikeCommands.h"
#include "features/waysdown/RougeLikeDataManager.h"
#include "features/waysdown/RougeLikeSeleteBuffDialog.h"
#include "features/waysdown/RougeNpcPrototype.h"
#include "rouge.pb.h"
#include "ui/DialogManager.h"
#include "ui/TipManagerDialog.h"

namespace game {

namespace {

// After a defeat there is no npc.
void OnGetRougeBuffList(int id, int npcId) {
  RougeGetBuffRequest request;
  request.set_id(id);
  request.set_mapid(RougeLikeDataManager::Of(id).Map().MapId);
  request.set_npcid(npcId);
  request.set_failbuff(npcId == 0);
  RougeGetBuffCommand.Send(request, {engine::Nobody, [id, npcId](const ::RougeGetBuffResponse& reply) {
                                       // Nothing to choose from, so no dialog opens.
                                       if (reply.buffid().empty()) return;
                                       DialogManager::PopDialog<RougeLikeSeleteBuffDialog>()->OnInit(
                                           id, {reply.buffid().begin(), reply.buffid().end()}, npcId);
                                     }});
}

void OnStartBattle(int id, int npcId) {
  const int page = RougeLikeDataManager::Of(id).Map().MapId;
  DialogManager::ForceDialog<BattleReadyDialog>()->OnInit({BattleType::RougeLike, id, page, npcId});
}

// The fight waits for the reply: Opponent is stored first, and only then does the battle dialog
// open.
void LookAtSquad(int id, const MapPiece& npc) {
  RougeLookPlayerRequest request;
  request.set_uid(npc.UUid);
  RougeLikeLookPlayerCommand.Send(
      request, {engine::Nobody, [id, npcId = npc.PieceId](const ::RougeLookPlayerResponse& reply) {
                  RougeLikeDataManager::Of(id).Opponent = std::make_shared<::RougeLookPlayerResponse>(reply);
                  OnStartBattle(id, npcId);
                }});
}

void TurnPage(int id, const MapPiece& npc) {
  const std::vector<int>& place = npc.Event->ChangePosition;
  engine::Callback<> go = {
      engine::Nobody, [id, npcId = npc.PieceId] { RougeLikeDataManager::Of(id).OnOpenBoxAction(npcId); }};
  // Without a target, or when the passage leads to the page he is on, he is not asked. On page 5,
  // a first entry of 5 goes on at once, while 6 brings up the question.
  if (place.empty() || place.front() == RougeLikeDataManager::Of(id).Map().MapId) return go();
  DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::TWO, "UI/RougeLike/NextFloorTips",
                                                     std::move(go));
}

}  // namespace

void TriggerEvent(int id, const MapPiece& npc) {
  if (!npc.CanInteraction) return;
  RougeLikeDataManager& ways = RougeLikeDataManager::Of(id);
  switch (npc.Npc->NpcType) {
    case RougeNpcType::Stranger:
    case RougeNpcType::Fight:
    case RougeNpcType::GuildBoss:
      ways.OnSendRougeAction();  // the server has to see him there
      // A UUid other than 0 stands for another player, whose squad is fetched before the fight.
      return npc.UUid != 0 ? LookAtSquad(id, npc) : OnStartBattle(id, npc.PieceId);
    case RougeNpcType::Blessing:
      ways.OnSendRougeAction();
      return OnGetRougeBuffList(id, npc.PieceId);
    case RougeNpcType::Box:
      return ways.OnOpenBoxAction(npc.PieceId);
    case RougeNpcType::Passage:
      return TurnPage(id, npc);
    case RougeNpcType::Sign:
      DialogManager::PopDialog<TipManagerDialog>()->Show(MessageBoxShowBtnType::ONE, npc.Event->RecordKey);
      return;
    case RougeNpcType::Peddler:
      return PushGiftPackage::PopGift(npc.Event->PushgiftId);
    default:
      return;
  }
}

// Info() must be there already, since it is read here without asking the server.
void OfferPendingBuffs(int id) {
  const RougeLikeDataManager& ways = RougeLikeDataManager::Of(id);
  for (const ::EventInfo& event : FindRougeMap(*ways.Info(), ways.Map().MapId).event()) {
    const RougeNpcPrototype* npc = RougeNpcPrototypeDatas.Find(event.npcid());
    // Blessing npcs are left out, as TriggerEvent asks for theirs once he reaches them. Ids
    // without a row are passed over.
    if (npc && npc->NpcType != RougeNpcType::Blessing && event.progress() == 1 && npc->EventId != 0)
      OnGetRougeBuffList(id, npc->Id);
  }
  if (ways.Info()->failbuff()) OnGetRougeBuffList(id, 0);
}

}  // namespace game
