#pragma once

#include "aura.names.h"
#include "engine/core/OrderedMap.h"
#include "model/BaseData.h"
#include "model/Refusal.h"
#include "net/Command.h"
#include "protocol/MessageList.h"

namespace game {

struct AuraPrototype;

struct AuraData {
  int ConfigID;
  int Level = 0;
  int64_t Exp = 0;
  const AuraPrototype* Proto;  // never none

  int CurLevelMaxExp() const;  // for the next level; 0 at the highest one
};

// The player's auras: PlayerData::Get().Record<PlayerAuras>(). No message of the login tells of them.
class PlayerAuras {
 public:
  // One for each row of the table.
  void LoadPlayerAuraData(const Messages<::AuraInfo>& auras);
  void UpdateAuraData(const ::AuraInfo& aura);
  // None when it was not loaded.
  std::shared_ptr<AuraData> GetAuraDataByID(int id) const { return m_Auras.ValueOr(id, nullptr); }
  std::vector<std::shared_ptr<AuraData>> GetAuraDataList() const;  // above level 0
  static Refusal WhyNotUnlockAuraSlot(int slot);                   // counted from 1

 private:
  engine::OrderedMap<int, std::shared_ptr<AuraData>> m_Auras;
};

extern const Command<UpgradeAuraLevelRequest, UpgradeAuraLevelResponse> AuraUpgradeCommand;

}  // namespace game
