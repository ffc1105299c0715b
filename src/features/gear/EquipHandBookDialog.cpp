#include "features/gear/EquipHandBookDialog.h"

#include "engine/core/Class.h"
#include "equip.pb.h"
#include "features/gear/EquipCommands.h"
#include "features/gear/EquipManager.h"
#include "features/gear/EquipPrototype.h"
#include "features/gear/EquipSheet.h"
#include "model/EquipData.h"
#include "model/PlayerData.h"

namespace game {

void EquipHandBookDialog::InitEquipNode(int equipId) {
  m_EquipId = equipId;
  // What can be made of a piece that he doesn't have yet.
  constexpr int bestLevel = 30;
  const auto own = PlayerData::Get().GetEquipData(equipId);
  const EquipData piece = own ? *own : EquipData(equipId, bestLevel, true);
  Sheet->SetData(piece);
  NotYet->SetActive(piece.Proto->IsShow == 0);
  Receive->SetActive(EquipManager::IsEquipCanReceive(equipId));
}

void EquipHandBookDialog::OnReceive() {
  EquipReceiveUnlockRewardRequest request;
  request.set_equipid(m_EquipId);
  EquipReceiveRewardCommand.Send(request, {this, [this](const auto&) { Receive->SetActive(false); }});
}

REGISTER(EquipHandBookDialog)

}  // namespace game
