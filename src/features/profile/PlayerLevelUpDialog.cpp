#include "features/profile/PlayerLevelUpDialog.h"

#include "battle/screen/GameStageView.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/text/Localizer.h"
#include "engine/ui/Label.h"
#include "features/heroes/LevelUp.h"
#include "foundation/EventManager.h"
#include "foundation/GameUtils.h"
#include "model/LoginStep.h"
#include "model/PlayerChange.h"
#include "model/PlayerData.h"
#include "reward.pb.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

// After a battle the main screen does it.
void CongratulateAtOnce(PlayerDataKey) {
  const AbstractGameState* state = GameStateManager::CurrentState();
  if (state && !dynamic_cast<const PlayStageState*>(state)) PlayerLevelUpDialog::Congratulate();
}

const LoginStep news(LoginStep::FirstLogin, [](PlayerData& player, const ::Init&) {
  player.OnPlayerDataChanged(PlayerDataKey::PlayerLevel) += &CongratulateAtOnce;
});

}  // namespace

void PlayerLevelUpDialog::Congratulate() {
  PlayerData& player = PlayerData::Get();
  if (player.PlayerLevel() <= player.PlayerOldLevel) return;
  player.PlayerOldLevel = player.PlayerLevel();
  DialogManager::PopDialog<PlayerLevelUpDialog>()->Show(player.PlayerLevel());
}

void PlayerLevelUpDialog::Show(int newLevel) {
  PlayerData& player = PlayerData::Get();
  TopLevelLb->SetParameter("Value", engine::ToText(newLevel));
  OldLevelLb->SetText(engine::ToText(newLevel - 1));
  NewLevelLb->SetText(engine::ToText(newLevel));
  const int cardsBefore = LevelUp::CapAt(newLevel - 1), cardsNow = LevelUp::CapAt(newLevel);
  OldArmyLevelLb->SetText(engine::ToText(cardsBefore));
  NewArmyLevelLb->SetText(engine::ToText(cardsNow));
  CardsBefore->SetActive(cardsNow > cardsBefore);

  int64_t before = player.GetAmount(PlayerDataKey::Physical), now = before;
  if (player.LastUpLevelReward && player.LastUpLevelReward->reward_size() > 0) {
    const ::Reward& stamina = player.LastUpLevelReward->reward(0);
    now = stamina.totalcount();
    before = now - stamina.rewardcount();
  }
  OldEnergyLb->SetText(engine::ToText(before));
  NewEnergyLb->SetText(engine::ToText(now));
  player.OnSetNewLevelUp();
  EventManager::QueueEvent(PlayerLevelUpEvent{});
}

// Also when it comes back from behind another dialog.
bool PlayerLevelUpDialog::DoShow() {
  constexpr float seconds = 5;
  GameUtils::DelayCall(this, seconds, engine::Bind<&PlayerLevelUpDialog::DestroyDialog>(this));
  return AbstractDialog::DoShow();
}

REGISTER(PlayerLevelUpDialog)

}  // namespace game
