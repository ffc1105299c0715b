/*
 * Keeps the player's equipment in step with the server and describes equipment given as a reward.
 * The login and single rewards both go through UpdateEquip, which changes a known piece or adds a
 * new one. Each change is announced under one key for all equipment, so listeners have to look up
 * for themselves which piece it was.
 */
#include "engine/core/Format.h"
#include "engine/text/Language.h"
#include "init.pb.h"
#include "model/DropMissing.h"
#include "model/EquipData.h"
#include "model/EquipPrototype.h"
#include "model/LoginStep.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"
#include "reward.pb.h"

namespace game {

const LoginStep equips(LoginStep::EachLogin,
                       [](PlayerData& player, const ::Init& state) { player.LoadPlayerEquipList(state); });

// Tells for whom a piece of gear is.
static std::string MadeFor(const EquipPrototype& row) {
  using engine::Language;
  return Language::Text("UI/Equip/EquipDes", {{"A1", Language::Text(row.WearerTerm())}});
}

static RewardLook LookOfEquip(const RewardData& reward) {
  // A passing object, made only to find the icon and the table row; the player's own equipment is
  // not touched.
  const EquipData equip(reward.RewardId, reward.Level);
  return {.Icon = equip.GetEquipIcon(),
          .Race = equip.Proto->BelongHeroSp,  // of whoever alone can wear it
          .Name = equip.Proto->NameKey,
          .Description = MadeFor(*equip.Proto),
          .Quality = RewardLook::Rare};
}

const RewardHandler equip(ERewardType::Equip, {.Add =
                                                   [](PlayerData& player, const ::Reward& reward) {
                                                     if (reward.has_equip())
                                                       player.UpdateEquip(reward.equip());
                                                   },
                                               .Look = &LookOfEquip});

void PlayerData::LoadPlayerEquipList(const ::Init& state) {
  // Pieces that the message no longer lists go first; the loop then updates or adds the rest.
  DropMissing(m_EquipDic, state.equip(), &::EquipInfo::configid);
  for (const ::EquipInfo& equip : state.equip()) UpdateEquip(equip);
  m_ReceiveEquipIdList.assign(state.receiveequipid().begin(), state.receiveequipid().end());
  // Needed even if no piece was updated, since pieces may have gone or the list of rewards taken
  // may differ.
  InvokeOnPlayerDataChanged(PlayerDataKey::Equip);
}

void PlayerData::UpdateEquip(const ::EquipInfo& equip) {
  // A known piece keeps its object and only its level changes, so screens that hold the pointer
  // see the new level. If no data can be built for a new piece, nothing is added.
  if (auto known = GetEquipData(equip.configid()))
    known->Level = equip.level();
  else if (auto added = EquipData::BuildAEquipData(equip))
    m_EquipDic.Add(equip.configid(), std::move(added));
  InvokeOnPlayerDataChanged(PlayerDataKey::Equip);
}

void PlayerData::OnUpdateReceiveEquipIdList(int equipId) {
  // The key is announced only if the id was added, not when it was already in the list.
  if (AddOnce(m_ReceiveEquipIdList, equipId)) InvokeOnPlayerDataChanged(PlayerDataKey::Equip);
}

}  // namespace game
