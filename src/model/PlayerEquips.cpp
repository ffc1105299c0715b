#include "foundation/LoggerHelper.h"
#include "init.pb.h"
#include "model/DropMissing.h"
#include "model/ERewardType.h"
#include "model/EquipData.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardManager.h"
#include "reward.pb.h"

namespace game {

const LoginStep equips(LoginStep::EachLogin,
                       [](PlayerData& player, const ::Init& state) { player.LoadPlayerEquipList(state); });

const RewardHandler equip(ERewardType::Equip, [](PlayerData& player, const ::Reward& reward) {
  if (reward.has_equip()) player.UpdateEquip(reward.equip());
});

void PlayerData::LoadPlayerEquipList(const ::Init& state) {
  DropMissing(m_EquipDic, state.equip(), &::EquipInfo::configid);
  for (const ::EquipInfo& equip : state.equip()) UpdateEquip(equip);
  m_ReceiveEquipIdList.assign(state.receiveequipid().begin(), state.receiveequipid().end());
  InvokeOnPlayerDataChanged(PlayerDataKey::Equip);
}

void PlayerData::UpdateEquip(const ::EquipInfo& equip) {
  if (auto known = GetEquipData(equip.configid()))
    known->Level = equip.level();
  else if (auto added = EquipData::BuildAEquipData(equip))
    m_EquipDic.Add(equip.configid(), std::move(added));
  InvokeOnPlayerDataChanged(PlayerDataKey::Equip);
}

void PlayerData::OnUpdateReceiveEquipIdList(int equipId) {
  if (AddOnce(m_ReceiveEquipIdList, equipId)) InvokeOnPlayerDataChanged(PlayerDataKey::Equip);
}

}  // namespace game
