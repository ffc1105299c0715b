/*
 * Shows one piece of gear in the handbook and collects gifts for found pieces. InitEquipNode has
 * to set the piece before Refresh can decide on the gift button.
 */
#include "features/gear/EquipHandBookDialog.h"

#include "engine/core/Class.h"
#include "equip.pb.h"
#include "features/gear/EquipCommands.h"
#include "features/gear/EquipManager.h"
#include "features/gear/EquipSheet.h"
#include "model/EquipData.h"
#include "model/EquipPrototype.h"
#include "model/PlayerData.h"
#include "model/TakeAll.h"

namespace game {

void EquipHandBookDialog::InitEquipNode(int equipId) {
  m_EquipId = equipId;
  // Or what can be made of a piece that he doesn't have yet.
  const auto own = PlayerData::Get().GetEquipData(equipId);
  const EquipData piece = own ? *own : EquipData(equipId, EquipDatas[equipId].MaxLevel, true);
  Sheet->SetData(piece);
  NotYet->SetActive(piece.Proto->IsShow == 0);
}

void EquipHandBookDialog::Refresh() {
  Receive->SetActive(EquipManager::IsEquipCanReceive(m_EquipId));
}

void EquipHandBookDialog::OnReceive() {
  // Takes the gifts of all pieces, not just of the one shown. The ids are gathered before anything
  // is sent, since each reply changes the list that IsEquipCanReceive reads.
  std::vector<int> pieces;
  for (const auto& [id, piece] : PlayerData::Get().EquipDic())
    if (EquipManager::IsEquipCanReceive(id)) pieces.push_back(id);
  TakeAll(EquipReceiveRewardCommand, &EquipReceiveUnlockRewardRequest::set_equipid, pieces);
}

REGISTER(EquipHandBookDialog)

}  // namespace game
