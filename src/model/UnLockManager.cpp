/*
 * Tells whether features and stages are open by comparing the stage needed with the farthest one
 * the player has reached.
 */
#include "model/UnLockManager.h"

#include "model/ChapterData.h"
#include "model/PlayerData.h"
#include "model/UnlockPrototype.h"

namespace game {

Refusal UnLockManager::WhyNotOpen(const std::string& function) {
  const UnlockPrototype* row = UnlockDatas.Find(function);
  return !row || IsStageUnlock(row->UnLockStage) ? Refusal() : Refusal(row->UnlockDesKey);
}

bool UnLockManager::IsStageUnlock(const std::vector<int>& stage) {
  if (stage.size() < 3) return true;
  const PlayerData& player = PlayerData::Get();
  BattleId needed{BattleType::Story, stage[0], stage[1], stage[2]};
  BattleId farthest = player.PlayerFarestBattleID();
  // Another stage is decided by its number alone. On the very same stage, having reached it isn't
  // enough: its level must exist and be won.
  if (farthest != needed) return farthest.Number() > needed.Number();
  auto level = player.GetLevelById(needed.ChapterId, needed.AreaId, needed.StageId);
  return level && level->IsWin;
}

}  // namespace game
