/*
 * Keeps one shared AuraData for each row of the aura table and changes it in place when a message
 * comes. LoadPlayerAuraData has to run first, since UpdateAuraData ignores an id without a record.
 * The reply to an upgrade takes the same path as the loaded data.
 */
#include "features/older/auras/PlayerAuras.h"

#include "aura.pb.h"
#include "battle/sim/AuraPrototype.h"
#include "data/SystemPrototype.h"
#include "model/PlayerData.h"
#include "model/RewardData.h"
#include "model/RewardHandler.h"

namespace game {

const RewardHandler auras(ERewardType::AuraType, {.Look = [](const RewardData& reward) {
                            const AuraPrototype& aura = AuraDatas[reward.RewardId];
                            return RewardLook{
                                .Icon = aura.Icon, .Name = aura.NameKey, .Description = aura.DesKey};
                          }});

const Command<UpgradeAuraLevelRequest, UpgradeAuraLevelResponse> AuraUpgradeCommand(
    "aura.upgrade",
    [](const auto& reply) { PlayerData::Get().Record<PlayerAuras>().UpdateAuraData(reply.aurainfo()); });

int AuraData::CurLevelMaxExp() const {
  // CostNum[Level] is the price of the step from Level to Level + 1. The smaller bound guards
  // against a list shorter than MaxLevel: with MaxLevel 5 and three costs, level 2 reads
  // CostNum[2] and level 3 already gives 0.
  return Level < std::min<int>(Proto->MaxLevel, std::ssize(Proto->CostNum)) ? Proto->CostNum[Level] : 0;
}

void PlayerAuras::LoadPlayerAuraData(const Messages<::AuraInfo>& auras) {
  // Records come before messages, so an aura that no message names still has one, at level 0.
  for (const AuraPrototype& row : AuraDatas)
    m_Auras.Set(row.Id, std::make_shared<AuraData>(AuraData{.ConfigID = row.Id, .Proto = &row}));
  for (const ::AuraInfo& aura : auras) UpdateAuraData(aura);
}

void PlayerAuras::UpdateAuraData(const ::AuraInfo& message) {
  auto aura = GetAuraDataByID(message.id());
  if (!aura) return;
  aura->Level = message.level();
  aura->Exp = message.exp();
}

std::vector<std::shared_ptr<AuraData>> PlayerAuras::GetAuraDataList() const {
  std::vector<std::shared_ptr<AuraData>> auras = m_Auras.Values();
  // Shortens only the local list; its pointers are still those of the record.
  std::erase_if(auras, [](const auto& aura) { return aura->Level <= 0; });
  return auras;
}

Refusal PlayerAuras::WhyNotUnlockAuraSlot(int slot) {
  constexpr int neededLevels = 42;
  // Slots count from 1 and the parameters from 0: slot 1 reads entry 0. A needed level of 0 or
  // less keeps the slot shut at any player level.
  const int level = SystemPara(neededLevels, slot - 1);
  if (level > 0 && PlayerData::Get().PlayerLevel() >= level) return {};
  return {"Unlock/Auar" + std::to_string(slot), {{"Value", std::to_string(level)}}};
}

}  // namespace game
