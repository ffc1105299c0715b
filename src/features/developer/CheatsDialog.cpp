/*
 * Lets a developer set the cheat flags and the reporting of battle statistics, and run a few
 * actions at once. DoShow copies the present settings into the toggles and DoHide copies the
 * toggles back, so in between the toggles hold the only copy of a change. The actions don't wait
 * for that: they work when clicked.
 */
#include "features/developer/CheatsDialog.h"

#include "battle/report/BattleStatisticManager.h"
#include "engine/core/Class.h"
#include "engine/core/Format.h"
#include "engine/io/Resources.h"
#include "engine/ui/Label.h"
#include "engine/ui/Layout.h"
#include "engine/ui/Toggle.h"
#include "features/developer/DeveloperButton.h"
#include "features/developer/ProfilerTestingView.h"
#include "features/older/merchant/MerchantTracking.h"
#include "foundation/TimeUtils.h"
#include "model/PlayerData.h"
#include "model/UnitInventory.h"
#include "model/UnitInventoryItem.h"
#include "settings/CheatsData.h"
#include "ui/DialogManager.h"

namespace game {

namespace {

// Read from the table of the enum, so a flag added there gets its toggle without a change here.
const std::vector<engine::EnumTable::Member>& AllFlags() {
  return EnumTableOf(CheatFlag()).Members();
}

void MoreEnergy() {
  for (const auto& [unit, card] : PlayerData::Get().Record<UnitInventory>().Inventory()) card->ResetFatigue();
}

void GoToPerformanceTestingScreen() {
  // The dialogs go first, this one among them, so that none lies over the test screen.
  DialogManager::CloseAll();
  GameStateManager::SwitchToState<ProfilerTestingState>();
}

const std::vector<DeveloperAction> AllActions{
    {"More energy", &MoreEnergy},
    {"Unlock all units", [] { PlayerData::Get().Record<UnitInventory>().UnlockAllUnits(); }},
    {"New merchant goods",
     [] { PlayerData::Get().Record<MerchantTracking>().GenerateNewMerchantInventory(); }},
    {"Performance test", &GoToPerformanceTestingScreen},
};

}  // namespace

bool CheatsDialog::DoShow() {
  if (!CheatsData::IsCheatable()) return false;
  Flags->Show(AllFlags(), engine::Resources::Find<engine::SceneObject>("Developer/Flag"),
              [](engine::ui::Toggle& toggle, const auto& flag) {
                toggle.Host()->Find("Text")->Get<engine::ui::Label>()->SetText(flag.Name);
                toggle.SetValue(CheatsData::IsOn(static_cast<CheatFlag>(flag.Value)));
              });
  ShowActions(*Actions, AllActions);
  ServerTimeLabel->SetText(TimeUtils::GetServerDateTime().ToText("yyyy/MM/dd"));
  CollectBattleStatistic->SetValue(BattleStatisticManager::Instance()->IsReportingBattleStatistic);
  return AbstractDialog::DoShow();
}

void CheatsDialog::DoHide() {
  // The toggle is found by using the flag's value as its position, while DoShow lays them out in
  // the order of the table. The values therefore have to count from 0 without gaps: the flag with
  // value 3 must be the fourth toggle.
  for (const auto& flag : AllFlags())
    CheatsData::Set(static_cast<CheatFlag>(flag.Value),
                    Flags->Host()->Child(flag.Value)->Get<engine::ui::Toggle>()->Value());
  BattleStatisticManager::Instance()->IsReportingBattleStatistic = CollectBattleStatistic->Value();
}

REGISTER(CheatsDialog)

}  // namespace game
