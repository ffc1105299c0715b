#include "features/older/revive/ReviveDialog.h"

#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/ui/ProgressBar.h"
#include "features/older/OlderPrice.h"
#include "ui/CostCell.h"

namespace game {

namespace {

Price CostOfRevival() {
  const StageManager& stage = *StageManager::Instance();
  const bool isPvP = stage.CurrentBattle->IsPvP();
  return OlderPrice(stage.GetReviveCostCurrency(isPvP), stage.GetReviveCost(isPvP));
}

float Seconds() {
  const auto& settings = GameConfig::Get().Revive;
  return StageManager::FindBattle()->IsPvP() ? settings.PvpTimer : settings.PveTimer;
}

}  // namespace

bool ReviveDialog::DoShow() {
  OnSkipRevive = nullptr;
  if (!StageManager::FindBattle()) return false;
  ReviveCost->SetData(CostOfRevival());
  m_End = engine::Clock::RealTime() + Seconds();
  return AbstractDialog::DoShow();
}

void ReviveDialog::OnUpdate() {
  if (!IsShowing()) return;
  const double left = StageManager::FindBattle() ? m_End - engine::Clock::RealTime() : 0;
  if (left > 0) return TimeLeft->SetValue(static_cast<float>(left) / Seconds());
  CloseDialog();
  if (OnSkipRevive) OnSkipRevive();
}

void ReviveDialog::OnRevive() {
  if (!CostOfRevival().CanPay(WhenShort::Tell)) return;
  StageManager& stage = *StageManager::Instance();
  ++stage.ReviveCostIndex;
  stage.Play(PlayerMoveKind::Revive);
  CloseDialog();
}

REGISTER(ReviveDialog)

}  // namespace game
