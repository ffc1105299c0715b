/*
 * Offers a revival for a limited time during a battle. DoShow sets the title, the price, the
 * pickups and the moment when the offer ends. OnUpdate then runs the bar down and, when no time is
 * left, closes the dialog and calls OnSkipRevive; OnRevive closes it without that call after
 * playing the revival as a move. The helpers read the current battle without a check, so they may
 * run only while there is one.
 */
#include "features/older/revive/ReviveDialog.h"

#include "battle/older/OlderBattleUtils.h"
#include "battle/sim/UnitPrototype.h"
#include "battle/sim/driver/StageManager.h"
#include "data/GameConfig.h"
#include "engine/core/Class.h"
#include "engine/core/Clock.h"
#include "engine/ui/Layout.h"
#include "engine/ui/ProgressBar.h"
#include "features/older/OlderPrice.h"
#include "features/older/RewardIconQuantityPair.h"
#include "features/older/league/PvPBattles.h"
#include "features/older/league/PvPScore.h"
#include "ui/CostCell.h"

namespace game {

namespace {

bool IsPvP() {
  return StageManager::FindBattle()->Id.Type == LeagueType;
}

Price CostOfRevival() {
  return OlderPrice(OlderStageManager::GetReviveCostCurrency(IsPvP()),
                    OlderStageManager::GetReviveCost(IsPvP()));
}

float Seconds() {
  const auto& settings = GameConfig::Get().Revive;
  return IsPvP() ? settings.PvpTimer : settings.PveTimer;
}

// The league counts nothing any more.
bool IsTimeUp() {
  return IsPvP() && PvPScore::CalcTimeBonus(PvPScore::SecondsOf(*StageManager::FindBattle()), 1) == 0;
}

}  // namespace

bool ReviveDialog::DoShow() {
  // Drops the callback of an earlier opening, so a new one has to be set after this has run.
  OnSkipRevive = nullptr;
  if (!StageManager::FindBattle()) return false;
  Title->SetTerm(IsTimeUp() ? "UI_DIALOG_PVP_LOSE_TIME_IS_UP" : "UI_DIALOG_REVIVE_TOWER");
  ReviveCost->SetData(CostOfRevival());
  ShowPickups();
  m_End = engine::Clock::RealTime() + Seconds();
  return AbstractDialog::DoShow();
}

void ReviveDialog::ShowPickups() {
  struct Pickup {
    const char* Type;
    int Amount;
    std::string Unit{};
  };
  std::vector<Pickup> pickups;
  const BattleInstance& battle = *StageManager::FindBattle();
  // Listed only where a loss would take them away; otherwise the grid is given an empty list.
  if (!GameConfig::Get().BattleGivePickupRewardsOnLoss) {
    for (const auto& [unit, count] : battle.PickupUnitRewards) pickups.push_back({"unit", count, unit->Id});
    if (battle.PickupGoldReward > 0) pickups.push_back({"gold", battle.PickupGoldReward});
  }
  Pickups->Show(pickups, PickupTemplate, [](RewardIconQuantityPair& pair, const Pickup& pickup) {
    pair.Init(pickup.Type, pickup.Amount, pickup.Unit);
  });
}

void ReviveDialog::OnUpdate() {
  if (!IsShowing()) return;
  // A battle that is gone counts as time run out, so Seconds, which needs the battle, is not
  // reached. With 4 of 10 seconds left the bar stands at 0.4.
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
